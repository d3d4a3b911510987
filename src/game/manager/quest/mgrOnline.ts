import { Const, OnlineState } from '#game/Const';
import { withRecord } from '#zuframework/manager/withRecord';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrDay } from '../core/mgrDay';
import { type ItemId, mgrPlayer } from '../core/mgrPlayer';
import type { SignResult } from './mgrSign';
import { cutSignTimes, freshDay, passDay, SIGN_DAYS } from './signDays';

const MINUTE = 60;

/** `rewardGap`: seconds to wait after the reward before it on the same day. `factor`: the gold, in minutes of income. */
type OnlineRow = Row<'online_reward_db'>;

/** Gold for time spent in the game: several rewards a day, with a wait before each. No screen offers it at present. */
export class mgrOnline extends withRecord('online', {
  ...SIGN_DAYS,
  /** What a minute earned when the day began. */
  dailyBaseRewardGoldNum: 0,
}) {
  static override place = 27;

  static override refreshDailyData(): void {
    passDay(this);
    this.dailyBaseRewardGoldNum = MINUTE * mgrPlayer.getBascRewardGold();
    this.saveRecord();
  }

  static override cutTimes(): void {
    cutSignTimes(this);
    this.saveRecord();
  }

  static getState(day = this.getSignDay()): OnlineState {
    const row = this.#nextRow(day);
    if (!row) return OnlineState.signOver;
    return this.#remainTime(row) > 0 ? OnlineState.waitGap : OnlineState.canSign;
  }

  static getSignDay(): number {
    return this.signedDay || 1;
  }

  /** The index of the day's next reward; 0 for a day that doesn't exist. */
  static getSignIndex(day = this.getSignDay()): number {
    return this.signedDays[day]?.index ?? (mgrCfg.get('online_reward_db', day) ? 1 : 0);
  }

  /** Seconds until the next reward; 0 if there is none to wait for. */
  static getRemainTime(): number {
    const row = this.#nextRow(this.getSignDay());
    return row ? Math.max(0, this.#remainTime(row)) : 0;
  }

  static getRewardGoldNumByIndex(index: number): number {
    const row = mgrCfg.get('online_reward_db', this.getSignDay(), index);
    return row ? Math.ceil(this.dailyBaseRewardGoldNum * row.factor) : 0;
  }

  static getBadgeCout(): number {
    return this.getState() === OnlineState.canSign ? 1 : 0;
  }

  /** Takes the next reward. If a day is given, its wait is skipped. */
  static sign(day?: number, bDouble = false): SignResult {
    mgrDay.check();
    if (!day && this.getState() !== OnlineState.canSign) return { bSuccessd: false };
    const row = this.#nextRow(day || this.getSignDay());
    if (!row) return { bSuccessd: false };
    const now = Tools.time();
    const ofDay = (this.signedDays[row.day] ??= freshDay());
    this.startSignDate ||= now;
    if (row.day === this.getSignDay()) this.lastSignTime = now;
    ofDay.index++;
    ofDay.signTime = now;
    this.saveRecord();
    const rewardItemId = Const.ITEM_ID_GOLD;
    const rewardAmount = this.getRewardGoldNumByIndex(row.index) * (bDouble ? 2 : 1);
    mgrPlayer.addItemAmount(rewardItemId, rewardAmount, '在线奖励');
    return { bSuccessd: true, rewardItemId, rewardAmount };
  }

  static buildSignLotteryResult(): { cost: [ItemId, number]; rewards: [ItemId, number][] }[] {
    return Object.values(mgrCfg.getDb('sign_lottery_db') ?? {}).map(
      ({ costItemId, costAmount, rewardBoxIds }) => ({
        cost: [costItemId, costAmount],
        rewards: (rewardBoxIds ?? []).flatMap((boxId) => mgrPlayer.openItemBox(boxId)),
      }),
    );
  }

  static #nextRow(day: number): OnlineRow | undefined {
    return mgrCfg.get('online_reward_db', day, this.getSignIndex(day));
  }

  static #remainTime({ day, rewardGap }: OnlineRow): number {
    return rewardGap + (this.signedDays[day]?.signTime ?? 0) - Tools.time();
  }
}
