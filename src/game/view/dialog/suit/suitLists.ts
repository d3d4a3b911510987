import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { Tools } from '#zuframework/utils/Tools';

/** Sorted by this, suits still to collect come first. */
const flagged = (suits: Row<'suit_db'>[]): (Row<'suit_db'> & { flag: number })[] =>
  suits.map((suit) => ({
    ...suit,
    flag: Number(mgrPlayer.isSuitPartAllCollected(suit.id) || mgrPlayer.isRewardedSuit(suit.id)),
  }));

/** Each suit once, as its first part stands in the table. */
const suitsToExchange = (): Row<'suit_db'>[] => {
  const prices = Object.values(mgrCfg.getDb('suit_part_activity_exchange_db') ?? {});
  const suitIds = new Set<number>(prices.map(({ suitId }) => suitId));
  return [...suitIds].flatMap((suitId) => mgrCfg.get('suit_db', suitId) ?? []);
};

/** Until a first reward was claimed, full suits lead: they show what there is to win. */
export const suitsOfCategory = (category: number): Row<'suit_db'>[] => {
  const suits = Object.values(mgrCfg.getDb('suit_db') ?? {}).filter(
    (suit) => !category || suit.category === Number(category),
  );
  return Tools.sortArrayByField(flagged(suits), mgrPlayer.isAnySuitRewarded() ? 'id' : ['-flag', 'id']);
};

export const suitsOfActivity = (): Row<'suit_db'>[] =>
  Tools.sortArrayByField(flagged(suitsToExchange()), mgrPlayer.isAnySuitRewarded() ? 'id' : 'flag');

export const suitsOfExchange = (): Row<'suit_db'>[] =>
  Tools.sortArrayByField(flagged(suitsToExchange()), ['flag', 'id']);
