import { CPartType } from '#game/Const';
import { Manager } from '#zuframework/manager/Manager';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrRecord } from '../core/mgrRecord';
import type { ById } from '../core/player/record';
import { corePorts } from '../core/ports';
import * as boards from './board/boards';
import * as gifts from './board/gifts';
import * as income from './board/income';
import { MergeTables } from './board/MergeTables';
import * as prices from './board/prices';
import {
  BOARD_TYPES,
  type BoardType,
  GIFT_IDS,
  MAX_CELL_COUNT,
  type MergeRecord,
  type OfflineRewardData,
  readMergeRecord,
  type SettlementInfo,
} from './board/record';

export { type BoardType, GIFT_IDS, type OfflineRewardData, type SettlementInfo };

const RECORD_KEY = 'merge';

/** Five boards, on which two equal items merge into a better one. They bring new clothes and most of the gold. */
export class mgrMerge extends Manager {
  static override place = 34;
  static readonly typeList = BOARD_TYPES;
  static readonly STATICS_PARTY_TYPE_ORDER_ARR: readonly BoardType[] = [
    CPartType.DRESS,
    CPartType.SHOE,
    CPartType.HAIR_DECO,
    CPartType.HAND_DECO,
    CPartType.WING,
  ];
  static readonly PART_TYPE_2_POINT_PARAM1_ID_DICT: Readonly<ById> = {
    [CPartType.DRESS]: 1,
    [CPartType.SHOE]: 2,
    [CPartType.HAIR_DECO]: 3,
    [CPartType.HAND_DECO]: 4,
    [CPartType.WING]: 5,
  };
  static readonly MAX_CELL_COUNT = MAX_CELL_COUNT;
  /** The level of bought items can only be raised while it is at least so much below the board's level. */
  static readonly deltaLevelMax2Buy = 6;
  static readonly settlementInterval = 1;
  /** The gold of an absence that is longer than this is offered in a dialog. */
  static readonly offlineSettlementInterval = 300;
  /** Seconds after which an item shows what it has earned. */
  static readonly tipInterval = 5;

  static record: MergeRecord = readMergeRecord();
  static tables: MergeTables = null!;
  /** The gold of an absence that has yet to be offered. null while a dialog offers it. */
  static offlineRewardData: SettlementInfo | null = null;
  /** The income of each board, until a cell or a bonus changes. */
  static keptOutputs: { factor: number; boards: ById } | null = null;

  static {
    corePorts.income = () => this.__getUnitOutput();
  }

  static override onLoad(): void {
    super.onLoad();
    this.tables = new MergeTables();
    this.loadRecord();
    Timer.callLoop(this.settlementInterval, () => income.settleTick());
  }

  static override loadRecord(): void {
    this.record = readMergeRecord(mgrRecord.getData(RECORD_KEY), Tools.time());
    this.keptOutputs = null;
    this.returnOfflineReward();
    if (!this.record.bFirstBuy) this.#giveFirstItems();
  }

  static override saveRecord(): void {
    mgrRecord.setData(RECORD_KEY, this.record);
  }

  static #giveFirstItems(): void {
    this.record.bFirstBuy = {};
    for (const type of this.typeList) {
      this.record.bFirstBuy[type] = false;
      this.buy(type, 1, true);
      const partId = this.tables.level(type, 1)?.partId;
      // a second one of what she owns from the beginning would be sold
      if (partId && !mgrPlayer.getItemAmount(partId)) mgrPlayer.addItemAmount(partId, 1, '合成');
    }
  }

  static override refreshDailyData(): void {
    this.record.dailyGiftBoughtCountDict = {};
    this.record.dailyMergeItemType2Count = {};
    this.saveRecord();
  }

  static override cutTimes(): void {
    gifts.cutTimes();
  }

  // ---- cells; they are numbered from 1 and hold a level, 0, or one of `GIFT_IDS` ----

  static getLevelByTypeIndex = boards.getLevelByTypeIndex;
  static isSoilUnlock = boards.isSoilUnlock;
  static getEmptyPosArr = boards.getEmptyPosArr;
  static findOneLockedPos = boards.findOneLockedPos;
  static getAllNeedAutoLevelUpIndex = boards.getAllNeedAutoLevelUpIndex;
  static mergeItem = boards.mergeItem;
  static mergesLeft = boards.mergesLeft;
  static swapItem = boards.swapItem;
  static autoLevelUpIndex = boards.autoLevelUpIndex;

  static getRemainEmptySoilCount(type: BoardType): number {
    return this.getEmptyPosArr(type).length;
  }

  // ---- levels ----

  /** The level of the board: the highest that was ever merged on it. */
  static getLevelByType(type: BoardType): number {
    return this.record.maxLevel[type] ?? 0;
  }
  static getMaxLevel(): number {
    return Math.max(...Object.values(this.record.maxLevel));
  }
  static getAllSuitMinLevelType = boards.getAllSuitMinLevelType;
  static getBestType = boards.getBestType;
  static getMergeId = boards.getMergeId;

  /** The level at which merging gives the part; undefined if no board does. */
  static getPartLevel(partId: number | string): number | undefined {
    const type = mgrCfg.get('cosmetic_part_db', partId, 'type');
    return this.tables.partLevel(type, partId);
  }

  // ---- buying ----

  static buy = boards.buy;
  static upgradeBuyLevel = boards.upgradeBuyLevel;
  static unlockSoil = boards.unlockSoil;
  static __getBuyConsumeByTypeLevel = prices.buyConsume;
  static getBuyBuyLevelConsume = prices.buyLevelConsume;
  static getUnlockSoilConsume = prices.unlockSoilConsume;

  /** The level of bought items. */
  static getBuyLevel(type: BoardType): number {
    return this.record.curBuyLevel[type] ?? 1;
  }
  static getBuyCount(type: BoardType, level: number): number {
    return this.record.buyCount[type]?.[level] ?? 0;
  }
  static autoAddBuyCount(type: BoardType, level: number): void {
    this.record.buyCount[type]![level] = this.getBuyCount(type, level) + 1;
    this.saveRecord();
  }

  /** Grows with each purchase. When it is full, crazy time begins. */
  static getMergeTypePower(type: BoardType): number {
    return this.record.type2MergePower[type] ?? 0;
  }
  static addMergeTypePower(type: BoardType, delta = 0): void {
    this.record.type2MergePower[type] = Math.max(0, this.getMergeTypePower(type) + delta);
    this.saveRecord();
  }

  /** Waves of crazy time that are paid for and still to come. */
  static getOwedWaves(type: BoardType): number {
    return this.record.owedWaves[type] ?? 0;
  }
  static setOwedWaves(type: BoardType, waves: number): void {
    this.record.owedWaves[type] = waves;
    this.saveRecord();
  }
  /** Seconds of auto merge that are paid for and still to come. */
  static setOwedAutoMerge(seconds: number): void {
    this.record.owedAutoMerge = seconds;
    this.saveRecord();
  }

  // ---- gifts ----

  static isHaveGift = gifts.isHaveGift;
  static randomGift = gifts.randomGift;
  static generateOneGift = gifts.generateOneGift;
  static openNormalGift = gifts.openNormalGift;
  static openSpecialGift = gifts.openSpecialGift;
  static resetGift = gifts.resetGift;
  static getSpecialGiftPartLevel = gifts.getSpecialGiftPartLevel;
  static getOveredTimeSpecialGift = gifts.getOveredTimeSpecialGift;
  static markGiftBought = gifts.markGiftBought;

  // ---- the number of merges, by the type of the part they gave, or of all types ----

  static getHistoryMergeItemCountByType(cosmeticType?: BoardType): number {
    return boards.countOf(this.record.historyMergeItemType2Count, cosmeticType);
  }
  static getDailyMergeItemCountByType(cosmeticType?: BoardType): number {
    return boards.countOf(this.record.dailyMergeItemType2Count, cosmeticType);
  }

  // ---- income, in gold a second ----

  static __getUnitOutputByTypeLevel = income.unitOutputByTypeLevel;
  static __getUnitOutputByType = income.unitOutputByType;
  static __getUnitOutput = income.unitOutput;
  static __getSettlementInfo = income.settlementInfo;
  static __getSettlementInfoActive = income.settlementInfoActive;
  static trySettlement = income.trySettlement;
  static tryGetOfflineRewardData = income.tryGetOfflineRewardData;
  static markOfflineRewardPaid = income.markOfflineRewardPaid;
  static returnOfflineReward = income.returnOfflineReward;
}
