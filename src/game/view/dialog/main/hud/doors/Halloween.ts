import { mgrDirector } from '../../../../../manager/core/mgrDirector';
import { mgrSdk } from '../../../../../manager/core/mgrSdk';
import { mgrStatics } from '../../../../../manager/core/mgrStatics';
import { hallowmas } from '../../../../../struct/activity/hallowmas';
import type { Door } from '../Door';

const ENTERED = 8005;
const HALLOWEEN = 1;

export default {
  open(hud): void {
    mgrStatics.statisCommonEvent(ENTERED, [0]);
    mgrSdk.closeCrossRecommend();
    mgrDirector.warpDialogWithSmallEffect('vOpHallowmasGameConfirmDialog', {
      callback: () => hud._showCrossRecommend(),
    });
  },
  isShown: () =>
    mgrSdk.getCopNumberValueByKey('s_activity_choose') === HALLOWEEN && hallowmas.missingParts().length > 0,
} satisfies Door;
