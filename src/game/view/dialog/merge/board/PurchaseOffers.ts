import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { Tools } from '#zuframework/utils/Tools';
import type { vMergeDialog } from '../vMergeDialog';
import { CELLS } from './Board';
import { AD_LUCKY_GIFT_NAME } from './Gifts';
import { AD_FREE_UNLOCK_BUY_LEVEL } from './Upgrades';

type Kind = 'upgrade' | 'lucky' | 'unlock';

const KEY = 'buy_merge_part_pop_ad_function_';
/** Free cells that a gift needs for its contents. */
const ROOM_FOR_GIFT = 2;

/** Now and then offers something helpful after a purchase. */
export class PurchaseOffers {
  /** When each kind of offer was last made during this visit. */
  readonly #times: Record<Kind, number> = { upgrade: 0, lucky: 0, unlock: 0 };

  constructor(readonly view: vMergeDialog) {}

  #isDue(kind: Kind): boolean {
    const rest = mgrSdk.getCopNumberValueByKey(`${KEY}${kind}_cd`);
    if (!Tools.hasPassed(this.#times[kind], rest)) return false;
    return Tools.random(1, 100) <= mgrSdk.getCopNumberValueByKey(`${KEY}${kind}_ratio`);
  }

  tryTriggerAdDialogWhenBuy(): void {
    const { board, crazy, gifts, upgrades } = this.view;
    if (mgrGuide.isGuiding() || mgrMerge.getLevelByType(board.type) < 2 || crazy.isCrazyModing) return;
    const bRaiseVideo = upgrades.canRaise() && mgrAd.isAdEventHasChanceTrigger(AD_FREE_UNLOCK_BUY_LEVEL);
    const offers: { kind: Kind; fits: () => boolean; make: () => void }[] = [
      {
        kind: 'upgrade',
        // an offer that the player can't pay would only be in the way
        fits: () => bRaiseVideo || upgrades.canPayRaise(),
        make: () => upgrades.doUpgradeBuyLevel(true, bRaiseVideo),
      },
      {
        kind: 'lucky',
        fits: () =>
          mgrMerge.getEmptyPosArr(board.type).length >= ROOM_FOR_GIFT &&
          mgrAd.isAdEventHasChanceTrigger(AD_LUCKY_GIFT_NAME),
        make: () => {
          const cell = gifts.__geneNewGift(true);
          if (cell) gifts.__openGift(cell);
        },
      },
    ];
    const offer = Tools.randomGotOneArrayData(offers.filter(({ kind, fits }) => fits() && this.#isDue(kind)));
    if (!offer) return;
    offer.make();
    this.#times[offer.kind] = Tools.time();
  }

  /** Offers to unlock a cell when the board is full. */
  tryUnlock(): void {
    const { bEnterCompleted, board, upgrades } = this.view;
    const cell = CELLS.find((each) => !board.isUnlocked(each));
    if (!bEnterCompleted || !cell || !this.#isDue('unlock')) return;
    this.#times.unlock = Tools.time();
    upgrades.onTouchLock(cell);
  }
}
