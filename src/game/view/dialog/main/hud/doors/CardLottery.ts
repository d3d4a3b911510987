import { Tools } from '../../../../../../zuframework/utils/Tools';
import { mgrDirector } from '../../../../../manager/core/mgrDirector';
import { mgrSound } from '../../../../../manager/core/mgrSound';
import { mgrStatics } from '../../../../../manager/core/mgrStatics';
import { mgrCardLottery } from '../../../../../manager/quest/mgrCardLottery';
import type { Door } from '../Door';
import { floatCards } from '../ornaments';

const SOUNDS = [1561, 1562];

export default {
  open({ buttonCardLottery: { node } }): void {
    mgrStatics.statisCommonEvent(104000, [0]);
    mgrSound.play(Tools.randomGotOneArrayData(SOUNDS)!);
    mgrDirector.openDialog('vCardLotteryDialog');
    floatCards(node);
  },
  isShown: () => mgrCardLottery.getRemainDailyCount() > 0,
} satisfies Door;
