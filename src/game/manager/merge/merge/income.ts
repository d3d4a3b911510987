import { Const } from '#game/Const';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { CollectionScriptAddMergePartSecondOutput } from '#game/struct/merge/CollectionScriptAddMergePartSecondOutput';
import { Tools } from '#zuframework/utils/Tools';
import { mgrBuff } from '../mgrBuff';
import { mgrMerge } from '../mgrMerge';
import { BOARD_TYPES, type BoardType, type OfflineRewardData, type SettlementInfo } from './record';

declare global {
  interface Messages {
    MSG_OFFLINE_REWARD_WAITS: void;
  }
}

const LONGEST_PAID = 28800;
/** A timer may call a moment early. */
const TOLERANCE = 0.01;

const sum = (numbers: readonly number[]): number => numbers.reduce((total, n) => total + n, 0);

const incomeFactor = (): number =>
  mgrBuff.calcOutput() + new CollectionScriptAddMergePartSecondOutput().getRatio() + 1;

const outputOf = (type: BoardType, level: number, factor: number): number =>
  Math.floor((mgrMerge.tables.level(type, level)?.secondOutput ?? 0) * factor);

export function unitOutputByTypeLevel(type: BoardType, level: number): number {
  return outputOf(type, level, incomeFactor());
}

/** Counted anew when a cell or a bonus has changed. */
const keptOutputs = (): Record<string, number> => {
  const factor = incomeFactor();
  if (mgrMerge.keptOutputs?.factor !== factor) {
    const boards = Object.entries(mgrMerge.record.states).map(([type, cells]) => [
      type,
      sum(Object.values(cells).map((level) => outputOf(type, level, factor))),
    ]);
    mgrMerge.keptOutputs = { factor, boards: Object.fromEntries(boards) };
  }
  return mgrMerge.keptOutputs.boards;
};

export function unitOutputByType(type: BoardType): number {
  return keptOutputs()[type] ?? 0;
}

export function unitOutput(): number {
  return sum(BOARD_TYPES.map(unitOutputByType));
}

/** What the whole seconds since the last settlement have earned. */
export function settlementInfo(): SettlementInfo {
  const elapsed = Math.floor(Tools.time() - mgrMerge.record.lastSettlementTime + TOLERANCE);
  const time = Tools.clampf(elapsed, 0, LONGEST_PAID);
  return { total: mgrMerge.__getUnitOutput() * time, time };
}

/** What that many seconds earn at present. */
export function settlementInfoActive(seconds: number): SettlementInfo {
  return {
    total: mgrMerge.__getUnitOutput() * Math.ceil(seconds),
    time: seconds,
  };
}

/** The part of a second that is left counts next time. */
const passTime = (settled: number): void => {
  const { record } = mgrMerge;
  const now = Tools.time();
  const passed = record.lastSettlementTime + settled;
  // not after more than is ever paid, nor when the device's clock went back
  record.lastSettlementTime = Math.abs(now - passed) < mgrMerge.settlementInterval ? passed : now;
};

export function trySettlement(multiplier = 1, bNoPay = false): SettlementInfo {
  const info = settlementInfo();
  passTime(info.time);
  if (!bNoPay)
    mgrPlayer.addItemAmount(Const.ITEM_ID_GOLD, Math.floor(info.total * multiplier), '合成挂机结算');
  mgrMerge.saveRecord();
  return info;
}

// ---- absences ----

const added = (a: SettlementInfo | null, b: SettlementInfo): SettlementInfo => ({
  total: (a?.total ?? 0) + b.total,
  time: (a?.time ?? 0) + b.time,
});

/** A long absence of a player with a name waits until she takes it: then it is true. */
const settleAbsence = (): boolean => {
  const bAbsence = settlementInfo().time > mgrMerge.offlineSettlementInterval;
  if (!bAbsence || !mgrPlayer.getName()) return false;
  const info = trySettlement(1, true);
  mgrMerge.offlineRewardData = added(mgrMerge.offlineRewardData, info);
  mgrMerge.record.unpaidOfflineReward = added(mgrMerge.record.unpaidOfflineReward, info);
  mgrMerge.saveRecord();
  return true;
};

/** Each second. */
export function settleTick(): void {
  if (settleAbsence()) mgrMerge.sendMsg('MSG_OFFLINE_REWARD_WAITS');
  else trySettlement();
}

/** Hands out once what waits. It stays in the save until it is paid. */
export function tryGetOfflineRewardData(): OfflineRewardData | null {
  // a fast phone arrives before the first tick: she would be welcomed twice
  settleAbsence();
  const waiting = mgrMerge.offlineRewardData;
  mgrMerge.offlineRewardData = null;
  return waiting && { amount: waiting.total, time: waiting.time };
}

/** Whoever pays it says so in the same breath. */
export function markOfflineRewardPaid({ amount, time }: OfflineRewardData): void {
  const rest = added(mgrMerge.record.unpaidOfflineReward, { total: -amount, time: -time });
  mgrMerge.record.unpaidOfflineReward = rest.total > 0 ? rest : null;
  mgrMerge.saveRecord();
}

/** It was handed out, but she could not take it. */
export function returnOfflineReward(): void {
  mgrMerge.offlineRewardData = mgrMerge.record.unpaidOfflineReward;
}
