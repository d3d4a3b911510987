import { mgrConcert } from './game/manager/activity/mgrConcert';
import { mgrJigsaw } from './game/manager/activity/mgrJigsaw';
import { mgrAd } from './game/manager/ad/mgrAd';
import { mgrAdNative } from './game/manager/ad/mgrAdNative';
import { mgrBannerInt } from './game/manager/ad/mgrBannerInt';
import { mgrNativeAdSdk } from './game/manager/ad/mgrNativeAdSdk';
import { mgrVideoRecorder } from './game/manager/ad/mgrVideoRecorder';
import { mgrOfflineCollection } from './game/manager/contest/mgrOfflineCollection';
import { mgrOfflinePvp } from './game/manager/contest/mgrOfflinePvp';
import { processors } from './game/manager/core/cfg/processors';
import { mgrAlu } from './game/manager/core/mgrAlu';
import { mgrCfg } from './game/manager/core/mgrCfg';
import { mgrChannel } from './game/manager/core/mgrChannel';
import { mgrCop } from './game/manager/core/mgrCop';
import { mgrDay } from './game/manager/core/mgrDay';
import { mgrDirector } from './game/manager/core/mgrDirector';
import { mgrEffect } from './game/manager/core/mgrEffect';
import { mgrGuide } from './game/manager/core/mgrGuide';
import { mgrNative } from './game/manager/core/mgrNative';
import { mgrNetwork } from './game/manager/core/mgrNetwork';
import { mgrPlayer } from './game/manager/core/mgrPlayer';
import { mgrPool } from './game/manager/core/mgrPool';
import { mgrRecord } from './game/manager/core/mgrRecord';
import { mgrRecordTex } from './game/manager/core/mgrRecordTex';
import { mgrSdk } from './game/manager/core/mgrSdk';
import { mgrSound } from './game/manager/core/mgrSound';
import { mgrStatics } from './game/manager/core/mgrStatics';
import { mgrTimer } from './game/manager/core/mgrTimer';
import { mgrTip } from './game/manager/core/mgrTip';
import { mgrWordFilter } from './game/manager/core/mgrWordFilter';
import { mgrDebug } from './game/manager/dev/mgrDebug';
import { mgrCosmetic } from './game/manager/dress/mgrCosmetic';
import { mgrPlot } from './game/manager/dress/mgrPlot';
import { mgrStage } from './game/manager/dress/mgrStage';
import { mgrSubjectDress } from './game/manager/dress/mgrSubjectDress';
import { mgrPkMirror } from './game/manager/duel/mgrPkMirror';
import { mgrAlertRouter } from './game/manager/main/mgrAlertRouter';
import { mgrInnerCdk } from './game/manager/main/mgrInnerCdk';
import { mgrBuff } from './game/manager/merge/mgrBuff';
import { mgrCollection } from './game/manager/merge/mgrCollection';
import { mgrMerge } from './game/manager/merge/mgrMerge';
import { mgrAchievement } from './game/manager/quest/mgrAchievement';
import { mgrCardLottery } from './game/manager/quest/mgrCardLottery';
import { mgrDailyQuest } from './game/manager/quest/mgrDailyQuest';
import { mgrLotteryQuest } from './game/manager/quest/mgrLotteryQuest';
import { mgrMainQuestTask } from './game/manager/quest/mgrMainQuestTask';
import { mgrOnline } from './game/manager/quest/mgrOnline';
import { mgrOpNcov } from './game/manager/quest/mgrOpNcov';
import { mgrSign } from './game/manager/quest/mgrSign';
import { mgrCountBuy } from './game/manager/shop/mgrCountBuy';
import { mgrShop } from './game/manager/shop/mgrShop';
import { mgrOfflineSGGame } from './game/manager/smallgame/mgrOfflineSGGame';
import { mgrSGameBox } from './game/manager/smallgame/mgrSGameBox';
import { mgrSGameGourd } from './game/manager/smallgame/mgrSGameGourd';
import { mgrSGameStore } from './game/manager/smallgame/mgrSGameStore';
import { mgrSmallGameTask } from './game/manager/smallgame/mgrSmallGameTask';
import { fillPorts } from './game/ports';
import { registerClasses } from './game/registerClasses';
import './zuframework';
import type { Manager } from './zuframework/manager/Manager';

/** The start-up list. Managers load in this order, too: the tables first, the record before whoever reads it. */
const MANAGERS: (typeof Manager)[] = [
  mgrCfg,
  mgrWordFilter,
  mgrCop,
  mgrAlu,
  mgrPool,
  mgrRecord,
  mgrRecordTex,
  mgrNative,
  mgrGuide,
  mgrPlayer,
  mgrSubjectDress,
  mgrSign,
  mgrDirector,
  mgrNetwork,
  mgrTip,
  mgrStage,
  mgrShop,
  mgrSound,
  mgrSdk,
  mgrAd,
  mgrEffect,
  mgrOfflinePvp,
  mgrPkMirror,
  mgrCosmetic,
  mgrNativeAdSdk,
  mgrAdNative,
  mgrOnline,
  mgrCountBuy,
  mgrStatics,
  mgrOfflineCollection,
  mgrTimer,
  mgrChannel,
  mgrBuff,
  mgrMerge,
  mgrOpNcov,
  mgrBannerInt,
  mgrVideoRecorder,
  mgrSGameGourd,
  mgrSGameStore,
  mgrSGameBox,
  mgrOfflineSGGame,
  mgrCollection,
  mgrAchievement,
  mgrDailyQuest,
  mgrCardLottery,
  mgrLotteryQuest,
  mgrInnerCdk,
  mgrConcert,
  mgrAlertRouter,
  mgrPlot,
  mgrMainQuestTask,
  mgrJigsaw,
  mgrSmallGameTask,
  mgrDebug,
  // when all have loaded
  mgrDay,
];

/** Runs once, before there is a scene. */
export const init = (): void => {
  fillPorts();
  mgrCfg.processors = processors();
  registerClasses();
  for (const manager of MANAGERS) manager.init();
};
