/*
 * Requests shares from the host and pays for them when the result comes back. Whether a reward is
 * due is fixed at the request and travels with it as JSON; a successful result must bring that
 * mark back and still find a rewarded share to use up. Video shares carry no mark and draw on a
 * counter of their own.
 */
import { Const } from '#game/Const';
import { mgrChannel } from '../mgrChannel';
import { mgrGuide } from '../mgrGuide';
import { mgrPlayer } from '../mgrPlayer';
import { mgrSdk } from '../mgrSdk';
import { mgrTip } from '../mgrTip';
import { readUserData } from '../sdk/answers';
import { grantItems } from './grantItems';

export interface ShareResult {
  bSuccessful: boolean;
  userData?: string;
  msg?: string;
}

const DIAMONDS = 5;
const LEAST_GOLD = 999;
const GOLD_TIME = 3600;

/**
 * The gold grows with the income: 2 a second give 7200, while 0.1 would give 360 and is raised to
 * 999.
 */
export function getShareRewardItems(): { itemId: number; amount: number }[] {
  return [
    { itemId: Const.ITEM_ID_RMB, amount: DIAMONDS },
    {
      itemId: Const.ITEM_ID_GOLD,
      amount: Math.max(LEAST_GOLD, Math.ceil(GOLD_TIME * mgrPlayer.getBascRewardGold())),
    },
  ];
}

export function canNoRewardShare(): boolean {
  return (
    mgrSdk.getCopNumberValueByKey('b_share') === 1 && !mgrGuide.isGuiding() && mgrChannel._isShareEnabled
  );
}

export function canShare(): boolean {
  return mgrPlayer.getItemAmount(Const.ITEM_ID_SHARE_COUNT) >= 1 && canNoRewardShare();
}

/**
 * The default keeps viewName in the text, as JSON.stringify drops undefined fields.
 */
const openShare = (bRewardShare: boolean, viewName = ''): void =>
  mgrSdk.openShare('', '', '', '', JSON.stringify({ bRewardShare, viewName }));

/** `done` is always called, without waiting for the share. */
export function tryShowShare(_title?: unknown, done?: (() => void) | null, viewName?: string): void {
  if (canShare()) openShare(true, viewName);
  done?.();
}

export function tryNoRewardShare(viewName?: string): void {
  if (canNoRewardShare()) openShare(false, viewName);
}

/**
 * Only a real true counts; a text or a 1 does not.
 */
export function isRewarded(userData?: string): boolean {
  if (!userData) return false;
  const sent = readUserData(userData);
  if (!sent) console.warn('the share came back with unreadable data', userData);
  return sent?.bRewardShare === true;
}

/** Rewards a share, which uses up one of the day's rewarded ones. */
const pay = (countItemId: number, reason: string): void => {
  grantItems(getShareRewardItems(), '分享成功', { bOfferVideo: true });
  mgrPlayer.addItemAmount(countItemId, -1, reason);
};

const shared = (countItemId: number, reason: string, bRewarded: boolean): void => {
  mgrPlayer.addItemAmount(Const.ITEM_ID_TASK_SHARE, 1, '任务物品');
  mgrTip.showMsgTip('分享成功');
  // Checked again here, because the count may have dropped since the request.
  if (bRewarded && mgrPlayer.getItemAmount(countItemId) >= 1) pay(countItemId, reason);
};

export function onMsgShareResult({ bSuccessful, userData }: ShareResult): void {
  if (bSuccessful) shared(Const.ITEM_ID_SHARE_COUNT, '分享', isRewarded(userData));
  else mgrTip.showMsgTip('分享失败');
}

export function onMsgSdkShareVideoResult({ bSuccessful }: ShareResult): void {
  if (bSuccessful) shared(Const.ITEM_ID_VIDEO_SHARE_COUNT, '分享成功', true);
  else mgrTip.showMsgTip('分享失败');
  // Set after a failed video share too.
  mgrChannel._hasVideoShared = true;
}
