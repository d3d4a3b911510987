import { Const } from '#game/Const';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrSdk } from '../core/mgrSdk';
import { mgrStatics } from '../core/mgrStatics';
import { mgrCollection } from '../merge/mgrCollection';
import { mgrMainQuestTask } from '../quest/mgrMainQuestTask';
import type { gameIdEnum } from './gameIdEnum';
import { mgrSGameStore } from './mgrSGameStore';
import type { BuildingTraits, SmallGameBuilding } from './SmallGameBuilding';

export interface SmallGameReward {
  itemId: number;
  amount: number;
}

/** The result of a game, for the result screen. */
export interface SmallGameStageResult {
  gameId: gameIdEnum;
  bSuccess: boolean;
  /** Granted already. */
  rewards: SmallGameReward[];
  /** What the treasure monster drops with each hit, and how many hits it takes. Granted already, too. */
  monRewardItemId: number | null;
  monRewardItemAmount: number | null;
  monHits: number;
  stageId: number;
}

/** `stageRewardGoldMultiple`: the gold of a win, in seconds of the building's income. */
type StageRow = Row<BuildingTraits['stageTable']>;

const COUNTER_REASON = '任务物品';
const MONSTER_HITS = [8, 13] as const;

/** The first item that comes out of the box, if any does. */
const drawOne = (boxId: number): SmallGameReward | null => {
  const drawn = mgrPlayer.openItemBox(boxId)[0];
  if (!drawn?.[1]) return null;
  const [itemId, amount] = mgrCollection.giveWay(drawn);
  return { itemId, amount };
};

const drawMonster = ({
  stageRewardBoxId,
  stageRewardBoxRatioCopKeyName,
}: StageRow): SmallGameReward | null => {
  if (!stageRewardBoxId || !stageRewardBoxRatioCopKeyName) return null;
  const chance = mgrSdk.getCopNumberValueByKey(stageRewardBoxRatioCopKeyName);
  const held = Tools.random(100) <= chance ? drawOne(stageRewardBoxId) : null;
  // amounts of gold are given as seconds of income
  if (held?.itemId === Const.ITEM_ID_GOLD)
    held.amount = Math.floor(mgrPlayer.getBascRewardGold() * held.amount);
  return held;
};

/** Ends a game: counts it and grants its rewards. */
export const settle = (
  building: typeof SmallGameBuilding,
  stageId: number,
  bSuccess: boolean,
): SmallGameStageResult => {
  const { gameId, stageTable, expItemId, playedItemId, wonItemId } = building.traits;
  mgrPlayer.addItemAmount(playedItemId, 1, COUNTER_REASON);
  mgrMainQuestTask.addSmallGameMainEndCount();
  const stage = mgrCfg.get(stageTable, stageId);
  mgrStatics.statisOnStageEnd(stage.stageTimeReportEventId, bSuccess, '结束小游戏');
  const { stageRewardExp: exp, stageRewardGoldMultiple: seconds } = stage;
  const gold = seconds * building.getSecondOutputCount();
  const rewards: SmallGameReward[] = [
    { itemId: Const.ITEM_ID_GOLD, amount: Math.floor(bSuccess ? gold : gold / 2) },
  ];
  // at the highest level experience leads nowhere
  if (building.getNextLvTempalte())
    rewards.unshift({ itemId: expItemId, amount: bSuccess ? exp : Math.ceil(exp / 2) });
  let monster: SmallGameReward | null = null;
  const monHits = Tools.random(...MONSTER_HITS);
  if (bSuccess) {
    mgrPlayer.addItemAmount(wonItemId, 1, COUNTER_REASON);
    mgrSGameStore.addSuccessCount(1);
    const find = drawOne(stage.stageCollectionItemBoxId);
    if (find) rewards.push(find);
    monster = drawMonster(stage);
    if (monster) mgrPlayer.addItemAmount(monster.itemId, monster.amount * monHits, '');
  }
  for (const { itemId, amount } of rewards)
    if (itemId !== stage.stageRewardBoxId) mgrPlayer.addItemAmount(itemId, amount, '');
  return {
    gameId,
    bSuccess,
    rewards,
    monRewardItemId: monster?.itemId ?? null,
    monRewardItemAmount: monster?.amount ?? null,
    monHits,
    stageId,
  };
};
