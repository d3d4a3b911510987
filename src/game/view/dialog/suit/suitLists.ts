import { Tools } from '../../../../zuframework/utils/Tools';
import type { Row } from '../../../manager/core/cfg/CfgParser';
import { mgrCfg } from '../../../manager/core/mgrCfg';
import { mgrPlayer } from '../../../manager/core/mgrPlayer';

/** Sorted by this, suits still to collect come first. */
const flagged = (suits: Row[]): (Row & { flag: number })[] =>
  suits.map((suit) => ({
    ...suit,
    flag: Number(mgrPlayer.isSuitPartAllCollected(suit.id) || mgrPlayer.isRewardedSuit(suit.id)),
  }));

/** Each suit once, as its first part stands in the table. */
const suitsToExchange = (): Row[] => {
  const prices: Row[] = Object.values(mgrCfg.getDb('suit_part_activity_exchange_db') ?? {});
  const suitIds = new Set<number>(prices.map(({ suitId }) => suitId));
  return [...suitIds].flatMap((suitId) => mgrCfg.quietGet('suit_db', suitId) ?? []);
};

/** Until a first reward was claimed, full suits lead: they show what there is to win. */
export const suitsOfCategory = (category: number): Row[] => {
  const suits: Row[] = Object.values<Row>(mgrCfg.getDb('suit_db') ?? {}).filter(
    (suit) => !category || suit.category === Number(category),
  );
  return Tools.sortArrayByField(flagged(suits), mgrPlayer.isAnySuitRewarded() ? 'id' : ['-flag', 'id']);
};

export const suitsOfActivity = (): Row[] =>
  Tools.sortArrayByField(flagged(suitsToExchange()), mgrPlayer.isAnySuitRewarded() ? 'id' : 'flag');

export const suitsOfExchange = (): Row[] =>
  Tools.sortArrayByField(flagged(suitsToExchange()), ['flag', 'id']);
