import { Const, SignState } from '#game/Const';
import { withRecord } from '#zuframework/manager/withRecord';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrDay } from '../core/mgrDay';
import type { ItemId } from '../core/mgrPlayer';
import { mgrStatics } from '../core/mgrStatics';
import { mgrCollection } from '../merge/mgrCollection';
import { cutSignTimes, freshDay, passDay, SIGN_DAYS } from './signDays';

const FIRST_SIGN_EVENT = 7061;
const SIGNS_WITH_EVENT = 8;
const FURTHER_SIGN_EVENT = 70611;

/** `rewardGap`: seconds to wait after the sign before it on the same day. */
export type SignRow = Row<'sign_db'>;

export interface SignResult {
  bSuccessd: boolean;
  rewardItemId?: ItemId;
  rewardAmount?: number;
}

/** The daily sign-in: several signs a day, with a wait before each. The caller grants the rewards. */
export class mgrSign extends withRecord('sign', SIGN_DAYS) {
  static override place = 12;

  static override refreshDailyData(): void {
    passDay(this);
    this.saveRecord();
  }

  static override cutTimes(): void {
    cutSignTimes(this);
    this.saveRecord();
  }

  static getState(day = this.getSignDay()): SignState {
    const row = this.#nextRow(day);
    if (!row) return SignState.signOver;
    return this.#remainTime(row) > 0 ? SignState.waitGap : SignState.canSign;
  }

  /** false on the last day of the table. */
  static hasNextDay(): boolean {
    return !!this.getSignIndex(this.getSignDay() + 1);
  }

  static getSignDay(): number {
    return this.signedDay || 1;
  }

  /** The index of the day's next sign; 0 for a day that doesn't exist. */
  static getSignIndex(day = this.getSignDay()): number {
    return this.signedDays[day]?.index ?? (mgrCfg.get('sign_db', day) ? 1 : 0);
  }

  /** The signs of a day, by index. Days after the end of the table are like its last one. */
  static getSignTemplateData(day: number): Record<string, SignRow>;
  static getSignTemplateData(day: number, index: number): SignRow | undefined;
  static getSignTemplateData(day: number, index?: number): Record<string, SignRow> | SignRow | undefined {
    const days = mgrCfg.getDb('sign_db') ?? {};
    const rows = days[day] ?? days[Object.keys(days).length] ?? {};
    const ofDay = Object.fromEntries(
      Object.entries(rows).map(([key, row]) => {
        const [rewardItemId, rewardAmount] = mgrCollection.giveWay([row.rewardItemId, row.rewardAmount]);
        return [key, { ...row, day, rewardItemId, rewardAmount }];
      }),
    );
    return index === undefined ? ofDay : ofDay[index];
  }

  static isAdSign(): boolean {
    return !!this.#nextRow(this.getSignDay())?.bAdSign;
  }

  /** Seconds until the next sign; 0 if there is none to wait for. */
  static getRemainTime(): number {
    const row = this.#nextRow(this.getSignDay());
    return row ? Math.max(0, this.#remainTime(row)) : 0;
  }

  static getBadgeCount(): number {
    return this.getState() === SignState.canSign ? 1 : 0;
  }

  /** The part that the player gets last: the best reward of all. */
  static getLastSignPartId(): ItemId | undefined {
    const rows = Object.values(mgrCfg.getDb('sign_db') ?? {}).flatMap((day) => Object.values(day));
    const isPart = ({ rewardItemId }: SignRow) =>
      mgrCfg.get('item_template_db', rewardItemId, 'flag') === Const.ITEM_FLAG_PART;
    return Tools.sortArrayByField(rows, ['-day', '-index']).find(isPart)?.rewardItemId;
  }

  /** Makes the next sign. If a day is given, its wait is skipped. */
  static sign(day?: number): SignResult {
    // a sign just after midnight belongs to the new day
    mgrDay.check();
    const row = this.#rowToSign(day);
    if (!row) return { bSuccessd: false };
    const now = Tools.time();
    const ofDay = (this.signedDays[row.day] ??= freshDay());
    this.startSignDate ||= now;
    this.lastSignTime = now;
    ofDay.index++;
    ofDay.signTime = now;
    const { index, signReportEventId, rewardItemId, rewardAmount } = row;
    mgrStatics.statisCommonEvent(
      index <= SIGNS_WITH_EVENT ? FIRST_SIGN_EVENT + index - 1 : FURTHER_SIGN_EVENT,
    );
    if (signReportEventId) mgrStatics.statisCommonEvent(signReportEventId);
    this.saveRecord();
    return { bSuccessd: true, rewardItemId, rewardAmount };
  }

  static #rowToSign(day?: number): SignRow | undefined {
    return day || this.getState() === SignState.canSign ? this.#nextRow(day || this.getSignDay()) : undefined;
  }

  static #nextRow(day: number): SignRow | undefined {
    return this.getSignTemplateData(day, this.getSignIndex(day));
  }

  static #remainTime({ day, rewardGap }: SignRow): number {
    return rewardGap + (this.signedDays[day]?.signTime ?? 0) - Tools.time();
  }
}
