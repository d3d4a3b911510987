import { calendar } from '#engine/time/calendar';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg, type Row } from '../mgrCfg';
import { type ItemId, mgrPlayer } from '../mgrPlayer';

/**
 * How an item refills. `recoverTimes`: seconds that a step takes; an item with a cap of one piece may have a time for each
 * further piece of a day. `maxAmountRefItemId`: if set, the amount of that item is the cap. `dailyMaxAmount` 0: no limit.
 */
type RecoverRow = Row<'item_recover_db'>;

enum RecoverMode {
  /** Every few seconds or minutes. */
  timed = 1,
  /** Once on each new day. */
  daily = 2,
}

/** How often the item refills now, and since when it waits for the next time. */
interface Due {
  steps: number;
  waitsSince: number;
}

const rowOf = (itemId: ItemId): RecoverRow | undefined => mgrCfg.get('item_recover_db', itemId);
const regainedToday = (itemId: ItemId): number => mgrPlayer._dailyRecoveredAmounts[itemId] ?? 0;

const isDayFull = ({ id, dailyMaxAmount = 0 }: RecoverRow): boolean =>
  dailyMaxAmount > 0 && regainedToday(id) >= dailyMaxAmount;

const capOf = ({ maxAmount, maxAmountRefItemId }: RecoverRow): number =>
  maxAmountRefItemId ? mgrPlayer.getItemAmount(maxAmountRefItemId) : maxAmount;

const stepOf = ({ id, maxAmount, recoverTimes }: RecoverRow): number => {
  const times = Array.isArray(recoverTimes) ? recoverTimes : [];
  return (maxAmount === 1 ? (times[regainedToday(id)] ?? times.at(-1)) : times[0]) ?? 0;
};

export function getRecoverMaxAmount(itemId: ItemId): number | undefined {
  const row = rowOf(itemId);
  return row && capOf(row);
}

export function getRecoverTime(itemId: ItemId): number {
  const row = rowOf(itemId);
  return row ? stepOf(row) : 0;
}

/** null while the item is full or can't refill. */
const timedSteps = (row: RecoverRow, now: number): Due | null => {
  const length = stepOf(row);
  if (mgrPlayer.getItemAmount(row.id) >= capOf(row) || !(length > 0)) return null;
  const saved = mgrPlayer._recoverCostTimes[row.id] ?? 0;
  // the wait begins now if there was none, or if the device's clock went back
  const from = saved > 0 && saved <= now ? saved : now;
  const steps = Math.floor((now - from) / length);
  return { steps, waitsSince: from + steps * length };
};

const dailySteps = ({ id }: RecoverRow, now: number): Due => {
  const saved = mgrPlayer._recoverCostTimes[id] ?? 0;
  if (!(saved > 0)) return { steps: 0, waitsSince: now };
  return Tools.isOneDay(saved, now) ? { steps: 0, waitsSince: saved } : { steps: 1, waitsSince: now };
};

const refill = (row: RecoverRow, now: number): void => {
  const { id, mode, recoverAmount, dailyMaxAmount = 0 } = row;
  if ((mode !== RecoverMode.timed && mode !== RecoverMode.daily) || isDayFull(row)) return;
  const waitsSince = mgrPlayer._recoverCostTimes;
  const due = mode === RecoverMode.timed ? timedSteps(row, now) : dailySteps(row, now);
  const before = waitsSince[id] ?? 0;
  waitsSince[id] = due?.waitsSince ?? 0;
  if (due?.steps) {
    const amount = mgrPlayer.getItemAmount(id);
    // 0 if the player has bought more than the cap
    const missing = Math.max(0, capOf(row) - amount);
    let gain = Math.min(recoverAmount * due.steps, missing);
    if (mode === RecoverMode.timed && gain === missing) waitsSince[id] = 0;
    if (dailyMaxAmount > 0) gain = Math.min(gain, dailyMaxAmount - regainedToday(id));
    mgrPlayer._dailyRecoveredAmounts[id] = regainedToday(id) + gain;
    // with the day's limit reached, the next wait begins at midnight
    if (mode === RecoverMode.timed && isDayFull(row)) waitsSince[id] = calendar.nextMidnight(now);
    mgrPlayer._setItemAmount(id, amount + gain);
  }
  if (waitsSince[id] !== before) mgrPlayer.saveRecord();
};

/** Called when some of the item is spent: by the next `refreshRecoverItem` the game may be hidden. */
export function startRecovery(itemId: ItemId): void {
  const row = rowOf(itemId);
  if (row?.mode !== RecoverMode.timed || isDayFull(row) || mgrPlayer.getItemAmount(itemId) >= capOf(row))
    return;
  mgrPlayer._recoverCostTimes[itemId] ||= Tools.time();
}

export function refreshRecoverItem(): void {
  const now = Tools.time();
  mgrCfg.forDb('item_recover_db', (_id, row) => refill(row, now));
}

/** Seconds until the item refills; null if it won't. */
export function getRecoverRemainTime(itemId: ItemId): number | null {
  const row = rowOf(itemId);
  if (!row) {
    console.error(`item ${itemId} does not refill`);
    return null;
  }
  if (isDayFull(row)) return null;
  const now = Tools.time();
  if (row.mode === RecoverMode.timed) {
    const waitsSince = mgrPlayer._recoverCostTimes[itemId] ?? 0;
    return waitsSince > 0 ? Math.max(0, stepOf(row) - (now - waitsSince)) : null;
  }
  if (row.mode !== RecoverMode.daily || mgrPlayer.getItemAmount(itemId) >= capOf(row)) return null;
  return calendar.nextMidnight(now) - now;
}
