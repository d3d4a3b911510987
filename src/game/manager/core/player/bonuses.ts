/*
 * Prices the gold offered for a video, queues that offer as a reward pop-up, and pays the one-time
 * gift for following the official account. The offer goes through `mgrTip`; the gift goes straight
 * into the player's items. Two flags on `mgrPlayer` carry the gift's state between the message
 * handlers.
 */
import { Const } from '#game/Const';
import { Timer } from '#zuframework/utils/Timer';
import { mgrPlayer } from '../mgrPlayer';
import { mgrStatics } from '../mgrStatics';
import { mgrTip } from '../mgrTip';
import { corePorts } from '../ports';

declare global {
  interface Messages {
    MSG_WX_GZH_ENTER_INIT: void;
    MSG_WX_GZH_ENTER_GAME: void;
  }
}

export const VIDEO_GOT_COIN_DIALOG_MORE_COIN = 'video_got_coin_dialog_more_coin';

const VIDEO_GOLD_TIME = 600;
const ACCOUNT_GOLD = 300;
const ACCOUNT_REASON = '微信公众号奖励';
const ACCOUNT_TIP_DELAY = 0.5;

/** Gold that the video offered with a reward is worth: what the merge boards earn in ten minutes. */
export function videoGold(): number {
  // Rounded up to whole gold: a rate of 0.333 gives 199.8, so 200.
  return Math.ceil(VIDEO_GOLD_TIME * mgrPlayer.getBascRewardGold());
}

const reportOffer = (): void => mgrStatics.statisVideoPointEvent(VIDEO_GOT_COIN_DIALOG_MORE_COIN, 1);

export function canTriggerAdGotItemTip(): boolean {
  return corePorts.canOfferVideo(VIDEO_GOT_COIN_DIALOG_MORE_COIN);
}

export function tryGotAdGotExternalAmount(): number {
  reportOffer();
  return canTriggerAdGotItemTip() ? videoGold() : 0;
}

/**
 * On false nothing is queued and `fOnDialogClose` never runs, so the caller must go on by itself.
 */
export function tryAppendAdGotItemTip(bForce = false, fOnDialogClose?: () => void): boolean {
  if (!bForce && !canTriggerAdGotItemTip()) return false;
  const context = { videoedCanGotEventId: VIDEO_GOT_COIN_DIALOG_MORE_COIN, fOnDialogClose };
  mgrTip.addGotItemTip(Const.ITEM_ID_GOLD, videoGold(), null, context);
  reportOffer();
  return true;
}

// ---- for those who follow the official account, once ----

export function takeWxgzhReward(): number {
  // Pays without checking `isGetWxgzhReward`; callers must, or a second call pays again.
  mgrPlayer.isNeedAlertWxgzhReward = false;
  mgrPlayer.isGetWxgzhReward = true;
  mgrPlayer.addItemAmount(Const.ITEM_ID_GOLD, ACCOUNT_GOLD, ACCOUNT_REASON);
  mgrPlayer.saveRecord();
  return ACCOUNT_GOLD;
}

export function onMsgWxgzhEnterInit(): void {
  if (!mgrPlayer.isGetWxgzhReward) mgrPlayer.isNeedAlertWxgzhReward = true;
}

export function onMsgWxgzhEnterGame(): void {
  if (mgrPlayer.isGetWxgzhReward) return;
  const amount = takeWxgzhReward();
  // The gold is already saved, so a dropped message costs the player nothing.
  Timer.callLater(ACCOUNT_TIP_DELAY, () => mgrTip.showMsgTip(`${ACCOUNT_REASON} 金币x${amount}`));
}
