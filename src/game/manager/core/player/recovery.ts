import { calendar } from '#engine/time/calendar';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg, type Row } from '../mgrCfg';
import { type ItemId, mgrPlayer } from '../mgrPlayer';

/**
 * How an item refills. `maxAmountRefItemId`: the amount of that item is the cap, when there is one. `recoverTimes`: seconds
 * of a step; an item that holds one piece only may take longer for each further one of a day. `dailyMaxAmount` 0: no limit.
 */
type RecoverRow = Row<'item_recover_db'>;

enum RecoverMode {
  timed = 1,
  daily = 2,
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

/** Steps that are due, and the time from which the next one counts; null while nothing can come. */
const timedSteps = (row: RecoverRow, now: number): { steps: number; clock: number } | null => {
  const length = stepOf(row);
  if (mgrPlayer.getItemAmount(row.id) >= capOf(row) || !(length > 0)) return null;
  const saved = mgrPlayer._recoverCostTimes[row.id] ?? 0;
  // it begins now, or the device's time went back
  const from = saved > 0 && saved <= now ? saved : now;
  const steps = Math.floor((now - from) / length);
  return { steps, clock: from + steps * length };
};

const dailySteps = ({ id }: RecoverRow, now: number): { steps: number; clock: number } => {
  const saved = mgrPlayer._recoverCostTimes[id] ?? 0;
  if (!(saved > 0)) return { steps: 0, clock: now };
  return Tools.isOneDay(saved, now) ? { steps: 0, clock: saved } : { steps: 1, clock: now };
};

const refill = (row: RecoverRow, now: number): void => {
  const { id, mode, recoverAmount, dailyMaxAmount = 0 } = row;
  if ((mode !== RecoverMode.timed && mode !== RecoverMode.daily) || isDayFull(row)) return;
  const clocks = mgrPlayer._recoverCostTimes;
  const due = mode === RecoverMode.timed ? timedSteps(row, now) : dailySteps(row, now);
  const before = clocks[id] ?? 0;
  clocks[id] = due?.clock ?? 0;
  if (due?.steps) {
    const amount = mgrPlayer.getItemAmount(id);
    const missing = Math.max(0, capOf(row) - amount);
    // what was bought above the cap stays
    let gain = Math.min(recoverAmount * due.steps, missing);
    if (mode === RecoverMode.timed && gain === missing) clocks[id] = 0;
    if (dailyMaxAmount > 0) gain = Math.min(gain, dailyMaxAmount - regainedToday(id));
    mgrPlayer._dailyRecoveredAmounts[id] = regainedToday(id) + gain;
    // what the day's limit has held back is not made up for on the next day
    if (mode === RecoverMode.timed && isDayFull(row)) clocks[id] = calendar.nextMidnight(now);
    mgrPlayer._setItemAmount(id, amount + gain);
  }
  if (clocks[id] !== before) mgrPlayer.saveRecord();
};

/** The wait begins with the spending: by the next upkeep the game may be hidden. */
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

/** Seconds until more comes; null while nothing will. */
export function getRecoverRemainTime(itemId: ItemId): number | null {
  const row = rowOf(itemId);
  if (!row) {
    console.error(`item ${itemId} does not refill`);
    return null;
  }
  if (isDayFull(row)) return null;
  const now = Tools.time();
  if (row.mode === RecoverMode.timed) {
    const clock = mgrPlayer._recoverCostTimes[itemId] ?? 0;
    return clock > 0 ? Math.max(0, stepOf(row) - (now - clock)) : null;
  }
  if (row.mode !== RecoverMode.daily || mgrPlayer.getItemAmount(itemId) >= capOf(row)) return null;
  return calendar.nextMidnight(now) - now;
}
