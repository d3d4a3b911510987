/*
 * Runs the player's rooms through a cycle of states kept in `mgrOfflinePvp.state.playerBoxes`:
 * locked, ready, showing, end, cd and back to ready. Unlocking, starting and collecting check the
 * state first, while the steps that depend on time happen when `refreshBoxState` is called. Gifts
 * feed the player's score on the board, from showing and ended rooms through `calcBoxCurrScore`
 * and from collected ones through `playerReceivedScore`.
 */
import { calendar } from '../../../../engine/time/calendar';
import { listLike } from '../../../../zuframework/utils/readRecord';
import { Tools } from '../../../../zuframework/utils/Tools';
import { Const } from '../../../Const';
import type { sAvatar } from '../../../struct/dress/sAvatar';
import { mgrCfg } from '../../core/mgrCfg';
import { mgrPlayer } from '../../core/mgrPlayer';
import { mgrTip } from '../../core/mgrTip';
import { grantItems } from '../../core/player/grantItems';
import { mgrOfflinePvp } from '../mgrOfflinePvp';

declare global {
  interface Messages {
    MSG_RECEIVE_BOX_REWARD: { boxId: number };
  }
}

/**
 * The numbers are kept in the player's state, so a changed number would give saved rooms another
 * meaning.
 */
export enum E_PLAYER_BOX_STATE {
  locked = 1,
  ready = 2,
  showing = 3,
  end = 4,
  cd = 5,
}

/** One of the player's live rooms. Times are seconds since the epoch. */
export interface PlayerBox {
  state: E_PLAYER_BOX_STATE;
  avatarText: string;
  avatarPartIds: number[];
  beginTime: number;
  nextBeginTime: number;
  /** Gifts at the end of the show and at its start. */
  score: number;
  initScore: number;
  subject: string;
}

type RoomId = number | string;

const { locked, ready, showing, end, cd } = E_PLAYER_BOX_STATE;
const free = () => ({ avatarText: '', avatarPartIds: [], nextBeginTime: 0, score: 0, initScore: 0 });
export const LOCKED: PlayerBox = {
  ...free(),
  state: locked,
  beginTime: 0,
  subject: '',
  avatarPartIds: listLike(0),
};

const boxes = (): PlayerBox[] => Object.values(mgrOfflinePvp.state.playerBoxes);
/** A room rests until the midnight after its show. */
const endOfRest = (beginTime: number): number =>
  calendar.nextMidnight(beginTime + mgrOfflinePvp.SHOWING_DURATION);
const passedTime = ({ beginTime }: PlayerBox): number => Tools.time() - beginTime;

/** Rooms that the table has gained are there from now on. */
export const addMissingBoxes = (): void => {
  const { playerBoxes } = mgrOfflinePvp.state;
  mgrCfg.forDb('pvp_avatar_box_db', (index, { costItemId, bAd, unlockAchievementId }) => {
    // Rooms already in the state stay as they are. A new one needs its own array, or it would
    // share the list held by `LOCKED`.
    playerBoxes[index] ??= { ...LOCKED, avatarPartIds: [], subject: mgrOfflinePvp.getRandomSubject() };
    const box = playerBoxes[index];
    // A room with no cost, ad or achievement needs no unlocking. This also opens one that was
    // stored as locked.
    if (!costItemId && !bAd && !unlockAchievementId && box.state === locked) box.state = ready;
  });
};

export const unlockBox = (index: RoomId): void => {
  const box = mgrOfflinePvp.getBox(index);
  if (!box) return;
  if (box.state !== locked) {
    mgrTip.showMsgTip('当前直播间已解锁');
    return;
  }
  box.state = ready;
  mgrOfflinePvp.saveRecord();
};

export const startBoxShow = (index: RoomId, avatar?: sAvatar | null, subject?: string): void => {
  const box = mgrOfflinePvp.getBox(index);
  if (!box || !avatar) return;
  if (box.state !== ready) {
    mgrTip.showMsgTip('当前无法开启直播间');
    return;
  }
  const beginTime = Tools.time();
  const { boxWeightToGiftAmountRatio } = mgrCfg.get('pvp_offline_db', 1);
  // Weight 2000, a ratio of 0.5 and a roll of 100 give 1000 gifts. With a second roll of 2 the
  // show starts at 20 and ends at 1020.
  const gifts = Math.floor((avatar.calcWeight() * boxWeightToGiftAmountRatio * Tools.random(90, 110)) / 100);
  const initScore = Math.floor((gifts / 100) * Tools.random(1, 3));
  Object.assign(box, {
    state: showing,
    avatarText: avatar.serializeToText(),
    avatarPartIds: avatar.getUsedPartIds(),
    beginTime,
    nextBeginTime: endOfRest(beginTime),
    initScore,
    score: gifts + initScore,
  } satisfies Partial<PlayerBox>);
  mgrOfflinePvp.saveRecord();
  mgrOfflinePvp.replacePlayerData(box.avatarText, 0, 0, subject);
};

/** Gifts rise steadily during a show. */
export const calcBoxCurrScore = (box?: PlayerBox): number => {
  // An ended show counts in full until it is collected. Locked, ready and resting rooms give 0, so
  // a collected show isn't counted twice.
  if (box?.state === end) return box.score;
  if (box?.state !== showing) return 0;
  // Halfway through a show from 20 to 1020 gifts this is 520.
  return Math.floor(
    Tools.scaleInRange(passedTime(box), 0, mgrOfflinePvp.SHOWING_DURATION, box.initScore, box.score),
  );
};

/**
 * The room must exist, since its `beginTime` is read without a check. A show that is over gives 0.
 */
export const getSurplusLiveTime = (index: RoomId): number =>
  Math.max(0, mgrOfflinePvp.SHOWING_DURATION - passedTime(mgrOfflinePvp.getBox(index)!));

/** Ends shows and frees rooms whose time has come. */
export const refreshBoxState = (): void => {
  const now = Tools.time();
  for (const box of boxes()) {
    // A room takes at most one step per call, and at exactly the full duration a show is still
    // running.
    if (box.state === showing && passedTime(box) > mgrOfflinePvp.SHOWING_DURATION) box.state = end;
    else if (box.state === cd && box.nextBeginTime < now) Object.assign(box, { state: ready, ...free() });
    else continue;
    mgrOfflinePvp.saveRecord();
  }
};

/** A show that begins later than now has begun now. */
export const cutTimes = (): void => {
  for (const box of boxes()) {
    box.beginTime = Tools.cutTime(box.beginTime);
    // If the clock went back, a room could rest for days. No rest may end later than that of a
    // show begun now, and the 0 of a free room stays 0.
    box.nextBeginTime = Math.min(box.nextBeginTime, endOfRest(Tools.time()));
  }
  mgrOfflinePvp.saveRecord();
};

export const calcBoxRewards = (index: RoomId): [itemId: number, amount: number][] => {
  const box = mgrOfflinePvp.getBox(index);
  if (!box) return [];
  const { boxGiftToRewardRatio } = mgrCfg.get('pvp_offline_db', 1);
  // The gifts become seconds of basic income: a score of 1021 at a ratio of 0.5 gives 511 seconds,
  // and 2.5 gold a second then pays 1277.
  const seconds = Math.ceil(box.score * boxGiftToRewardRatio);
  return [[Const.ITEM_ID_GOLD, Math.floor(mgrPlayer.getBascRewardGold() * seconds)]];
};

export const receiveBoxReward = (index: RoomId): void => {
  const box = mgrOfflinePvp.getBox(index);
  if (!box) return;
  if (box.state !== end) {
    mgrTip.showMsgTip('当前无法领取奖励');
    return;
  }
  // Score and rewards are read first, because the refresh below may free the room and set its
  // score to 0.
  const { score } = box;
  const rewards = calcBoxRewards(index).map(([itemId, amount]) => ({ itemId, amount }));
  // The new state is saved before anything is paid, so a second call is turned away.
  box.state = cd;
  mgrOfflinePvp.saveRecord();
  // If the midnight after the show has already passed, the room is ready again at once.
  refreshBoxState();
  grantItems(rewards, '直播间收益');
  mgrOfflinePvp.sendMsg('MSG_RECEIVE_BOX_REWARD', { boxId: Number(index) });
  mgrOfflinePvp.state.playerReceivedScore += score;
  mgrOfflinePvp.saveRecord();
  refreshPlayerData();
};

/** The player's place on the board comes from the rooms: collected shows, running and ended ones. */
export const refreshPlayerData = (): void => {
  const player = mgrOfflinePvp.getPlayerData();
  if (!player) return;
  const onAir = boxes().reduce((sum, box) => sum + calcBoxCurrScore(box), 0);
  const score = onAir + mgrOfflinePvp.state.playerReceivedScore;
  // An unchanged score ends here, so merely looking at the board neither sorts nor saves.
  if (player.score === score) return;
  player.score = score;
  mgrOfflinePvp.sortAndRankPvpDatas();
  mgrOfflinePvp.saveRecord();
};

export const getPlayerBestAvatarData = (): string => {
  const onAir = boxes().filter(({ state }) => state === showing || state === end);
  // On equal scores the earlier room wins. With no show on, the outfit on the board is used, then
  // empty text.
  const best = onAir.reduce<PlayerBox | undefined>(
    (first, box) => (first && calcBoxCurrScore(first) >= calcBoxCurrScore(box) ? first : box),
    undefined,
  );
  return best?.avatarText ?? mgrOfflinePvp.getPlayerData()?.data ?? '';
};

/** Of the outfit only what the player owns counts as used. */
export const setAvatarPartByIndex = (index: RoomId, avatar: sAvatar): void => {
  const box = mgrOfflinePvp.getBox(index);
  if (!box) return;
  box.avatarText = avatar.serializeToText();
  box.avatarPartIds = avatar.getUsedPartIds().filter((id) => mgrPlayer.getItemAmount(id) > 0);
  mgrOfflinePvp.saveRecord();
};

export const getBoxBadgeCount = (): number => {
  // Shows that have ended since the last refresh must be counted too.
  refreshBoxState();
  return boxes().filter(({ state }) => state === ready || state === end).length;
};

/**
 * A part worn in two rooms is listed once. Resting rooms still hold their parts until they are
 * ready again.
 */
export const getAllBoxUsedPartIds = (): number[] => [
  ...new Set(boxes().flatMap(({ avatarPartIds }) => avatarPartIds)),
];
