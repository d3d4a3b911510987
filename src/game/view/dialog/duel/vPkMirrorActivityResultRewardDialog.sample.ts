/*
 * Offers the first part of the exchange table, one piece.
 */
import { mgrCfg } from '#game/manager/core/mgrCfg';

export default () => {
  const [itemId] = Object.keys(mgrCfg.getDb('suit_part_activity_exchange_db')!);
  return { itemId: Number(itemId), amount: 1, bExchange: true };
};
