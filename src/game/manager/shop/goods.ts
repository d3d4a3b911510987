/*
 * Answers questions about goods of the shop: whether one can be bought, which to list, and how
 * prices read. The functions keep no state; they take the row from `shop_template_db` and combine
 * it with what the player owns, the bans in `mgrShop` and the chances in `mgrAd`.
 */
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrAlu } from '#game/manager/core/mgrAlu';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import { Tools } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import { mgrShop } from './mgrShop';

export type Cost = readonly [itemId: ItemId, amount: number];

const isOwned = (itemId: ItemId): boolean => mgrPlayer.getItemAmount(itemId) > 0;

/** The `rebuyCheckMode` of goods that cost a video. Each call draws the chance of its ad event. */
const FOR_VIDEO = 3;
/** Whether a good can still be bought, by its `rebuyCheckMode`. */
const REBUY_CHECKS: Record<number, (good: Row<'shop_template_db'>) => boolean> = {
  // With two ids listed, owning one of them ends the sale in mode 1, while mode 2 goes on until
  // both are owned.
  1: ({ rebuyCheckIds }) => !rebuyCheckIds.some(isOwned),
  2: ({ rebuyCheckIds }) => !rebuyCheckIds.every(isOwned),
  [FOR_VIDEO]: ({ adEventId }) =>
    mgrAd.isAdEventHasChanceTrigger(adEventId) && mgrAd.getAdEventRemainCount(adEventId) > 0,
};

export function goodOf(shopId: ItemId): Row<'shop_template_db'> | null | undefined {
  return mgrCfg.get('shop_template_db', shopId);
}

export function canBuy(shopId: ItemId): boolean {
  const good = goodOf(shopId);
  // An unknown or banned good, or one whose `aluId` check fails, is refused before the mode
  // matters.
  if (!good || mgrShop.banShopIds[shopId] || !mgrAlu.check(good.aluId)) return false;
  // The mode is looked at only if ids are listed. A mode without a check allows the purchase.
  if (!good.rebuyCheckIds?.length) return true;
  return REBUY_CHECKS[good.rebuyCheckMode]?.(good) ?? true;
}

/** Goods for a video are never sold out: the next chance may bring one. */
export function isSoldOut(shopId: ItemId): boolean {
  // An unknown good has no mode and can't be bought, so it counts as sold out.
  return goodOf(shopId)?.rebuyCheckMode !== FOR_VIDEO && !canBuy(shopId);
}

export function listGoods(
  categories: readonly number[] | null | undefined,
  isListed: (good: Row<'shop_template_db'>) => boolean,
): Row<'shop_template_db'>[] {
  // Without categories nothing is listed. The higher `order` comes first, and equal ones go by
  // rising id.
  const goods = Object.values(mgrCfg.getDb('shop_template_db') ?? {});
  const found = goods.filter((good) => categories?.includes(good.category) && isListed(good));
  return Tools.sortArrayByField(found, ['-order', 'id']);
}

/** Some clothes are sold without showing a price. */
export function isPriceShown({
  price,
  specialPartType,
  limitOwnOriginShopId,
}: Row<'shop_template_db'>): boolean {
  return price > 0 && !specialPartType && !limitOwnOriginShopId;
}

// ---- prices ----

export function priceOf(shopId: ItemId, units = 1): [priceUnit: number, total: number] {
  const good = goodOf(shopId);
  // An unknown good gives [0, 0] instead of failing.
  return good ? [good.priceUnit, good.price * units] : [0, 0];
}

export function formatPrice(priceUnit: ItemId, amount: number): string {
  // Unit 0 is real money, shown in yuan; other units are item ids and show the item's name.
  // `Number` lets an id given as a string match as well.
  return Number(priceUnit) === 0
    ? zu.format('%s元', amount)
    : zu.format('%d%s', amount, mgrCfg.get('item_template_db', priceUnit, 'name') ?? '');
}

export function formatCosts(costs?: readonly Cost[] | null): string {
  if (!costs?.length) return '免费';
  return costs
    .map(([itemId, amount], i) => {
      if (!itemId || !amount) return '';
      return formatPrice(itemId, amount) + (i < costs.length - 1 ? ',' : '');
    })
    .join('');
}

export function areAllEnough(costs: readonly Cost[]): boolean {
  // Each entry is compared on its own with what the player holds. An item without a template
  // fails, and an empty list passes.
  return costs.every(
    ([itemId, amount]) =>
      !!mgrCfg.get('item_template_db', itemId) && mgrPlayer.getItemAmount(itemId) >= amount,
  );
}
