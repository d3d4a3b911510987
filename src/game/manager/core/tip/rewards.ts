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
  /** How many the player had when the reward came. */
  nowAmount?: number;
  amountSteps?: unknown[];
  customerContext?: RewardContext | null;
}

type RewardDialog = 'vGotCoinDialog' | 'vGotItemDialog' | 'vGotMergedItemDialog';
/** Passed on to the pop-up. `customTipDialogViewName` names another dialog to open instead. */
export type RewardContext = Partial<ContextOf<RewardDialog>> & {
  customTipDialogViewName?: RewardDialog | Unchecked;
};

const viewOf = ({ itemId, customerContext }: GotItemTipEntry): RewardDialog | Unchecked =>
  customerContext?.customTipDialogViewName ||
  (mgrPlayer.getFlag(itemId) === Const.ITEM_FLAG_PART ? 'vGotItemDialog' : 'vGotCoinDialog');

/** The pop-up that a queue shows now. */
interface Shown {
  view: RewardDialog | Unchecked;
  /** null while it is being created. */
  dialog: (DialogBase & { isWaitingForVideo?(): boolean }) | null;
}

/** Seconds after which the player has seen a pop-up. */
const SEEN_TIME = 1;

const isSeen = ({ dialog }: Shown): boolean =>
  !!dialog && dialog.getViewDisplayedTime() >= SEEN_TIME && !dialog.isWaitingForVideo?.();

/** Brings the dialog to the front. */
const raise = ({ nodeRoot }: DialogBase): void => void nodeRoot?.parent?.addChild(nodeRoot);

/** Each queue shows its rewards one after another. A group of rewards gets its own queue, which runs beside the first. */
export class GotItemQueues {
  readonly defaultGotItemQueue: GotItemTipEntry[] = [];
  readonly gotItemQueues: GotItemTipEntry[][] = [this.defaultGotItemQueue];
  /** By the index of the queue. */
  readonly gotItemDialogShowingFlags = new Map<number, Shown>();
  #bHeld = false;

  /** While rewards are held, they wait in their queues and none opens. */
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
      // the next one waits for its end, so the player has to be able to close it
      if (next && shown && this.#isBuried(shown)) raise(shown.dialog!);
      if (!next || shown || this.#wouldHide(next)) continue;
      queue.shift();
      this.#show(i, next);
    }
  }

  /** Whether another screen has opened over the pop-up, so that the player can't close it. */
  #isBuried({ dialog }: Shown): boolean {
    const top = mgrDirector.topDialog();
    if (!top || !dialog || dialog.isWaitingForVideo?.()) return false;
    return [...this.gotItemDialogShowingFlags.values()].every((shown) => shown.dialog !== top);
  }

  /** Whether opening the pop-up would close another one of the same view that the player has not seen yet. */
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
    // after `clean` the queue may show another pop-up already
    const freeQueue = () => flags.get(queue) === shown && flags.delete(queue);
    const fOnDialogClose = () => {
      freeQueue();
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
        freeQueue();
        this.tryShow();
      },
      fOnDialogClose,
    };
    shown.dialog = mgrDirector.openDialog(shown.view, context);
    // a pop-up that can't open must not hold up the next ones
    if (!shown.dialog && flags.get(queue) === shown) fOnDialogClose();
  }
}

/** Opens at once, whatever the queues show. Returns null for an unknown item. */
export function showItemDetailDialog(itemId: ItemId, amount = 1, context: RewardContext = {}) {
  if (!mgrCfg.get('item_template_db', itemId)) return null;
  const detail = { itemId, amount, bDetail: true, bDisableSound: true, bDisableOpenEffect: true };
  return mgrDirector.openDialog(viewOf({ itemId, amount }), { ...context, ...detail });
}

/** Loads what pop-ups need, so that the first one opens without delay. */
export function preloadGotItemTips(): void {
  whenQuiet(() => {
    const nothing = () => {};
    for (const view of ['vGotCoinDialog', 'vGotItemDialog'])
      mgrDirector.preloadRes(`view/dialog/${view}`, 'prefab', nothing);
    for (const id of ['result_bao1', 'result_bao2']) mgrDirector.preloadRes(id, 'particleNode', nothing);
    for (const id of ['47_gongxihuode', '47_wupin_guang']) mgrDirector.preloadRes(id, 'animNode', nothing);
  });
}
