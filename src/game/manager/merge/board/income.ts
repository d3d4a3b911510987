import { Const } from '#game/Const';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { Tools } from '#zuframework/utils/Tools';
import { CollectionScriptAddMergePartSecondOutput } from '../CollectionScriptAddMergePartSecondOutput';
import { mgrBuff } from '../mgrBuff';
import { mgrMerge } from '../mgrMerge';
import { BOARD_TYPES, type BoardType, type OfflineRewardData, type SettlementInfo } from './record';

declare global {
  interface Messages {
    MSG_OFFLINE_REWARD_WAITS: void;
  }
}

/** The longest absence that is paid, in seconds. */
const LONGEST_PAID = 28800;
/** Seconds. A timer may call a moment early. */
const TOLERANCE = 0.01;

const sum = (numbers: readonly number[]): number => numbers.reduce((total, n) => total + n, 0);

const incomeFactor = (): number =>
  mgrBuff.calcOutput() + new CollectionScriptAddMergePartSecondOutput().getRatio() + 1;

const outputOf = (type: BoardType, level: number, factor: number): number =>
  Math.floor((mgrMerge.tables.level(type, level)?.secondOutput ?? 0) * factor);

export function unitOutputByTypeLevel(type: BoardType, level: number): number {
  return outputOf(type, level, incomeFactor());
}

/** The income of each board. It is only calculated again when a cell or a bonus has changed. */
const outputsOfBoards = (): Record<string, number> => {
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
  return outputsOfBoards()[type] ?? 0;
}

export function unitOutput(): number {
  return sum(BOARD_TYPES.map(unitOutputByType));
}

/** What the boards have earned since the last settlement, in whole seconds. */
export function settlementInfo(): SettlementInfo {
  const elapsed = Math.floor(Tools.time() - mgrMerge.record.lastSettlementTime + TOLERANCE);
  const time = Tools.clampf(elapsed, 0, LONGEST_PAID);
  return { total: mgrMerge.__getUnitOutput() * time, time };
}

/** What the boards earn in so many seconds at present. */
export function settlementInfoActive(seconds: number): SettlementInfo {
  return {
    total: mgrMerge.__getUnitOutput() * Math.ceil(seconds),
    time: seconds,
  };
}

/** Whole seconds were settled. The fraction that is left counts towards the next settlement. */
const markSettled = (seconds: number): void => {
  const { record } = mgrMerge;
  const now = Tools.time();
  const settledUntil = record.lastSettlementTime + seconds;
  // more is left only after a very long absence, or if the device's clock went back: that time is not paid
  const bFractionLeft = Math.abs(now - settledUntil) < mgrMerge.settlementInterval;
  record.lastSettlementTime = bFractionLeft ? settledUntil : now;
};

export function trySettlement(multiplier = 1, bNoPay = false): SettlementInfo {
  const info = settlementInfo();
  markSettled(info.time);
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

/** The gold of a long absence waits until the player takes it, if she has a name by now. Returns whether there was any. */
const settleAbsence = (): boolean => {
  const bAbsence = settlementInfo().time > mgrMerge.offlineSettlementInterval;
  if (!bAbsence || !mgrPlayer.getName()) return false;
  const info = trySettlement(1, true);
  mgrMerge.offlineRewardData = added(mgrMerge.offlineRewardData, info);
  mgrMerge.record.unpaidOfflineReward = added(mgrMerge.record.unpaidOfflineReward, info);
  mgrMerge.saveRecord();
  return true;
};

/** Called each second. */
export function settleTick(): void {
  if (settleAbsence()) mgrMerge.sendMsg('MSG_OFFLINE_REWARD_WAITS');
  else trySettlement();
}

/** Returns the gold of an absence once, for a dialog that offers it. It stays in the save until it is paid. */
export function tryGetOfflineRewardData(): OfflineRewardData | null {
  // on a fast phone this comes before the first tick, which would then open a second dialog
  settleAbsence();
  const waiting = mgrMerge.offlineRewardData;
  mgrMerge.offlineRewardData = null;
  return waiting && { amount: waiting.total, time: waiting.time };
}

/** To be called in the same step in which the gold is paid. */
export function markOfflineRewardPaid({ amount, time }: OfflineRewardData): void {
  const rest = added(mgrMerge.record.unpaidOfflineReward, { total: -amount, time: -time });
  mgrMerge.record.unpaidOfflineReward = rest.total > 0 ? rest : null;
  mgrMerge.saveRecord();
}

/** The dialog has closed without paying: what is still owed waits again. */
export function returnOfflineReward(): void {
  mgrMerge.offlineRewardData = mgrMerge.record.unpaidOfflineReward;
}
