/*
 * Turns one finger's touches into picking up, carrying and dropping items. Events enter at
 * onTouchItemAreaHandler: a began event may create the hold in #held, a moved one keeps the item
 * under the finger, and whatever else it hears ends the hold. The board judges what a drop means,
 * and merging, gifts, wearing, a swap or a glide home carries it out. Both putBack and #drop end a
 * hold through #letGo, which frees the cell again.
 */
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import type { vMergeItem } from '#game/view/node/merge/vMergeItem';
import { OneFinger } from '#zuframework/component/OneFinger';
import type { TouchLike } from '#zuframework/utils/Tools';
import { Tools } from '#zuframework/utils/Tools';
import type { vMergeDialog } from '../vMergeDialog';
import type { Drop } from './Board';
import { addTrail } from './trail';
import { wearItem } from './wearItem';

/**
 * Hint shakes carry this tag, so stopping them leaves an item's other actions running.
 */
const TAG_HINT = 100;
const HINT_PAUSE = 1;
const ORDER = { held: 1000, dropped: 1 };
/** Held items are larger, as the finger hides a part of them. */
const HELD_SCALE = 1.12;

interface Held {
  item: vMergeItem;
  /** Ends the hold on the item's cell. */
  enable: () => void;
  endTrail: () => void;
}

/** The player's finger on the board: it picks up an item, carries it and drops it. */
export class Hand {
  #finger = new OneFinger();
  #held: Held | null = null;
  /** The locked cell that the finger has come down on. */
  #lockedCell = 0;

  constructor(readonly view: vMergeDialog) {}

  get lastTouchedItem(): vMergeItem | null {
    return this.#held?.item ?? null;
  }

  onTouchItemAreaHandler(event: TouchLike): void {
    if (!this.#finger.hears(event) || !this.view.canTouchBoard) return;
    if (event.name === 'began') this.#pick(event);
    else if (event.name === 'moved') this.#carry(event);
    else this.#drop(event);
  }

  /** Lets the held item fly back to its cell. */
  putBack(): void {
    const item = this.#letGo();
    if (item?.isValid) this.view.items.glideHome(item);
  }

  #pick(event: TouchLike): void {
    const { board, cells, gifts, items } = this.view;
    // A hold can outlast its touch, since an end that comes while the board can't be touched never
    // reaches #drop. Without this its cell would stay disabled.
    this.putBack();
    const [cell] = cells.under(event.location);
    if (!cell || !board.canPick(cell)) return;
    if (!board.isUnlocked(cell)) {
      // Only remembered here: #drop starts the unlocking, and only if the touch proves to be a
      // click.
      this.#lockedCell = cell;
      return;
    }
    if (gifts.tryHandleTouchGift(cell)) return;
    const item = items.__getItemByIndex(cell)!;
    // A glide home that is still running would pull the item away from the finger.
    item.stopAllActions();
    this.#held = { item, enable: board.disable(cell), endTrail: addTrail(item) };
    item.zIndex = ORDER.held;
    item.pressScale = HELD_SCALE;
    this.#carry(event);
    this.__tryTipByLevel(cell);
  }

  #carry({ location }: TouchLike): void {
    const item = this.lastTouchedItem;
    if (!item) return;
    const { x, y } = this.view.nodeMegeItemParent.toLocal(location);
    item.setPosition(x, y);
  }

  #drop(event: TouchLike): void {
    // Has to come before #letGo, which resets the locked cell to 0.
    if (this.#lockedCell && event.isClick()) this.view.upgrades.onTouchLock(this.#lockedCell);
    this.#carry(event);
    const { board, cells } = this.view;
    const from = this.lastTouchedItem?.index ?? 0;
    // Worked out while the item is still held. With nothing held, from is 0 and there is no drop.
    const drop = from ? board.dropOn(from, cells.under(event.location)) : null;
    const item = this.#letGo();
    if (item?.isValid && drop) this.__onTouchItemEnd(item, event, drop);
  }

  __onTouchItemEnd(item: vMergeItem, event: TouchLike, drop: Drop): void {
    const { gifts, items, merging, nodeWear } = this.view;
    if (drop.kind === 'merge') {
      merging.__mergeItem(item, items.__getItemByIndex(drop.cell)!);
      return;
    }
    if (drop.kind === 'swap') {
      this.#swap(item, drop.cell, drop.bTop);
      return;
    }
    // No return here: the dropped item still has to be worn or fly home.
    if (drop.kind === 'gift') gifts.tryHandleTouchGift(drop.cell);
    // while a guide runs, the first items are for merging
    const bWearable = !mgrGuide.isGuiding() || item.level > 1;
    if (bWearable && Tools.isWorldLocaInNode(nodeWear, event.location)) wearItem(this.view, item);
    else items.glideHome(item);
  }

  #swap(item: vMergeItem, cell: number, bTop: boolean): void {
    const { board, items } = this.view;
    const other = items.__getItemByIndex(cell)!;
    if (bTop) mgrTip.showMsgTip('恭喜!已满级!');
    // Needs the old index. For an item from cell 3 dropped on 5 it gets 5 and 3; after the
    // exchange below, item.index would be 5 as well.
    mgrMerge.swapItem(board.type, cell, item.index);
    [item.index, other.index] = [other.index, item.index];
    items.glideHome(item);
    items.glideHome(other);
  }

  #letGo(): vMergeItem | null {
    this.#lockedCell = 0;
    const held = this.#held;
    if (!held) return null;
    this.#held = null;
    const { item, enable, endTrail } = held;
    endTrail();
    // Runs even if the item has been destroyed meanwhile, or its cell would stay disabled.
    enable();
    this.__stopAllTip();
    if (!item.isValid) return null;
    item.pressScale = 1;
    item.zIndex = ORDER.dropped;
    return item;
  }

  /** Items equal to the held one shake, to show where it can go. */
  __tryTipByLevel(cell: number): void {
    const { board, items } = this.view;
    for (const equal of board.equalsOf(cell))
      mgrEffect.roke(items.__getItemByIndex(equal)!, HINT_PAUSE, TAG_HINT);
  }

  __stopAllTip(): void {
    for (const item of this.view.items.items) {
      if (!item.getActionByTag(TAG_HINT)) continue;
      item.stopActionByTag(TAG_HINT);
      // A shake stopped halfway could leave the item tilted.
      item.angle = 0;
    }
  }
}
