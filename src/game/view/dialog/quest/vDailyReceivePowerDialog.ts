import type { Point } from '../../../../engine/math';
import { Timer } from '../../../../zuframework/utils/Timer';
import type { TouchLike } from '../../../../zuframework/utils/Tools';
import type { Context } from '../../../../zuframework/view/Context';
import { DialogBase } from '../../../../zuframework/view/DialogBase';
import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { Const } from '../../../Const';
import { mgrDirector } from '../../../manager/core/mgrDirector';
import { mgrEffect } from '../../../manager/core/mgrEffect';
import { mgrPlayer } from '../../../manager/core/mgrPlayer';
import { mgrSound } from '../../../manager/core/mgrSound';
import { mgrDailyQuest } from '../../../manager/quest/mgrDailyQuest';
import { showGroupReward } from './groupReward';

const ARRIVED = 111;
const FLY_TIME = 0.5;
/** Out of its large card it becomes as large as those of the notices (86 x 104), and shrinks to the pill. */
const FLIGHT = { startScale: 1.7, startFlyOffScale: 1.9, growth: 0.45 };

/** All notices of a group are done: its reward. `fOnLastGotTiped` runs once it has been taken. */
export class vDailyReceivePowerDialog extends withPrefab(DialogBase, 'dialog/vDailyReceivePowerDialog') {
  declare context: Context & { fOnLastGotTiped?: () => void };

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    showGroupReward(this);
    this.nodeMask.active = false;
  }

  onTouchButtonVideo(event: TouchLike): void {
    if (!event.isClick()) return;
    this.nodeMask.active = true;
    const places = [this.nodeRewardItem1, this.nodeRewardItem2, this.nodeRewardItem3];
    for (const [i, [itemId, amount]] of (mgrDailyQuest.receivePower() ?? []).entries()) {
      mgrPlayer.addItemAmount(itemId, amount, '每日任务主线奖励');
      this.doFlyItem(itemId, places[i]!.toWorld({ x: 0, y: 0 }), amount);
    }
    this.nodeContentBase.opacity = 0;
    const leave = () => {
      this.context.fOnLastGotTiped?.();
      this.closeDialog(true);
    };
    Timer.callLater(FLY_TIME, leave, this);
  }

  doFlyItem(itemId: number, start: Point, amount: number): void {
    mgrEffect.tryFlyGotItem(itemId, amount, start, {
      ...FLIGHT,
      endWorldPos:
        mgrPlayer.getHudItemNodePos(itemId) ??
        mgrPlayer.getHudItemNodePos(Const.ITEM_ID_GOLD) ??
        mgrDirector.center,
      completedCallback: () => {
        mgrSound.play(ARRIVED);
        mgrPlayer.sendMsg('MSG_ROLL_TITLE_BAR_ITEM_AMOUNT', { itemId, delayTime: 0 });
      },
    });
  }
}
