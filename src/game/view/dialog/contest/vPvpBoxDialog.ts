/*
 * Builds one item in each box holder, numbers the boxes from 1 and keeps the chosen number in
 * selectedBoxIndex. A tap on an item selects it, announces that with MSG_ON_SELECT_PVP_BOX and, if
 * the box is locked, tries to open it by video, achievement or gold, as its config row says. Each
 * of these ways ends in #unlock, which tells the manager first and then sends MSG_UNLOCK_PVP_BOX.
 * The start button passes the number to the opener's callback only if that box is unlocked.
 */
import { Const, QuestState } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { unlockPrice, vPvpBoxItem } from '#game/view/node/contest/vPvpBoxItem';
import { Timer } from '#zuframework/utils/Timer';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { boxHolders } from './boxHolders';

declare global {
  interface Messages {
    MSG_ON_SELECT_PVP_BOX: { index: number };
    MSG_UNLOCK_PVP_BOX: { index: number };
  }
}

const AD_EVENT_ID = 'video_unlock_pvp_position';
const SELECT_DELAY = 0.2;

interface BoxContext extends Context {
  fOnClickConfirm?: (index: number) => void;
  fOnClickClose?: () => void;
}

/** Lets the player choose the live room that she dresses for. No screen leads here. */
export class vPvpBoxDialog extends withPrefab(DialogBase, 'dialog/vPvpBoxDialog') {
  declare context: BoxContext;
  selectedBoxIndex = 1;
  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = AD_EVENT_ID;
    // The box index travels with the request, so the video opens the box it was asked for even if
    // another one has been selected meanwhile.
    video.pay = ({ boxIndex }) => this.#unlock(boxIndex);
  });

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    mgrStatics.tryStartStatisPvpSysTime();
    mgrOfflinePvp.refreshBoxState();
    const player = mgrOfflinePvp.getPlayerData();
    // Without player data both labels show the text for "not ranked". A negative score is shown as
    // 0.
    this.labelRank.string = player ? `${player.rank}` : '未上榜';
    this.labelScore.string = player ? `${Math.max(0, player.score)}` : '未上榜';
    const fOnClick = (index: number) => this.onClickBox(index);
    for (const [i, holder] of boxHolders(this).entries()) {
      const score = mgrOfflinePvp.calcBoxCurrScore(i + 1);
      holder.addChild(vPvpBoxItem.with({ adEventId: AD_EVENT_ID, index: i + 1, score, fOnClick }));
    }
    this.nodeMask.active = false;
    // selectedBoxIndex is 1 from the start, so a tap on the start button before this delay is over
    // still means box 1. The call here sends the message for it.
    Timer.callLater(SELECT_DELAY, () => this.#select(1), this);
    mgrGuide.registerGuideNode('vPvpBoxDialog.nodeBox1', this.nodeBox1);
    mgrGuide.registerGuideNode('vPvpBoxDialog.buttonStart', this.buttonStart.node);
    this.#guidePoint('onLoadedInit');
  }

  #guidePoint(step: string): void {
    this.sendMsg('MSG_GUIDE_POINT', { id: `vPvpBoxDialog.${step}` });
  }

  #select(index: number): void {
    this.selectedBoxIndex = index;
    this.sendMsg('MSG_ON_SELECT_PVP_BOX', { index });
  }

  onClickBox(index: number): void {
    this.#guidePoint(`buttonBox${index}.click`);
    this.#select(index);
    if (!mgrOfflinePvp.isBoxUnlocked(index)) this.#tryUnlock(index);
  }

  #tryUnlock(index: number): void {
    // The first condition set in the row wins: video, then achievement, then gold. A row with none
    // of them leaves the box locked without a tip.
    const { bAd, costGoldBaseFactor, unlockAchievementId } = mgrCfg.get('pvp_avatar_box_db', index);
    if (bAd) {
      // When the ad event has no chance left to trigger, the box opens at once without a video.
      if (mgrAd.isAdEventHasChanceTrigger(AD_EVENT_ID)) this.#video.ask({ boxIndex: index });
      else this.#unlock(index);
    } else if (unlockAchievementId) {
      const goal = mgrAchievement.getAchievement(unlockAchievementId);
      if (!goal) return;
      if (goal.state >= QuestState.finished) this.#unlock(index);
      else mgrTip.showMsgTip('条件未达成');
    } else if (costGoldBaseFactor) {
      // The price is taken first. If the payment fails, the box stays locked.
      const bPaid = mgrShop.tryCostByItems([[Const.ITEM_ID_GOLD, unlockPrice(index)]], '解锁参赛格子');
      if (bPaid) this.#unlock(index);
    }
  }

  #unlock(index: number): void {
    mgrOfflinePvp.unlockBox(index);
    this.sendMsg('MSG_UNLOCK_PVP_BOX', { index });
    mgrTip.showMsgTip('解锁成功');
  }

  onTouchButtonStart(event: TouchLike): void {
    if (!event.isClick()) return;
    this.#guidePoint('buttonStart.click');
    const index = this.selectedBoxIndex;
    // Box numbers start at 1, so 0 can stand for no choice.
    if (!index) mgrTip.showMsgTip('请选择你要装扮的盒子');
    else if (!mgrOfflinePvp.isBoxUnlocked(index)) mgrTip.showMsgTip('盒子还没有解锁的呢');
    else {
      this.context.fOnClickConfirm?.(index);
      this.closeDialog();
    }
  }

  override onTouchButtonClose(event: TouchLike): void {
    if (!event.isClick()) return;
    this.context.fOnClickClose?.();
    this.closeDialog();
  }
}
