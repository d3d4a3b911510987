import { Const } from '#game/Const';
import { collectionScripts } from '#game/registry';
import { Tools } from '#zuframework/utils/Tools';
import type { ItemBoxData } from '../cfg/processItems';
import { mgrCfg } from '../mgrCfg';
import { mgrGuide } from '../mgrGuide';
import { type ItemId, mgrPlayer } from '../mgrPlayer';

export type BoxItem = [itemId: number, amount: number];
type Slot = ItemBoxData['items'][number];

/** Out of this many. */
const ALWAYS = 10_000;
/** What the tutorial's wheel gives. */
const GUIDE_PRIZE = 24001;
/** Boxes hold collection items more often with it. */
const LUCKY = 'CollectionScriptAddGotCollectionItemRatio';

enum RatioType {
  each = 1,
  one = 2,
  all = 3,
}

const boxOf = (boxId: ItemId): ItemBoxData | undefined =>
  boxId ? mgrCfg.get('item_box_db', boxId) : undefined;

const happens = (chance: number): boolean => chance >= ALWAYS || Tools.random(ALWAYS) <= chance;

/** The chance as a script of the collection changes it. */
const changed = (chance: number, script?: string): number => {
  const Script = script && collectionScripts.get(script);
  return Script ? new Script().calculate(chance) : chance;
};

const opens = ({ triggerRatio, triggerRatioEffectScript }: ItemBoxData): boolean =>
  happens(changed(triggerRatio ?? ALWAYS, triggerRatioEffectScript));

const drops = ({ itemId, ratio }: Slot): boolean => {
  const bBetter = ratio < ALWAYS && mgrPlayer.getFlag(itemId) === Const.ITEM_FLAG_COLLECTION;
  return happens(bBetter ? changed(ratio, LUCKY) : ratio);
};

const pick = (type: RatioType, slots: Slot[]): Slot[] => {
  if (type === RatioType.all) return slots;
  const open = slots.map((slot) =>
    slot.bNoRepeat && mgrPlayer.getItemAmount(slot.itemId) > 0 ? { ...slot, ratio: 0 } : slot,
  );
  if (type === RatioType.each) return open.filter(drops);
  const one = type === RatioType.one && Tools.calcWheelTarget(open, 'ratio');
  return one ? [one] : [];
};

/** Draws only; the caller grants what comes out. */
export function openItemBoxByBoxData(box?: ItemBoxData | null): BoxItem[] {
  if (!box || !opens(box)) return [];
  return pick(box.ratioType, box.items).map(({ itemId, minAmount, maxAmount }) => [
    itemId,
    Tools.random(minAmount, maxAmount),
  ]);
}

export function openItemBox(boxId: ItemId): BoxItem[] {
  return openItemBoxByBoxData(boxOf(boxId));
}

/** What can be in it. */
export function getBoxItems(boxId: ItemId): [itemId: number, minAmount: number, maxAmount: number][] {
  return (boxOf(boxId)?.items ?? []).map(({ itemId, minAmount, maxAmount }) => [
    itemId,
    minAmount,
    maxAmount,
  ]);
}

// ---- wheels ----

const cellsOf = (lotteryId: ItemId): BoxItem[] => mgrCfg.get('lottery_db', lotteryId, 'rewards') ?? [];

/** The cell that the wheel stops at; -1 when it has none. */
export function tryRandomLottery(lotteryId: ItemId): { id: number; tip: string } {
  const cells = cellsOf(lotteryId);
  if (!cells.length) return { id: -1, tip: '' };
  const prize = cells.findLastIndex(([itemId]) => itemId === GUIDE_PRIZE);
  const id = mgrGuide.isGuiding() ? Math.max(0, prize) : Tools.random(cells.length) - 1;
  return { id, tip: '' };
}

export function getLotteryProgress(lotteryId: ItemId): [number, number] {
  return [0, Math.max(1, cellsOf(lotteryId).length)];
}
