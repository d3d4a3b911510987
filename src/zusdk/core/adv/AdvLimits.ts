/*
 * Decides whether an ad of a given type may come now, from settings, the time since the start, the
 * last ad of that type and a count for the day. `begin` must come first: it loads the counts and
 * sets the start that the launch pauses are measured from. `obstacleTo` then gives the verdict,
 * and `countSuccess` feeds both the pause and the daily limit. Counts and the time of their last
 * clearing are stored as JSON, while the times of the last ads stay in memory.
 */
import { clock } from '#engine/time/clock';
import type { PanelItem } from '#zusdk/modulechecker/types';
import { ZuTools } from '#zusdk/utils/ZuTools';
import { numberSetting, textSetting } from '../settings';
import { ZuConsts } from '../ZuConsts';
import { ZuStorageManager } from '../ZuStorageManager';
import { type AdvTypeName, advTypeOf } from './types';

/**
 * Written by hand: the compiler rejects unknown names here but not a missing one, so a new ad type
 * shows in the panel only once it is added.
 */
const PANEL_ORDER: readonly AdvTypeName[] = ['interstitial', 'banner', 'embedded', 'video', 'url', 'paster'];

const newLine: PanelItem = { type: 'newLine' };
const label = (text: string): PanelItem => ({ type: 'label', text });

/** Seconds, on the clock that nobody can set back. */
export const elapsed = (): number => clock.elapsed() / 1000;
/** Whole milliseconds since then, to be compared with settings. */
const passedSince = (time: number): number => Math.round((elapsed() - time) * 1000);

/**
 * Drops entries whose count is no number, since a text "2" would become "21" when `countSuccess`
 * adds 1.
 */
const counts = (saved: unknown): [type: string, count: number][] =>
  Object.entries(saved ?? {}).filter(([, count]) => typeof count === 'number');

/** How often each type of ad may come: it pauses after the start and after each ad, and has a limit for the day. */
export class AdvLimits {
  /** When each ad type last came, in `elapsed` seconds; so it starts empty with each run of the game. */
  advTypeLastTriggerTimeLog = new Map<string, number>();
  advTypeDailyCountLog = new Map<string, number>();
  advTypeDailyRefreshTime = 0;
  sdkInitTime = 0;

  begin(): void {
    this.loadRecord();
    this.sdkInitTime = elapsed();
  }

  get secondsSinceStart(): number {
    return elapsed() - this.sdkInitTime;
  }

  get #storageKey(): string {
    return ZuTools.format('ZuAdvManager_record_%d', textSetting('s_sdk_statvault_game_id') || '1');
  }

  loadRecord(): void {
    // Both fields are emptied before reading, so a record that can't be parsed leaves no counts
    // from an earlier load.
    this.advTypeDailyCountLog.clear();
    this.advTypeDailyRefreshTime = 0;
    try {
      const saved = JSON.parse(ZuStorageManager.getInstance().getStorage(this.#storageKey) || '{}');
      this.advTypeDailyCountLog = new Map(counts(saved?.advTypeDailyCountLog));
      this.advTypeDailyRefreshTime = Number(saved?.advTypeDailyRefreshTime) || 0;
    } catch (error) {
      console.warn('ZuAdvManager.loadRecord: the record is damaged', error);
    }
    this.tryDailyRefresh();
  }

  saveRecord(): void {
    const { advTypeDailyRefreshTime } = this;
    // A Map would turn into "{}" in JSON, so it becomes a plain object first; `counts` takes that
    // apart again on loading.
    const advTypeDailyCountLog = Object.fromEntries(this.advTypeDailyCountLog);
    const text = JSON.stringify({ advTypeDailyCountLog, advTypeDailyRefreshTime });
    ZuStorageManager.getInstance().setStorage(this.#storageKey, text);
  }

  /**
   * Neither `obstacleTo` nor `countSuccess` calls this, so counts of an earlier day stay in force
   * until it runs.
   */
  tryDailyRefresh(): void {
    const now = ZuTools.time();
    if (ZuTools.isOneDay(this.advTypeDailyRefreshTime, now)) return;
    this.advTypeDailyCountLog.clear();
    this.advTypeDailyRefreshTime = now;
    this.saveRecord();
  }

  countSuccess(type: string): void {
    this.advTypeLastTriggerTimeLog.set(type, elapsed());
    this.advTypeDailyCountLog.set(type, this.#countOf(type) + 1);
    this.saveRecord();
  }

  /** Why no ad of that type may come now; empty when one may. */
  obstacleTo(type: string): string {
    const sinceStart = passedSince(this.sdkInitTime);
    if (sinceStart < numberSetting('i_sdk_adv_all_launch_cd')) return 'in all adv launch cd';
    if (sinceStart < this.getLaunchCdByType(type)) return `in ${type} adv launch cd`;
    const cd = this.getAdvTypeCd(type);
    // A type that has not come yet counts as infinitely long ago and passes. With a pause of 30000
    // and the last ad at 100 s, 130 s is still refused (30000 <= 30000) and 130.001 s is allowed.
    // A pause of 0 switches the check off.
    if (cd > 0 && passedSince(this.advTypeLastTriggerTimeLog.get(type) ?? -Infinity) <= cd)
      return `${ZuConsts.ADV_FAIL_TIP_BUSY} ${ZuConsts.ADV_ERR_CODE_ADV_TYPE_CD}`;
    // With a limit of 3, counts 0 to 2 pass and 3 is refused; 0 means no limit.
    const limit = this.getAdvTypeDailyLimit(type);
    if (limit > 0 && this.#countOf(type) >= limit)
      return `${ZuConsts.ADV_FAIL_TIP_NOAD} ${ZuConsts.ADV_ERR_CODE_ADV_TYPE_DAILY_LIMIT}`;
    return '';
  }

  getLaunchCdByType(type: string): number {
    const known = advTypeOf(type);
    return known ? numberSetting(known.launchCd) : 0;
  }
  /**
   * The type becomes part of the setting's name, as in `i_sdk_adv_type_video_cd`; unknown types
   * give 0, hence no pause.
   */
  getAdvTypeCd(type: string): number {
    return advTypeOf(type) ? numberSetting(`i_sdk_adv_type_${type}_cd`) : 0;
  }
  getAdvTypeDailyLimit(type: string): number {
    return advTypeOf(type) ? numberSetting(`i_sdk_adv_type_${type}_daily_limit`) : 0;
  }

  checkerItems(): PanelItem[] {
    const section = (title: string, line: (type: AdvTypeName) => string[]) => [
      label(title),
      newLine,
      ...PANEL_ORDER.flatMap((type) => [label(ZuTools.format('%s: %s %s', type, ...line(type))), newLine]),
    ];
    return [
      newLine,
      ...section('广告cd限制:', (type) => [this.#cdText(type), this.#lastTimeText(type)]),
      ...section('广告次数限制:', (type) => [this.#limitText(type), this.#countText(type)]),
    ];
  }

  #countOf(type: string): number {
    return this.advTypeDailyCountLog.get(type) ?? 0;
  }

  #cdText(type: string): string {
    const cd = this.getAdvTypeCd(type);
    return cd ? ZuTools.format('CD%d秒', cd / 1000) : '未配置CD';
  }
  #lastTimeText(type: string): string {
    const time = this.advTypeLastTriggerTimeLog.get(type);
    if (time === undefined) return '未触发';
    // The log holds seconds of the elapsed clock, which are no time of day, so the age is taken
    // off the present time: an ad at 40 s, seen at 100 s, gives now minus 60000 ms.
    return ZuTools.formatDate(new Date(clock.now() - passedSince(time)), '触发时间：HH:mm:ss');
  }
  #limitText(type: string): string {
    const limit = this.getAdvTypeDailyLimit(type);
    return limit ? ZuTools.format('日限制%d次', limit) : '未配置次数限制';
  }
  #countText(type: string): string {
    const count = this.#countOf(type);
    return count ? ZuTools.format('今日已触发%d次', count) : '未触发';
  }
}
