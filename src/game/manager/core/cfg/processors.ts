import { joinDressTables } from './processDress';
import { joinItemTables } from './processItems';
import { joinQuestTables } from './processQuests';
import { joinStageTables } from './processStages';

/** Joins and derives, once, after all tables are parsed. The order counts: items before boxes, boxes before stages. */
export const processors = (): (() => void)[] => [
  joinItemTables._copyPartToItem,
  joinItemTables._copyBoxToItem,
  joinItemTables._processMergeDb,
  joinStageTables._processAluDb,
  joinDressTables._processSpineDb,
  joinDressTables.loadCosmeticLayout,
  joinStageTables._processTextDb,
  joinStageTables._processTagMapping,
  joinStageTables._processStageDb,
  joinStageTables.validateCfg,
  joinItemTables._processItemBoxDb,
  joinQuestTables._processAchievement,
  joinDressTables._processCollectionRankConfigDb,
  joinQuestTables._processOnlineRewardDb,
  joinQuestTables._processQuestMainLineDb,
  joinQuestTables._processCollectionItemLevelDb,
];
