/*
 * Runs through everything in the game that changes the save, one row of DEEDS at a time, and
 * checks after each that the held records changed and that nothing is left unsaved. All rows work
 * on one running game and build on each other: some give what later ones use up. At the end it
 * looks for records that no row touched, and sends every manager through a change of day. held
 * gives the records as they are now, and the function from watchSave names what is not yet saved.
 */
import { expect, test } from 'vitest';
import { Const, CPartType, QuestState } from '#game/Const';
import { mgrConcert } from '#game/manager/activity/mgrConcert';
import { mgrJigsaw } from '#game/manager/activity/mgrJigsaw';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrOfflineCollection } from '#game/manager/contest/mgrOfflineCollection';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { awaitAnswer } from '#game/manager/core/sdk/answers';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { mgrPlot } from '#game/manager/dress/mgrPlot';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { mgrSubjectDress } from '#game/manager/dress/mgrSubjectDress';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { mgrAlertRouter } from '#game/manager/main/mgrAlertRouter';
import { mgrInnerCdk } from '#game/manager/main/mgrInnerCdk';
import { mgrBuff } from '#game/manager/merge/mgrBuff';
import { mgrCollection } from '#game/manager/merge/mgrCollection';
import { GIFT_IDS, mgrMerge } from '#game/manager/merge/mgrMerge';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { mgrCardLottery } from '#game/manager/quest/mgrCardLottery';
import { mgrDailyQuest } from '#game/manager/quest/mgrDailyQuest';
import { mgrLotteryQuest } from '#game/manager/quest/mgrLotteryQuest';
import { mgrMainQuestTask } from '#game/manager/quest/mgrMainQuestTask';
import { mgrOnline } from '#game/manager/quest/mgrOnline';
import { mgrOpNcov } from '#game/manager/quest/mgrOpNcov';
import { mgrSign } from '#game/manager/quest/mgrSign';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { gameIdEnum } from '#game/manager/smallgame/gameIdEnum';
import { mgrOfflineSGGame } from '#game/manager/smallgame/mgrOfflineSGGame';
import { mgrSGameBox } from '#game/manager/smallgame/mgrSGameBox';
import { mgrSGameGourd } from '#game/manager/smallgame/mgrSGameGourd';
import { mgrSGameStore } from '#game/manager/smallgame/mgrSGameStore';
import { Manager } from '#zuframework/manager/Manager';
import { startGame, travel } from './harness/game';
import { held, watchSave } from './harness/saved';

/**
 * One day in milliseconds, 86,400,000.
 */
const DAY = 24 * 3600 * 1000;
const { DRESS } = CPartType;
/**
 * The item that beginGame is given for a game of the town.
 */
const TICKET = Const.ITEM_ID_SGAME_BOX_PLAY_COUNT;
/**
 * The test hands her a million of this item beforehand, for the row that upgrades it.
 */
const CLOVER = 501;
/**
 * Used by three rows: one puts the suit to keeping shop, the next gives her its parts, and the
 * last asks for the present that goes with it.
 */
const SUIT = 1001;

/**
 * Empty when the module loads; the test fills it before the first row runs. The rows share this
 * one object and are functions, so they see it filled.
 */
const outfit = new sAvatar();
/**
 * Looked up at each call, because the list of rivals can be read only in a game that has started.
 * It takes the last one and needs the list not to be empty.
 */
const rival = () => mgrOfflinePvp.getPvpDatas().at(-1)!.uid;

/** On the board of dresses. */
const cellsOf = (state: number): [number, number] =>
  Object.entries(mgrMerge.record.states[DRESS]!).flatMap(([cell, each]) =>
    each === state ? Number(cell) : [],
  ) as [number, number];

/** Done in this order, on one day. Whoever saves something new adds a row. */
const DEEDS: Record<string, () => unknown> = {
  'her name': () => mgrPlayer.setName('小汐'),
  'the id of her device': () => mgrPlayer._setDeviceCode('device-7'),
  'her face': () => mgrPlayer.setHeadIconIndex(3),
  'something lent': () => mgrPlayer.setLimitOwnItem(12016, 4e9),
  'something given back': () => mgrPlayer.removeLimitOwnItem(12016),
  'a share without an answer': () => awaitAnswer('shareResult'),
  'a good of the day': () => mgrPlayer.markDailyBoughtShop(801),
  'a hunt for pumpkins': () => mgrPlayer.markJoinHallowmasGames(),
  'one more hunt': () => mgrPlayer.addJoinHallowmasGames(),
  // Stands before the rows that buy and upgrade, on the board and elsewhere, so that she is rich
  // by then.
  gold: () => mgrPlayer.addItemAmount(Const.ITEM_ID_GOLD, 1e9),
  diamonds: () => mgrPlayer.addItemAmount(Const.ITEM_ID_RMB, 1e6),
  'loud music': () => mgrSound.setMusicVomue(0.3),
  'loud effects': () => mgrSound.setEffectVolume(0.3),
  'a lesson': () => mgrGuide.trySetGuideComplete(3, 99),
  'all first lessons': () => mgrGuide.onMsgMainGuideFinished(),
  'an outfit': () => mgrCosmetic.saveLastAvatar(outfit),
  'an outfit of the album': () => mgrSubjectDress.addDressAvatar(1, outfit),
  'one taken from the album': () => mgrSubjectDress.deleteRecordByAvatarStr(outfit.serializeToText()),
  'a story': () => mgrPlot.setCurrentPlotId(2),
  'a stage': () => mgrStage.finishStage(1, 9999),
  'her place on the map': () => mgrStage.setStandStageId(2),
  'a song': () => mgrConcert.finish([1, 1, 2, 2, 3]),
  'a song unlocked': () => mgrConcert.setUnlockSongIds(4),
  'music of her own': () => mgrConcert.setBgSoundId(2014),
  'a draw that is owed': () => mgrConcert.addOwedDraws(1),
  'a jigsaw': () => mgrJigsaw.addRemaintCount(-1),
  'a video that is owed': () => mgrAd.oweVideo('video_double_sign'),
  'a video': () => mgrAd.markFinished('video_double_sign'),
  'a like': () => mgrOfflinePvp.like(rival()),
  'a gift': () => mgrOfflinePvp.addGiftNum(rival()),
  'a live room': () => mgrOfflinePvp.unlockBox(3),
  'a show': () => mgrOfflinePvp.startBoxShow(1, outfit, '清新'),
  'another outfit in a show': () => mgrOfflinePvp.setAvatarPartByIndex(2, outfit),
  'an outfit for duels': () => mgrPkMirror.saveLastAvatar(outfit),
  'the first duel': () => mgrPkMirror.markJoined(),
  'a duel of the season': () => mgrPkMirror.addDailyAdmissionAmount(false),
  'a dress from the board': () => mgrMerge.buy(DRESS, 1),
  'one for a video': () => mgrMerge.buy(DRESS, 1, true),
  'a merge': () => mgrMerge.mergeItem(DRESS, ...cellsOf(1)),
  'two that change places': () => mgrMerge.swapItem(DRESS, cellsOf(2)[0], 9),
  'a higher level to buy': () => mgrMerge.upgradeBuyLevel(DRESS, true),
  'two more dresses': () => [mgrMerge.buy(DRESS, 1, true), mgrMerge.buy(DRESS, 1, true)],
  'one that rises with it': () => mgrMerge.autoLevelUpIndex(DRESS, cellsOf(1)[0]),
  'a cell': () => mgrMerge.unlockSoil(DRESS, 13, true),
  'a present on the board': () => mgrMerge.generateOneGift(DRESS, GIFT_IDS.special),
  'what was in it': () => mgrMerge.openSpecialGift(DRESS, cellsOf(GIFT_IDS.special)[0]),
  'another present': () => mgrMerge.generateOneGift(DRESS, GIFT_IDS.normal),
  'one that nobody wanted': () => mgrMerge.resetGift(DRESS, cellsOf(GIFT_IDS.normal)[0]),
  'a present that was taken': () => mgrMerge.markGiftBought(GIFT_IDS.special),
  'more gold for a time': () => mgrBuff.onMsgActiveBuff({ buffId: 1, active: true }),
  'power for crazy time': () => mgrMerge.addMergeTypePower(DRESS, 1),
  'waves that are owed': () => mgrMerge.setOwedWaves(DRESS, 3),
  'a lucky thing': () => mgrCollection.upgrade(CLOVER, true),
  'a card': () => mgrCardLottery.receiveNormalReward([]),
  'activity points': () => mgrLotteryQuest.setActivityNum(5),
  'a visit to the live rooms': () => mgrMainQuestTask.addPvpListEndCount(),
  'a visit to the town': () => mgrMainQuestTask.addSmallGameMainEndCount(),
  'a visit to the concert': () => mgrMainQuestTask.addConcertPosterEndCount(),
  'the next task': () => mgrMainQuestTask.addQuestId(),
  'a sign': () => mgrSign.sign(1),
  'an hour online': () => mgrOnline.sign(1),
  'a mask': () => mgrOpNcov.tryReceive(),
  'a code': () => mgrInnerCdk.receiveInnerCdk('你好小汐'),
  'new clothes in the mall': () => mgrShop.tryGenMallParts(true),
  'her place among the collectors': () => mgrOfflineCollection.updatePlayerCollection(),
  'her place in the town': () => mgrOfflineSGGame.updatePlayerSGGame(),
  'a pop-up': () => {
    // The reward for her absence is put in place first, as the alert that is tried next is meant
    // to have something to show.
    mgrMerge.offlineRewardData = { total: 500, time: 600 };
    mgrAlertRouter.tryAlertView(1);
  },
  'a shortcut': () => mgrChannel.onMsgSdkInstallShortCutResult({ code: 1, msg: '' }),
  'the other house': () => mgrSGameGourd.upgrade(true),
  'a house of the town': () => mgrSGameBox.upgrade(true),
  'its gold': () => [travel.ahead(600), mgrSGameBox.receiveOutputCount()],
  'a suit that keeps shop': () => mgrSGameStore.addDressedSuitId(gameIdEnum.box, 1, SUIT),
  'the parts of a suit': () => {
    // Gives one of each part that the suit lists, so that the suit is complete when the next row
    // asks for its present.
    for (const id of mgrCfg.get('suit_db', SUIT, 'displayIds')) mgrPlayer.addItemAmount(id, 1);
  },
  'its present': () => mgrPlayer.tryRewardSuit(SUIT),
  'a game of the town': () => mgrSGameStore.beginGame(TICKET),
  'its end': () => mgrSGameStore.endGame(),
  'a win': () => mgrSGameStore.addSuccessCount(1),
  'a new count of wins': () => mgrSGameStore.resetSuccessCount(),
  'a task': () => {
    // Whichever task comes first will do, but there must be one at this point; the rows that clean
    // the tasks come later for that reason.
    const [task] = Object.values(mgrAchievement.getLotteryQuestAchievementDatas());
    // The state is set by hand, since the reward is claimed in the next line without the task
    // having been played.
    task!.setState(QuestState.finished);
    mgrAchievement.lotteryQuestReward(task!.id);
  },
  'the next notices': () => mgrDailyQuest.tryGenQuests(true),
  'new notices': () => mgrAchievement.cleanQuestAchievement(),
  'new tasks': () => mgrAchievement.cleanLotteryQuestAchievement(),
};

test('a page that is killed loses nothing that she did', async () => {
  // One device serves the whole test, so each row finds what the rows before it have left.
  const device = await startGame();
  // These items are paid out before the watching begins; the rows that upgrade the lucky thing and
  // the two houses draw on them.
  for (const itemId of [CLOVER, mgrSGameBox.traits.expItemId, mgrSGameGourd.traits.expItemId])
    mgrPlayer.addItemAmount(itemId, 1e6);
  outfit.fillByPartIds([12016, 13005]);
  // Starts after the preparations, so that what they changed is not laid to the first row.
  const unsaved = watchSave(device);
  const first = held();
  // Names that are not numbers keep the order in which they were written, and the rows rely on it.
  // Two dresses of level 1 are bought, 'a merge' joins exactly those two, and the row after it
  // moves the dress of level 2 that came out.
  for (const [what, deed] of Object.entries(DEEDS)) {
    // Taken anew for each row, so a row has to change something itself and cannot lean on what an
    // earlier one did.
    const before = held();
    // Nothing is awaited here, not even a promise that a deed returns: the change and its saving
    // must both be done when the call comes back.
    deed();
    // A row without effect would pass the next check for no reason, so it fails here.
    expect(held(), `${what} changes nothing`).not.toEqual(before);
    // The list should be empty; otherwise the failure shows which records lag behind, and the
    // message names the deed.
    expect(unsaved(), `${what} is not saved`).toEqual([]);
  }
  const last = held();
  // Compares only the first and the last state, as text. A record that changed and came back to
  // its old value counts as untried, while one that did not exist at first counts as tried.
  // Because the list below is exact, a new record without a row in DEEDS makes the test fail.
  const isUntried = (key: string) => JSON.stringify(first[key]) === JSON.stringify(last[key]);
  // these two save nothing
  expect(Object.keys(last).filter(isUntried), 'records that no row changes').toEqual([
    'count_buy',
    'small_game_task',
  ]);
  // a new day, and a clock that went back
  device.clock.setWall(device.clock.now() - 2 * DAY);
  // All managers go through the new day before any of them cuts its times, and each has both
  // methods, if only inherited ones.
  for (const step of ['refreshDailyData', 'cutTimes'] as const)
    for (const manager of Manager._managerInstances) {
      manager[step]();
      // Asked after each single manager, so that the message can name the one, and the step, that
      // left something unsaved.
      expect(unsaved(), `${manager.name}.${step} saves not all`).toEqual([]);
    }
});
