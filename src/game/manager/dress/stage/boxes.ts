/*
 * Pays out item boxes, either as the reward of a chapter or from a chest. `obstacle` is the one
 * place that decides about chapter rewards: the check, the tip and the payout all go by its text.
 * What has been taken is kept in mgrStage's record, the items go to mgrPlayer.
 */
import { Const } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrStage } from '../mgrStage';
import { chapterRow, isUnlocked } from './chapters';

const CHAPTER_REASON = '章节奖励';

/** Why the player can't take the reward of the chapter; '' if she can. */
const obstacle = (chapterId: number): string => {
  if (mgrStage.record.chapterRewardReceiveds[chapterId]) return '已领取';
  // Covers a chapter without a row as well as one with an empty list.
  if (!chapterRow(chapterId)?.rewardBoxIds?.length) return '没有章节奖励';
  // A chapter counts as passed once the next is unlocked: chapter 3 needs chapter 4, so the last
  // one can't qualify.
  if (!chapterRow(chapterId + 1)) return '最后一章没有奖励';
  return isUnlocked(chapterId + 1) ? '' : '请通过所有关卡';
};

export function isChapterRewardCanReceived(chapterId: number): boolean {
  return !obstacle(chapterId);
}

export function isCanReceiveChapterRewardAndGiveTips(chapterId: number): boolean {
  const text = obstacle(chapterId);
  if (text) mgrTip.showMsgTip(text);
  return !text;
}

export function receiveChapterReward(chapterId: number): boolean {
  if (!isChapterRewardCanReceived(chapterId)) return false;
  // Marked and saved before anything is paid, so an error on the way can't lead to a second
  // payout.
  mgrStage.record.chapterRewardReceiveds[chapterId] = true;
  mgrStage.saveRecord();
  for (const boxId of chapterRow(chapterId)!.rewardBoxIds) {
    for (const [itemId, amount] of mgrPlayer.openItemBox(boxId)) {
      mgrPlayer.addItemAmount(itemId, amount, CHAPTER_REASON);
      // Comes after the adding, so the total shown includes the new items.
      mgrTip.addGotItemTip(itemId, amount, null, null, mgrPlayer.getItemAmount(itemId));
    }
  }
  return true;
}

export function openChest(chestId: ItemId): { rewards: { itemId: ItemId; amount: number }[] } {
  const boxIds = mgrCfg.get('item_template_db', chestId, 'data')?.rewards;
  // Without boxes nothing is counted and the chest isn't used up.
  if (!boxIds) return { rewards: [] };
  mgrPlayer.addItemAmount(Const.ITEM_ID_OPEN_CHEST, 1, '宝箱开启次数');
  // An item found in two boxes stays two entries.
  const rewards = boxIds
    .flatMap((boxId) => mgrPlayer.openItemBox(boxId))
    .map(([itemId, amount]) => ({ itemId, amount }));
  for (const { itemId, amount } of rewards) mgrPlayer.addItemAmount(itemId, amount, '开宝箱奖励');
  mgrPlayer.addItemAmount(chestId, -1, '开箱子');
  return { rewards };
}

/** The chest that an item box can hold. */
export function getRewardBoxChest(boxId: ItemId): ItemId | undefined {
  return mgrPlayer
    .getBoxItems(boxId)
    .map(([itemId]) => itemId)
    .find((itemId) => mgrPlayer.getFlag(itemId) === Const.ITEM_FLAG_BOX);
}
