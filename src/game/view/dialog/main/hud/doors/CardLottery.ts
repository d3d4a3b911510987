import type { Node } from '../../../../../../engine/scene/Node';
import { Tools } from '../../../../../../zuframework/utils/Tools';
import { mgrDirector } from '../../../../../manager/core/mgrDirector';
import { mgrEffect } from '../../../../../manager/core/mgrEffect';
import { mgrPool } from '../../../../../manager/core/mgrPool';
import { mgrSound } from '../../../../../manager/core/mgrSound';
import { mgrStatics } from '../../../../../manager/core/mgrStatics';
import { mgrCardLottery } from '../../../../../manager/quest/mgrCardLottery';
import type { Door } from '../Door';

const SOUNDS = [1561, 1562];
const GLOW = '47_card_glow';
const FLUTTER = { period: 2.5, distance: 20 };

/** Begun anew in the air it would stay there. */
const flutter = (button: Node): void => {
  if (!button.getNumberOfRunningActions())
    mgrEffect.easeUpDownFlutter(button, null, FLUTTER.period, FLUTTER.distance);
};

export default {
  bind(_hud, button): void {
    const glow = mgrPool.get('animNode', GLOW);
    if (glow) {
      button.addChild(glow, -1);
      glow.play();
    }
    flutter(button);
  },
  open({ buttonCardLottery: { node } }): void {
    mgrStatics.statisCommonEvent(104000, [0]);
    mgrSound.play(Tools.randomGotOneArrayData(SOUNDS)!);
    mgrDirector.openDialog('vCardLotteryDialog');
    flutter(node);
  },
  isShown: () => mgrCardLottery.getRemainDailyCount() > 0,
} satisfies Door;
