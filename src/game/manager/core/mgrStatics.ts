import type { AdEventId } from '#content';
import { onReset } from '#engine/boot/reset';
import { Const } from '#game/Const';
import { Manager } from '#zuframework/manager/Manager';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg } from './mgrCfg';
import { mgrSdk } from './mgrSdk';

type Id = string | number;
/** The kind of the event, then its values. */
type StatisPostData = [kind: string, ...values: Id[]];

const EVENT_SPENT = 47024;
const UNKNOWN_REASON = '未知原因';

const range = (from: number, to: number): number[] =>
  Array.from({ length: to - from + 1 }, (_, i) => from + i);

/**
 * Parts of the game whose playing time is reported as if they were levels: level id, reason at the start, reason at the
 * end. The key is the flag that is set while the player is there.
 */
const SYSTEMS = {
  bStatisingSuitDressCategorySysTime: ['109008', '进入图鉴系统', '进入图鉴系统'],
  bStatisingSmallGameSysTime: ['109005', '进入影城系统', '退出影城系统'],
  bStatisingPkMirrorSysTime: ['109010', '进入影城系统', '退出影城系统'],
  bStatisPvpSysTime: ['109011', '进入直播系统', '退出直播系统'],
  bStatisJigsawTime: ['109012', '进入拼图系统', '退出拼图系统'],
  bStatisHallowmasTime: ['109013', '进入打地鼠系统', '退出打地鼠系统'],
} as const;
type SystemFlag = keyof typeof SYSTEMS;

/** Reports to the statistics what the player does. */
export class mgrStatics extends Manager {
  static override place = 29;
  /** Event: she enters a part of the game. The value says which one. */
  static readonly ENTERED = 47022;
  /** Event: she shares the game. The value says from where. */
  static readonly SHARED = 47014;

  /** When an event was last reported or marked, in seconds. */
  static staticsPoint2TimeDict = new Map<string, number>();

  static bStatisingSuitDressCategorySysTime = false;
  static bStatisingSmallGameSysTime = false;
  static bStatisingPkMirrorSysTime = false;
  static bStatisPvpSysTime = false;
  static bStatisJigsawTime = false;
  static bStatisHallowmasTime = false;

  /** Items that come and go without a report. */
  static readonly DISABLE_STATICS_ITEM_ITEM_ID_DICT: ReadonlySet<string> = new Set(
    [14, 15, 16, ...range(31, 40), 902, 903, 904, ...range(911, 920), 922, 923, 924].map(String),
  );
  /** Reasons to spend that are reported, with their codes. */
  static readonly COST_ITEM_STATICS_REASON_2_PARAM1_DICT: ReadonlyMap<string, number> = new Map([
    ['合成购买部件', 1],
    ['合成提升等级', 2],
    ['合成解锁格子', 3],
    ['商城部件购买', 4],
    ['商城货币购买', 5],
    ['小游戏—糖葫芦升级', 6],
    ['小游戏—跑酷升级', 7],
    ['周赛送礼', 8],
    ['周赛宣言', 9],
    ['解锁参赛格子', 10],
  ]);
  /** The same for what the player gets: none so far. */
  static readonly GOT_ITEM_STATICS_REASON_2_PARAM1_DICT: ReadonlyMap<string, number> = new Map();

  static sendStatisData(data: StatisPostData): void {
    if (mgrSdk.getCopNumberValueByKey('b_open_statics') === 1) mgrSdk.postStatvault(data);
  }

  static setEventIdBeginTime(eventId: Id): void {
    this.staticsPoint2TimeDict.set(String(eventId ?? 0), Tools.time());
  }

  /** Whole seconds, rounded up; 0 for an event that never was. */
  static getTargetEventIdLastTime(eventId: Id): number {
    const last = this.staticsPoint2TimeDict.get(String(eventId ?? 0)) ?? 0;
    return last > 0 ? Math.max(0, Math.ceil(Tools.time() - last)) : 0;
  }

  /** Without values the event carries a single 0. */
  static statisCommonEvent(eventId: Id, values?: readonly unknown[] | number | null): void {
    if (!eventId) return;
    const given = Array.isArray(values) ? values : [values];
    this.setEventIdBeginTime(eventId);
    this.sendStatisData(['commonEvent', String(eventId), ...given.map((value) => String(value || 0))]);
  }

  static statisOnStageStart(levelId: Id, reason = UNKNOWN_REASON): void {
    this.sendStatisData(['levelStart', String(levelId), reason]);
  }
  static statisOnStageEnd(levelId: Id, bWin: boolean, reason = UNKNOWN_REASON): void {
    const unused = ['0', '0', '0', '0', '0', '0'];
    this.sendStatisData(['levelComplete', String(levelId), bWin ? '1' : '0', reason, ...unused]);
  }

  static statisOnAddItemAmount(itemId: Id, delta: number, reason: string): void {
    if (!mgrSdk.getCopNumberValueByKey('b_open_statics_item') || !delta || !itemId) return;
    const id = String(itemId);
    if (this.DISABLE_STATICS_ITEM_ITEM_ID_DICT.has(id)) return;
    const bGot = delta > 0;
    const code = (
      bGot ? this.GOT_ITEM_STATICS_REASON_2_PARAM1_DICT : this.COST_ITEM_STATICS_REASON_2_PARAM1_DICT
    ).get(reason);
    if (code === undefined) return;
    const amount = Math.abs(delta);
    const bGold = id === String(Const.ITEM_ID_GOLD);
    if (!bGot) {
      const bRmb = id === String(Const.ITEM_ID_RMB);
      this.statisCommonEvent(EVENT_SPENT, [bRmb ? amount : 0, bGold ? amount : 0, code]);
    }
    // gold changes so often that it has a switch of its own
    if (bGold && Number(mgrSdk.getCopByKey('b_open_statics_gold')) !== 1) return;
    this.sendStatisData(['coinChange', id, bGot ? '1' : '0', String(amount), code]);
  }

  static statisOnItemBought(shopId: Id, amount: number, reason?: string): void {
    this.sendStatisData(['itemBuy', String(shopId), String(Math.abs(amount)), reason || '0']);
  }
  static statisOnBuyAction(reason: string, goodsName: string, result: Id): void {
    this.sendStatisData(['buyAction', reason || '0', goodsName, String(result)]);
  }
  static statisVideoPointEvent(adEventId: AdEventId, status: Id): void {
    const adTag = mgrCfg.get('ad_event_db', adEventId)?.adTag || 0;
    this.sendStatisData(['videoPointEvent', String(adTag), String(status)]);
  }

  static tryStartStatisSuitDressCategorySysTime(): void {
    this.#startSystem('bStatisingSuitDressCategorySysTime');
  }
  static tryEndStatisSuitDressCategorySysTime(): void {
    this.#endSystem('bStatisingSuitDressCategorySysTime');
  }
  static tryStartStatisSmallGameSysTime(): void {
    this.#startSystem('bStatisingSmallGameSysTime');
  }
  static tryEndStatisSmallGameSysTime(): void {
    this.#endSystem('bStatisingSmallGameSysTime');
  }
  static tryStartStatisPkMirrorSysTime(): void {
    this.#startSystem('bStatisingPkMirrorSysTime');
  }
  static tryEndStatisPkMirrorSysTime(): void {
    this.#endSystem('bStatisingPkMirrorSysTime');
  }
  static tryStartStatisPvpSysTime(): void {
    this.#startSystem('bStatisPvpSysTime');
  }
  static tryEndStatisPvpSysTime(): void {
    this.#endSystem('bStatisPvpSysTime');
  }
  static tryStartStatisJigsawSysTime(): void {
    this.#startSystem('bStatisJigsawTime');
  }
  static tryEndStatisJigsawTime(): void {
    this.#endSystem('bStatisJigsawTime');
  }
  static tryStartStatisHallowmasSysTime(): void {
    this.#startSystem('bStatisHallowmasTime');
  }
  static tryEndStatisHallowmasSysTime(): void {
    this.#endSystem('bStatisHallowmasTime');
  }

  static #startSystem(flag: SystemFlag): void {
    if (this[flag]) return;
    this[flag] = true;
    const [levelId, reason] = SYSTEMS[flag];
    this.statisOnStageStart(levelId, reason);
  }
  static #endSystem(flag: SystemFlag): void {
    if (!this[flag]) return;
    this[flag] = false;
    const [levelId, , reason] = SYSTEMS[flag];
    this.statisOnStageEnd(levelId, true, reason);
  }
}

// not in `onLoad`: the loading screen marks its time before that
onReset(() => {
  mgrStatics.staticsPoint2TimeDict.clear();
  for (const flag of Object.keys(SYSTEMS) as SystemFlag[]) mgrStatics[flag] = false;
});
