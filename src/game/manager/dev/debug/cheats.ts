/*
 * Maps key descriptions such as "d" or "ctrl_3" to test actions that grant items, open dialogs,
 * set a flag or drive the live rooms. mgrDebug joins the held modifiers and the key into such a
 * description, looks it up here and calls the entry without arguments. Whatever an entry needs is
 * therefore fixed in its closure.
 */
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { mgrAlertRouter } from '#game/manager/main/mgrAlertRouter';
import { mgrCardLottery } from '#game/manager/quest/mgrCardLottery';
import { mgrDebug } from '../mgrDebug';
import { reportLiveRooms } from './liveRooms';

const BOX = 100401;
const EXCHANGE_TICKET = 17;
const DUEL_STAR = 12;
/**
 * Also decides the digit keys: room 3 gets the entries "3", "ctrl_3" and "alt_3", so six rooms add
 * eighteen.
 */
const LIVE_ROOMS = [1, 2, 3, 4, 5, 6];

const SHARED_DUEL = {
  enemyPartIds: [12043, 14014, 15047, 16034, 17029, 18037, 19032, 20058, 13060],
  playerPartIds: [12041, 14027, 15017, 16062, 17045, 18058, 19016, 20008, 13050],
  bVideoPass: true,
};

/**
 * A made-up level record in which only id and level follow the argument; the other fields are the
 * same for each call.
 */
const duelLevel = (level: number) => ({
  id: level,
  level,
  name: '练习生',
  icon: '2d/ui/pkmirror/art_modal_1.png',
  basicStarNum: 0,
  starNum: 5,
  starRewards: [1, 0, 0],
  integralRewards: [5, 0, 5],
  silverRewards: {},
  rmbRewards: [10, 3, 6],
  goldRewardsRatio: [300, 0, 0, 600],
  offsetTargetScore: -20,
  ratioSuccess: 8500,
  bShowStar: true,
  bDownLevelWhenFaild: false,
  bDownLevelWhenSeasonEnd: true,
  factor: 50,
  partCountMin: 20,
  partCountMax: 50,
  staticsId: 7022,
});

/**
 * Each pair is an item id and an amount: [2, 30] adds 30 of item 2 and shows one tip. Pairs with
 * the same id are not merged.
 */
const openBox = (): void => {
  const items = mgrPlayer.openItemBox(BOX);
  console.log(BOX, items);
  for (const [itemId, amount] of items) {
    mgrPlayer.addItemAmount(itemId, amount, 'test');
    mgrTip.addGotItemTip(itemId, amount);
  }
};

/**
 * Asks first whether the tip may be shown and logs the answer, while the key "e" opens it without
 * asking.
 */
const tryCollectionTip = (): void => {
  const bCan = mgrAlertRouter.isCanShowCollectionTip();
  console.log('isCanShowCollectionTip', bCan);
  if (bCan) mgrAlertRouter.openShowCollectionTip();
};

/**
 * Returns the cheat instead of running it, so that "h" and "q" can share it with 2 and 3 hearts.
 */
const showPumpkinResult = (remainHeart: number) => (): void => {
  mgrDirector.openDialog('vOpHallowmasGameResultDialog', { remainHeart });
};

/**
 * The result is built here and not taken from a duel: a loss that leads from level 1 to level 2,
 * without gold.
 */
const loseSeasonDuel = (): void =>
  mgrDirector.warpDialogWithSmallEffect('vPkMirrorActivityResultDialog', {
    result: { bSuccess: false, templateLvOld: duelLevel(1), templateLvNew: duelLevel(2), gold: [] },
    fOnDialogClose: () => mgrTip.showMsgTip('over'),
  });

/**
 * mgrDebug imports this map and is imported here, so it may be read only when a cheat runs, not
 * while the module loads. Pressing the key again does not lock anything; the flag returns to its
 * start value on a reset.
 */
const unlockAll = (): void => {
  mgrDebug.bUnlockAll = true;
  mgrTip.showMsgTip('所有关卡已解锁');
};

/** Sends the message with which the host says so. */
const runOutOfVideos = (): void =>
  mgrDebug.sendMsg('MSG_NATIVE_CALLBACK', {
    responseData: { cmd: '/c/advValidCountResult', data: { video: 0 } },
  });

/**
 * The show gets a new avatar with a random outfit, so it does not depend on what the player wears.
 */
const startShow = (room: number): void => {
  const avatar = new sAvatar();
  avatar._debugFillRandom();
  mgrOfflinePvp.startBoxShow(room, avatar);
};

/** The cheats by key, as `mgrDebug._genKeyDesc` names them. */
export const cheats: ReadonlyMap<string, () => void> = new Map<string, () => void>([
  ['a', () => mgrPlayer.addItemAmount(EXCHANGE_TICKET, 100, 'DEBUG')],
  ['b', () => reportLiveRooms(LIVE_ROOMS)],
  ['d', openBox],
  ['e', () => void mgrAlertRouter.openShowCollectionTip()],
  ['i', tryCollectionTip],
  ['ctrl_g', () => mgrGuide._debugCancelDebug()],
  ['h', showPumpkinResult(2)],
  ['q', showPumpkinResult(3)],
  ['j', () => mgrPlayer.addItemAmount(DUEL_STAR, 1)],
  ['k', () => mgrPkMirror.tryLoseLevelTo(2, 1)],
  ['l', () => void mgrDirector.openDialog('vPkMirrorShareDialog', { ...SHARED_DUEL, fOnDialogClose() {} })],
  ['m', unlockAll],
  ['t', loseSeasonDuel],
  ['u', () => mgrDirector.warpDialogWithSmallEffect('vPreviewDialog', { stageId: 4 })],
  ['v', runOutOfVideos],
  ['w', () => void mgrCardLottery.calcLotterRewards()],
  ['x', () => void mgrCardLottery.receiveNormalReward(mgrCardLottery.calcLotterRewards(), true)],
  ...LIVE_ROOMS.flatMap((room): [string, () => void][] => [
    [`${room}`, () => startShow(room)],
    [`ctrl_${room}`, () => mgrOfflinePvp.unlockBox(room)],
    [`alt_${room}`, () => mgrOfflinePvp.receiveBoxReward(room)],
  ]),
]);
