import type { Context } from '../../../../zuframework/view/Context';
import { Const } from '../../../Const';
import { mgrCfg } from '../mgrCfg';
import { mgrDirector } from '../mgrDirector';
import { type ItemId, mgrPlayer } from '../mgrPlayer';

/** A reward that waits for its pop-up. */
export interface GotItemTipEntry {
  itemId: ItemId;
  amount: number;
  /** Owned when the reward came. */
  nowAmount?: number;
  amountSteps?: unknown[];
  /** Handed on to the dialog; `customTipDialogViewName` names another one. */
  customerContext?: Context | null;
}

const viewOf = (itemId: ItemId): string =>
  mgrPlayer.getFlag(itemId) === Const.ITEM_FLAG_PART ? 'vGotItemDialog' : 'vGotCoinDialog';

/** Rewards are shown one after another in each queue; a group has a queue of its own beside the first one. */
export class GotItemQueues {
  readonly defaultGotItemQueue: GotItemTipEntry[] = [];
  readonly gotItemQueues: GotItemTipEntry[][] = [this.defaultGotItemQueue];
  /** The queues whose dialog is open. */
  readonly gotItemDialogShowingFlags = new Set<number>();

  add(entry: GotItemTipEntry): void {
    this.defaultGotItemQueue.push(entry);
    this.tryShow();
  }

  insert(entry: GotItemTipEntry): void {
    this.defaultGotItemQueue.unshift(entry);
    this.tryShow();
  }

  addGroup(entries: readonly GotItemTipEntry[]): void {
    const free = this.gotItemQueues.find((queue, i) => i > 0 && !queue.length);
    if (free) free.push(...entries);
    else this.gotItemQueues.push([...entries]);
    this.tryShow();
  }

  isAllDisplayed(): boolean {
    return !this.gotItemDialogShowingFlags.size && this.gotItemQueues.every((queue) => !queue.length);
  }

  clean(): void {
    if (!this.defaultGotItemQueue.length) return;
    this.defaultGotItemQueue.length = 0;
    this.gotItemDialogShowingFlags.clear();
  }

  tryShow(): void {
    for (const [i, queue] of this.gotItemQueues.entries()) {
      if (!this.gotItemDialogShowingFlags.has(i) && queue.length) this.#show(i, queue.shift()!);
    }
  }

  #show(queue: number, { itemId, amount, amountSteps, customerContext }: GotItemTipEntry): void {
    const flags = this.gotItemDialogShowingFlags;
    flags.add(queue);
    let bShowing = true;
    const free = () => {
      if (bShowing) flags.delete(queue);
      bShowing = false;
    };
    const fOnDialogClose = () => {
      free();
      customerContext?.fOnDialogClose?.();
      this.tryShow();
    };
    const view = customerContext?.customTipDialogViewName || viewOf(itemId);
    const context = {
      ...customerContext,
      itemId,
      amount,
      amountSteps,
      customMarkDialogDisplayed: () => {
        free();
        this.tryShow();
      },
      fOnDialogClose,
    };
    // what can't be shown must not hold up the rewards behind it
    if (!mgrDirector.openDialog(view, context) && bShowing) fOnDialogClose();
  }
}

/** At once and beside the queues; nothing for an unknown item. */
export const showItemDetailDialog = (itemId: ItemId, amount = 1, context: Context = {}) => {
  if (!mgrCfg.quietGet('item_template_db', itemId)) return null;
  const detail = { itemId, amount, bDetail: true, bDisableSound: true, bDisableOpenEffect: true };
  return mgrDirector.openDialog(viewOf(itemId), { ...context, ...detail });
};
