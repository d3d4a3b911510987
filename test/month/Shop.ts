/*
 * Spends her money in the boutique and the mall. Each visit takes the birthday offer and the
 * videos for diamonds first, so that their yield counts for the purchases after them. Then it buys
 * the wished good as long as she can pay, and chooses a new wish after each purchase. The wish is
 * kept as an id between visits, which makes her save for it, and is replaced when that good is no
 * longer on offer.
 */
import { Const, CPartType, QuestState } from '#game/Const';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { tabs } from './dress';
import type { Time } from './Time';

const MALL_PARTS = 2;
const FREE_DIAMONDS = 'video_free_rmb_name';
const WELFARE = 'video_welfare_free_rmb_name';

const isOwned = (partId: number): boolean => mgrPlayer.getItemAmount(partId) > 0;
const partOf = (good: Row<'shop_template_db'>): number => good.items[0]![0];

/** What she could buy some day: the boutique with its offers of today, and what the mall shows now. */
const goods = (): Row<'shop_template_db'>[] => {
  const types = tabs().flatMap(({ id, subTypes }) => [id, ...(subTypes ?? [])]);
  const boutique = mgrShop
    .getCanbuyShopItemListByCategory([CPartType.DISCOUNT, ...types])
    .filter(({ category, unlockAid }) => {
      const goal = unlockAid && mgrAchievement.getAchievement(unlockAid);
      // A good without a goal is open, and so is one whose goal isn't found; otherwise the goal
      // has to be finished.
      return category !== MALL_PARTS && (!goal || goal.state >= QuestState.finished);
    });
  // Has to come before the mall's list is read below.
  mgrShop.tryGenMallParts();
  return [...boutique, ...mgrShop.getMallShopDatas()].filter(({ price }) => price > 0);
};

/** She saves for one thing at a time, gladly for one that completes a suit, or for what costs less today. */
export class Shop {
  #wish = 0;
  /** Nothing is left that she could buy. */
  get isSoldOut(): boolean {
    return !this.#wish;
  }

  constructor(readonly time: Time) {}

  async visit(): Promise<void> {
    if (mgrShop.isShopItemCanBuy(Const.BIRTHDAY_SHOP_ID))
      mgrShop.requestBuy(Const.BIRTHDAY_SHOP_ID, 1, '', true);
    for (const video of [FREE_DIAMONDS, WELFARE] as const) await this.time.watch(video);
    for (;;) {
      // Read anew in each round, because a purchase changes what is on offer.
      const open = goods();
      const wish = open.find(({ id }) => id === this.#wish) ?? this.#choose(open);
      this.#wish = wish?.id ?? 0;
      // Too little money ends the visit but keeps the wish: with 280 for a price of 300 she comes
      // back to the same good.
      if (!wish || mgrPlayer.getItemAmount(wish.priceUnit) < wish.price) return;
      mgrShop.requestBuy(wish.id, 1, '', true);
      await this.time.pass(15);
    }
  }

  #choose(open: readonly Row<'shop_template_db'>[]): Row<'shop_template_db'> | undefined {
    const suits: number[][] = Object.values(mgrCfg.getDb('suit_db')!).map(({ displayIds }) => displayIds);
    // Goods whose part is in a suit that lacks exactly one: with parts 1 and 3 of the suit 1, 2, 3
    // owned, part 2 qualifies.
    const last = open.filter((good) =>
      suits.some((ids) => ids.includes(partOf(good)) && ids.filter((id) => !isOwned(id)).length === 1),
    );
    const offers = open.filter(({ category }) => category === CPartType.DISCOUNT);
    // Draws from the first list that isn't empty. When all three are empty, pick gives undefined
    // and the shop counts as sold out.
    return this.time.pick([last, offers, open].find(({ length }) => length) ?? []);
  }
}
