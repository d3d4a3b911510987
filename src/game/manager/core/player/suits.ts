import { mgrCfg, type Row } from '../mgrCfg';
import { type ItemId, mgrPlayer } from '../mgrPlayer';

export interface SuitReward {
  itemId: number | null;
  amount: number | null;
  tip: string;
}

const suitOf = (suitId: ItemId): Row<'suit_db'> | undefined => mgrCfg.get('suit_db', suitId);

const isOwned = (partId: number): boolean => mgrPlayer.getItemAmount(partId) > 0;

export function isSuitPartAllCollected(suitId: ItemId): boolean {
  return !!suitOf(suitId)?.displayIds.every(isOwned);
}

/** How many parts the player has, and how many there are. */
export function getCollectSuitProgress(suitId: ItemId): [number, number] {
  const parts: number[] = suitOf(suitId)?.displayIds ?? [];
  return [parts.filter(isOwned).length, Math.max(1, parts.length)];
}

export function hasSuitCanRewardBySuitId(suitId: ItemId): boolean {
  return !mgrPlayer.isRewardedSuit(suitId) && isSuitPartAllCollected(suitId);
}

/** Of one category, or of all when none is given. */
export function hasSuitCanReward(category?: ItemId): boolean {
  return Object.values(mgrCfg.getDb('suit_db') ?? {}).some(
    (suit) =>
      (category === undefined || suit.category === Number(category)) && hasSuitCanRewardBySuitId(suit.id),
  );
}

/** Takes the reward of a complete suit, which there is once. The caller grants it. */
export function tryRewardSuit(suitId: ItemId): SuitReward {
  const refuse = (tip: string): SuitReward => ({ itemId: null, amount: null, tip });
  if (mgrPlayer.isRewardedSuit(suitId)) return refuse('已经领取过了');
  if (!isSuitPartAllCollected(suitId)) return refuse('还未集齐所有部件');
  mgrPlayer.rewardedSuitIdDict[suitId] = true;
  mgrPlayer.saveRecord();
  const { rewardItemId, rewardItemAmount } = suitOf(suitId)!;
  return { itemId: rewardItemId, amount: rewardItemAmount, tip: '领取成功' };
}
