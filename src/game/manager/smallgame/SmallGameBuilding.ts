import { Const } from '#game/Const';
import { withRecord } from '#zuframework/manager/withRecord';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrStatics } from '../core/mgrStatics';
import { CollectionScriptAddSGGameCapacity } from '../merge/CollectionScriptAddSGGameCapacity';
import { CollectionScriptAddSGGameSecondOutput } from '../merge/CollectionScriptAddSGGameSecondOutput';
import { mgrShop } from '../shop/mgrShop';
import type { gameIdEnum } from './gameIdEnum';
import { houses } from './houses';
import { mgrSGameStore } from './mgrSGameStore';
import { type SmallGameStageResult, settle } from './settle';

declare global {
  interface Messages {
    MSG_GOURD_LEVEL_CHANGED: void;
    MSG_BOX_LEVEL_CHANGED: void;
  }
}

/** What is different from building to building. */
export interface BuildingTraits {
  gameId: gameIdEnum;
  levelTable: 'game_gourd_level_db' | 'game_box_level_db';
  stageTable: 'game_gourd_stage_db' | 'game_box_stage_db';
  holderTable: 'game_gourd_suit_holder_unlock_db' | 'game_box_suit_holder_unlock_db';
  expItemId: number;
  ticketItemId: number;
  playedItemId: number;
  wonItemId: number;
  upgradeReason: string;
  levelMessage: 'MSG_GOURD_LEVEL_CHANGED' | 'MSG_BOX_LEVEL_CHANGED';
}

/** `exp`: the total experience needed for the level. `basicProfit`: gold per second. */
type LevelRow = Row<BuildingTraits['levelTable']>;

const BONUS_UNIT = 10000;

/** The row of the building's level, or of a level above or below. */
const levelRow = ({ level, traits }: typeof SmallGameBuilding, offset: number): LevelRow | undefined =>
  mgrCfg.get(traits.levelTable, (level || 1) + offset) ?? undefined;

/** A building in the town. It earns gold, even while the game is closed, and pays for each small game played in it. */
export class SmallGameBuilding extends withRecord('', {
  level: 1,
  dressedSuitIdDict: {},
  /** In seconds. */
  lastReceiveRewardTime: 0,
}) {
  static traits: BuildingTraits;

  static levelTemplateArr: LevelRow[] = [];

  static override init(): void {
    super.init();
    houses.set(this.traits.gameId, this);
  }

  static override loadRecord(): void {
    super.loadRecord();
    this.initLvTempalteArr();
    if (this.lastReceiveRewardTime) return;
    // saved at once, or a store that was never emptied would begin at 0 with each start
    this.lastReceiveRewardTime = Tools.time();
    this.saveRecord();
  }

  static override cutTimes(): void {
    this.lastReceiveRewardTime = Tools.cutTime(this.lastReceiveRewardTime);
    this.saveRecord();
  }

  static tryRefreshDailyData(): void {}
  static getBadgeCout(): void {}

  // ---- games ----

  /** A random stage of the building's level. */
  static getStageId(): number {
    const ids = this.getCurrLvTempalte()?.stageIdArr;
    return ids?.length ? Tools.randomGotOneArrayData(ids)! : 1;
  }
  /** Ends a game and grants its rewards. */
  static finishStage(stageId: number, bSuccess: boolean): SmallGameStageResult {
    return settle(this, stageId, bSuccess);
  }
  static getCanPlayCount(): number {
    return mgrPlayer.getItemAmount(this.traits.ticketItemId);
  }

  // ---- level ----

  static initLvTempalteArr(): void {
    this.levelTemplateArr = Tools.sortArrayByField(
      Object.values(mgrCfg.getDb(this.traits.levelTable) ?? {}),
      'id',
    );
  }
  static getCurrLv(): number {
    return this.level;
  }
  static getCurrLvTempalte(): LevelRow | undefined {
    return levelRow(this, 0);
  }
  static getNextLvTempalte(): LevelRow | undefined {
    return levelRow(this, 1);
  }
  static getPreLvTempalte(): LevelRow | undefined {
    return levelRow(this, -1);
  }

  /** The player's experience, and what this level, the next and the previous one need; 0 if there is no such level. */
  static getExp(): [own: number, current: number, next: number, previous: number] {
    return [
      mgrPlayer.getItemAmount(this.traits.expItemId),
      this.getCurrLvTempalte()?.exp ?? 0,
      this.getNextLvTempalte()?.exp ?? 0,
      this.getPreLvTempalte()?.exp ?? 0,
    ];
  }
  static getExpArrivedLv(): number {
    const [own] = this.getExp();
    return this.levelTemplateArr.findLast(({ exp }) => own >= exp)?.id ?? 1;
  }

  static canUpgrade(): { bCan: boolean; tipStr: string | null } {
    const next = this.getNextLvTempalte();
    const refuse = (tipStr: string) => ({ bCan: false, tipStr });
    if (!next) return refuse('已经是最高级了');
    if (this.getExp()[0] < next.exp) return refuse('经验值不足');
    const { upgradeCostItemId, upgradeCostItemAmount } = this.getCurrLvTempalte()!;
    if (mgrPlayer.getItemAmount(upgradeCostItemId) < upgradeCostItemAmount) return refuse('升级消耗不足');
    return { bCan: true, tipStr: null };
  }

  /** Returns false if the player can't pay, undefined if the building can't be upgraded. */
  static upgrade(bFree = false): boolean | undefined {
    if (!this.canUpgrade().bCan) return undefined;
    const { upgradeCostItemId, upgradeCostItemAmount, staticsLevelPointId } = this.getCurrLvTempalte()!;
    const cost = [upgradeCostItemId, upgradeCostItemAmount] as const;
    if (!bFree && !mgrShop.tryCostByItems([cost], this.traits.upgradeReason)) return false;
    this.level++;
    if (staticsLevelPointId) mgrStatics.statisCommonEvent(staticsLevelPointId, [this.level]);
    this.saveRecord();
    this.sendMsg(this.traits.levelMessage);
    return true;
  }

  // ---- gold ----

  static getCapacity(): number {
    return new CollectionScriptAddSGGameCapacity().calculate(this.getCurrLvTempalte()?.basicCapacity || 1);
  }
  static getSecondOutputCount(): number {
    const suits = mgrSGameStore.getSuitAddditionByGameId(this.traits.gameId) / BONUS_UNIT;
    const collection = new CollectionScriptAddSGGameSecondOutput().getRatio();
    return (this.getCurrLvTempalte()?.basicProfit ?? 0) * (1 + suits + collection);
  }
  /** The gold in the store, at the present income for the whole time since it was emptied. */
  static getOutputCount(): number {
    if (!this.lastReceiveRewardTime) return 0;
    const earned = (Tools.time() - this.lastReceiveRewardTime) * this.getSecondOutputCount();
    // the capacity may be a fraction, too
    return Math.floor(Tools.clampf(earned, 0, this.getCapacity()));
  }
  static receiveOutputCount(): number {
    const amount = this.getOutputCount();
    if (amount > 0) mgrPlayer.addItemAmount(Const.ITEM_ID_GOLD, amount, '');
    this.lastReceiveRewardTime = Tools.time();
    this.saveRecord();
    return amount;
  }
  /** How full the store is, 0 to 1. */
  static getOutputProgress(): number {
    return Tools.clampf(this.getOutputCount() / this.getCapacity(), 0, 1);
  }

  // ---- places for suits ----

  static getUnlockSuitHolderBuildingLv(holder: number): number {
    return mgrCfg.get(this.traits.holderTable, 1, `unlockBuildingLvHolder${holder as 1 | 2 | 3}`) ?? 0;
  }
  static isUnlockSuitHolder(holder: number): boolean {
    return this.level >= this.getUnlockSuitHolderBuildingLv(holder);
  }
}
