import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { Tools } from '#zuframework/utils/Tools';

type Suit = Row<'suit_db'>;

/** `bFull`: nothing is left to collect, which the lists below sort by. */
const withFull = (suits: Suit[]): (Suit & { bFull: boolean })[] =>
  suits.map((suit) => ({
    ...suit,
    bFull: mgrPlayer.isSuitPartAllCollected(suit.id) || mgrPlayer.isRewardedSuit(suit.id),
  }));

/** The suits whose parts can be exchanged, in the order of that table. */
const suitsToExchange = (): Suit[] => {
  const prices = Object.values(mgrCfg.getDb('suit_part_activity_exchange_db') ?? {});
  const suitIds = new Set<number>(prices.map(({ suitId }) => suitId));
  return [...suitIds].flatMap((suitId) => mgrCfg.get('suit_db', suitId) ?? []);
};

/** Until the player has claimed a first reward, full suits lead: they show that there is something to claim. */
export const suitsOfCategory = (category: number): Suit[] => {
  const suits = Object.values(mgrCfg.getDb('suit_db') ?? {}).filter(
    (suit) => !category || suit.category === Number(category),
  );
  return Tools.sortArrayByField(withFull(suits), mgrPlayer.isAnySuitRewarded() ? 'id' : ['-bFull', 'id']);
};

export const suitsOfActivity = (): Suit[] =>
  Tools.sortArrayByField(withFull(suitsToExchange()), mgrPlayer.isAnySuitRewarded() ? 'id' : 'bFull');

export const suitsOfExchange = (): Suit[] =>
  Tools.sortArrayByField(withFull(suitsToExchange()), ['bFull', 'id']);
