import { joinDressTables } from './manager/core/cfg/processDress';
import { joinItemTables } from './manager/core/cfg/processItems';
import { joinQuestTables } from './manager/core/cfg/processQuests';
import { joinRuleTables } from './manager/core/cfg/processRules';
import { joinStageTables } from './manager/dress/stage/processStages';

/**
 * The steps that link the tables and derive further columns. They run once, after all tables are parsed, and their order
 * matters: items before boxes, boxes before stages.
 */
export const processors = (): (() => void)[] => [
  joinItemTables._copyPartToItem,
  joinItemTables._copyBoxToItem,
  joinItemTables._processMergeDb,
  joinRuleTables._processAluDb,
  joinDressTables._processSpineDb,
  joinDressTables.loadCosmeticLayout,
  joinRuleTables._processTextDb,
  joinRuleTables._processTagMapping,
  joinStageTables._processStageDb,
  joinStageTables.validateCfg,
  joinItemTables._processItemBoxDb,
  joinQuestTables._processAchievement,
  joinDressTables._processCollectionRankConfigDb,
  joinQuestTables._processOnlineRewardDb,
  joinQuestTables._processQuestMainLineDb,
  joinQuestTables._processCollectionItemLevelDb,
];
