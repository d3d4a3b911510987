import { whenQuiet } from '#engine/assets/quiet';
import type { Unchecked } from '#engine/unchecked';
import { Const } from '#game/Const';
import type { ContextOf } from '#game/registry';
import type { DialogBase } from '#zuframework/view/DialogBase';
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
  customerContext?: RewardContext | null;
}

type RewardDialog = 'vGotCoinDialog' | 'vGotItemDialog' | 'vGotMergedItemDialog';
/** Handed on to the dialog; `customTipDialogViewName` names another one. */
export type RewardContext = Partial<ContextOf<RewardDialog>> & {
  customTipDialogViewName?: RewardDialog | Unchecked;
};

const viewOf = ({ itemId, customerContext }: GotItemTipEntry): RewardDialog | Unchecked =>
  customerContext?.customTipDialogViewName ||
  (mgrPlayer.getFlag(itemId) === Const.ITEM_FLAG_PART ? 'vGotItemDialog' : 'vGotCoinDialog');

/** What a queue shows just now. */
interface Shown {
  view: RewardDialog | Unchecked;
  /** null while it is being made. */
  dialog: (DialogBase & { isWaitingForVideo?(): boolean }) | null;
}

/** Seconds in which a player has seen a reward. */
const SEEN_TIME = 1;

const isSeen = ({ dialog }: Shown): boolean =>
  !!dialog && dialog.getViewDisplayedTime() >= SEEN_TIME && !dialog.isWaitingForVideo?.();

const raise = ({ nodeRoot }: DialogBase): void => void nodeRoot?.parent?.addChild(nodeRoot);

/** Rewards are shown one after another in each queue; a group has a queue of its own beside the first one. */
export class GotItemQueues {
  readonly defaultGotItemQueue: GotItemTipEntry[] = [];
  readonly gotItemQueues: GotItemTipEntry[][] = [this.defaultGotItemQueue];
  /** By the number of the queue. */
  readonly gotItemDialogShowingFlags = new Map<number, Shown>();
  #bHeld = false;

  /** While they are held, rewards gather and none opens. */
  hold(bHeld: boolean): void {
    this.#bHeld = bHeld;
    this.tryShow();
  }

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
    const shown = [...this.gotItemDialogShowingFlags.values()];
    return shown.every((each) => this.#isBuried(each)) && this.gotItemQueues.every((queue) => !queue.length);
  }

  clean(): void {
    if (!this.defaultGotItemQueue.length) return;
    this.defaultGotItemQueue.length = 0;
    this.gotItemDialogShowingFlags.clear();
  }

  tryShow(): void {
    if (this.#bHeld) return;
    for (const [i, queue] of this.gotItemQueues.entries()) {
      const [next] = queue;
      const shown = this.gotItemDialogShowingFlags.get(i);
      // its end shows the next one
      if (next && shown && this.#isBuried(shown)) raise(shown.dialog!);
      if (!next || shown || this.#wouldHide(next)) continue;
      queue.shift();
      this.#show(i, next);
    }
  }

  /** Another screen has opened over it, so she can't close it. */
  #isBuried({ dialog }: Shown): boolean {
    const top = mgrDirector.topDialog();
    if (!top || !dialog || dialog.isWaitingForVideo?.()) return false;
    return [...this.gotItemDialogShowingFlags.values()].every((shown) => shown.dialog !== top);
  }

  /** Of one view only the newest stays open: it waits until the player has seen the one that it would close. */
  #wouldHide(entry: GotItemTipEntry): boolean {
    const view = viewOf(entry);
    return [...this.gotItemDialogShowingFlags.values()].some(
      (shown) => shown.view === view && !isSeen(shown),
    );
  }

  #show(queue: number, entry: GotItemTipEntry): void {
    const { itemId, amount, amountSteps, customerContext } = entry;
    const flags = this.gotItemDialogShowingFlags;
    const shown: Shown = { view: viewOf(entry), dialog: null };
    flags.set(queue, shown);
    // after a clean-up the queue may show another one already
    const free = () => flags.get(queue) === shown && flags.delete(queue);
    const fOnDialogClose = () => {
      free();
      try {
        customerContext?.fOnDialogClose?.();
      } finally {
        this.tryShow();
      }
    };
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
    shown.dialog = mgrDirector.openDialog(shown.view, context);
    // what can't be shown must not hold up the rewards behind it
    if (!shown.dialog && flags.get(queue) === shown) fOnDialogClose();
  }
}

/** At once and beside the queues; nothing for an unknown item. */
export function showItemDetailDialog(itemId: ItemId, amount = 1, context: RewardContext = {}) {
  if (!mgrCfg.get('item_template_db', itemId)) return null;
  const detail = { itemId, amount, bDetail: true, bDisableSound: true, bDisableOpenEffect: true };
  return mgrDirector.openDialog(viewOf({ itemId, amount }), { ...context, ...detail });
}

/** So that the first reward opens without a wait. */
export function preloadGotItemTips(): void {
  whenQuiet(() => {
    const nothing = () => {};
    for (const view of ['vGotCoinDialog', 'vGotItemDialog'])
      mgrDirector.preloadRes(`view/dialog/${view}`, 'prefab', nothing);
    for (const id of ['result_bao1', 'result_bao2']) mgrDirector.preloadRes(id, 'particleNode', nothing);
    for (const id of ['47_gongxihuode', '47_wupin_guang']) mgrDirector.preloadRes(id, 'animNode', nothing);
  });
}
