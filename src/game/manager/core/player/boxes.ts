import { Const } from '#game/Const';
import { collectionScripts } from '#game/registry';
import { Tools } from '#zuframework/utils/Tools';
import type { ItemBoxData } from '../cfg/processItems';
import { mgrCfg } from '../mgrCfg';
import { mgrGuide } from '../mgrGuide';
import { type ItemId, mgrPlayer } from '../mgrPlayer';

export type BoxItem = [itemId: number, amount: number];
type Slot = ItemBoxData['items'][number];

/** Chances are given in ten-thousandths. */
const ALWAYS = 10_000;
/** What the wheel gives during a tutorial. */
const GUIDE_PRIZE = 24001;
/** The collection bonus that makes boxes hold collection items more often. */
const LUCKY = 'CollectionScriptAddGotCollectionItemRatio';

/** What comes out of a box: each slot by its own chance, one slot by its weight, or all. */
enum RatioType {
  each = 1,
  one = 2,
  all = 3,
}

const boxOf = (boxId: ItemId): ItemBoxData | undefined =>
  boxId ? mgrCfg.get('item_box_db', boxId) : undefined;

const happens = (chance: number): boolean => chance >= ALWAYS || Tools.random(ALWAYS) <= chance;

/** The chance after a collection bonus. */
const withBonus = (chance: number, script?: string): number => {
  const Script = script && collectionScripts.get(script);
  return Script ? new Script().calculate(chance) : chance;
};

const opens = ({ triggerRatio, triggerRatioEffectScript }: ItemBoxData): boolean =>
  happens(withBonus(triggerRatio ?? ALWAYS, triggerRatioEffectScript));

const drops = ({ itemId, ratio }: Slot): boolean => {
  const bBonus = ratio < ALWAYS && mgrPlayer.getFlag(itemId) === Const.ITEM_FLAG_COLLECTION;
  return happens(bBonus ? withBonus(ratio, LUCKY) : ratio);
};

const pick = (type: RatioType, slots: Slot[]): Slot[] => {
  if (type === RatioType.all) return slots;
  const isTaken = ({ bNoRepeat, itemId }: Slot) => bNoRepeat && mgrPlayer.getItemAmount(itemId) > 0;
  const candidates = slots.map((slot) => (isTaken(slot) ? { ...slot, ratio: 0 } : slot));
  if (type === RatioType.each) return candidates.filter(drops);
  const one = type === RatioType.one && Tools.calcWheelTarget(candidates, 'ratio');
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

/** What the box can hold. */
export function getBoxItems(boxId: ItemId): [itemId: number, minAmount: number, maxAmount: number][] {
  return (boxOf(boxId)?.items ?? []).map(({ itemId, minAmount, maxAmount }) => [
    itemId,
    minAmount,
    maxAmount,
  ]);
}

// ---- wheels ----

const cellsOf = (lotteryId: ItemId): BoxItem[] => mgrCfg.get('lottery_db', lotteryId, 'rewards') ?? [];

/** The cell at which the wheel stops; -1 if it has no cells. */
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
