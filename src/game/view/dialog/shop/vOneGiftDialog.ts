/*
 * Fills a gift dialog for one fixed good. Once the prefab is loaded, the good is looked up by
 * `shopId`; its suit is put on the avatar, and its items go into a vertical list whose cells open
 * the item's detail when clicked. If the good isn't found, avatar and list stay as the base class
 * left them.
 */
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrTip } from '#game/manager/core/mgrTip';
import { goodOf } from '#game/manager/shop/goods';
import { showAvatar } from '#game/view/node/dress/showAvatar';
import { vPartRankItem } from '#game/view/node/dress/vPartRankItem';
import { ReuseLayouterVBox } from '#zuframework/view/list/layouters';
import { listIn } from '#zuframework/view/list/listIn';
import { ReuseList } from '#zuframework/view/list/ReuseList';
import { withPrefab } from '#zuframework/view/withPrefab';
import { GiftDialogBase } from './GiftDialogBase';

const AVATAR_SCALE = 0.6;
const CELL = { size: 100, gap: 10, margin: 10 };

type Item = [itemId: number, amount: number, bHideTip?: unknown];

/** The starter pack: a suit, worn by her, and what else is in it. */
export class vOneGiftDialog extends withPrefab(GiftDialogBase, 'dialog/vOneGiftDialog') {
  protected readonly shopId = 101;
  protected readonly reason = '新手礼包_购买';

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const pack = goodOf(this.shopId);
    if (!pack) return;
    // A suit without `displayIds` gives an empty list of parts, not an error.
    const parts: number[] = mgrCfg.get('suit_db', pack.suitId, 'displayIds') ?? [];
    showAvatar(this.nodeAvatar, parts, { scale: AVATAR_SCALE, idle: ['mov_9'] }).setPreloadDelayRefresh(true);
    this.#listItems(pack.items);
  }

  #listItems(items: Item[]): void {
    const { size, gap, margin } = CELL;
    // Entries with a truthy third field are dropped, and the amounts are not shown: `[[7, 1], [3,
    // 2, 1], [5, 1]]` gives `[7, 5]`.
    const shown = items.filter(([, , bHideTip]) => !bHideTip).map(([itemId]) => itemId);
    const list = new ReuseList<number>()
      .setLayouter(new ReuseLayouterVBox().setCellSize(size, size).setGap(gap).setPending(margin))
      .setCreator((cell) => {
        const fOnClick = (itemId: number) => mgrTip.showItemDetailDialog(itemId);
        cell.item = cell.addChild(vPartRankItem.with({ fOnClick, bGift: true }));
      })
      .setSetter((cell, itemId) => cell.item.fillByPartId(itemId));
    // `sort` works in place, but on the new array made by `map`, so the items of the pack keep
    // their order.
    listIn(this.nodeListItem, list).setDatas(shown.sort((a, b) => a - b));
  }
}
