/*
 * Carries out what the player does with her live rooms: unlock, start a show, collect the gold.
 * The rooms live in the state of `mgrOfflinePvp`, which also offers most of these functions as its
 * own static members, while `room` holds the rules for the times and gifts of one room. A room
 * goes from locked to ready, showing, end, cd and back to ready. Time alone changes nothing:
 * functions that depend on the current state call `refreshBoxState` first or expect the caller to
 * have done so.
 */
import { calendar } from '#engine/time/calendar';
import { Const, CPartType, QuestState } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { grantItems } from '#game/manager/core/player/grantItems';
import type { sAvatar } from '#game/manager/dress/sAvatar';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { Tools } from '#zuframework/utils/Tools';
import { mgrOfflinePvp } from '../mgrOfflinePvp';
import { isPlayer } from '../OfflineWeeklyRank';
import { E_PLAYER_BOX_STATE, LOCKED, type PlayerBox, room } from './room';

declare global {
  interface Messages {
    MSG_RECEIVE_BOX_REWARD: { boxId: number };
  }
}

type RoomId = number | string;

const { locked, ready, showing, end, cd } = E_PLAYER_BOX_STATE;

const boxes = (): PlayerBox[] => Object.values(mgrOfflinePvp.state.playerBoxes);

/** Adds rooms that are missing in the save, and opens those that cost nothing. */
export function addMissingBoxes(): void {
  const { playerBoxes } = mgrOfflinePvp.state;
  mgrCfg.forDb('pvp_avatar_box_db', (index, { costItemId, bAd, unlockAchievementId }) => {
    // A room from the save is kept as it is. A new one gets its own list, as a spread alone would
    // make the rooms share the list of `LOCKED`.
    playerBoxes[index] ??= { ...LOCKED, avatarPartIds: [], subject: mgrOfflinePvp.getRandomSubject() };
    const box = playerBoxes[index];
    // The check of the state keeps a free room that is on air or closed from being set back to
    // ready at each load.
    if (!costItemId && !bAd && !unlockAchievementId && box.state === locked) box.state = ready;
  });
}

/**
 * Charges nothing and checks no condition; that is up to the caller.
 */
export function unlockBox(index: RoomId): void {
  const box = mgrOfflinePvp.getBox(index);
  if (!box) return;
  if (box.state !== locked) {
    mgrTip.showMsgTip('当前直播间已解锁');
    return;
  }
  box.state = ready;
  mgrOfflinePvp.saveRecord();
}

export function startBoxShow(index: RoomId, avatar?: sAvatar | null, subject?: string): void {
  const box = mgrOfflinePvp.getBox(index);
  if (!box || !avatar) return;
  if (box.state !== ready) {
    mgrTip.showMsgTip('当前无法开启直播间');
    return;
  }
  const { boxWeightToGiftAmountRatio } = mgrCfg.get('pvp_offline_db', 1);
  // The roll varies the result by up to ten percent either way: a weight of 100, a ratio of 10 and
  // a roll of 90 give 900 gifts.
  const gifts = Math.floor((avatar.calcWeight() * boxWeightToGiftAmountRatio * Tools.random(90, 110)) / 100);
  room.begin(box, { avatarText: avatar.serializeToText(), avatarPartIds: avatar.getUsedPartIds() }, gifts);
  mgrOfflinePvp.saveRecord();
  // Index 0 matches no room, so the subject goes to the entry on the board and the room keeps its
  // own.
  mgrOfflinePvp.replacePlayerData(box.avatarText, 0, 0, subject, avatar.getPartId(CPartType.BODY));
}

/**
 * The room must exist, as there is no check here. After the end of a show the result stays at 0.
 */
export function getSurplusLiveTime(index: RoomId): number {
  return room.timeLeft(mgrOfflinePvp.getBox(index)!);
}

function isGoalReached(index: RoomId): boolean {
  const { unlockAchievementId: id } = mgrCfg.get('pvp_avatar_box_db', index) ?? {};
  // A room without a goal is never opened this way. States are compared by their order, so those
  // after `finished` count as reached too.
  return !!id && (mgrAchievement.getAchievement(id)?.state ?? QuestState.normal) >= QuestState.finished;
}

/** Ends shows, and opens rooms if it is time or their goal is reached. */
export function refreshBoxState(): void {
  for (const [index, { state }] of Object.entries(mgrOfflinePvp.state.playerBoxes))
    if (state === locked && isGoalReached(index)) unlockBox(index);
  // `map` is needed to refresh every room: `some` would stop at the first one that has changed and
  // leave the rest outdated.
  if (boxes().map(room.refresh).includes(true)) mgrOfflinePvp.saveRecord();
}

/** How many shows can still begin before midnight. */
export function countShowsToday(): number {
  refreshBoxState();
  const midnight = calendar.nextMidnight();
  // A show from yesterday that is over but not collected counts as well: its `nextBeginTime` has
  // passed, so the room becomes ready as soon as the reward is taken. A show begun today reopens
  // at midnight or later and doesn't count.
  return boxes().filter(
    ({ state, nextBeginTime }) => state === ready || (state !== locked && nextBeginTime < midnight),
  ).length;
}

/** The first room in which a show can begin now; 0 if there is none. */
export function findReadyBox(): number {
  refreshBoxState();
  const { playerBoxes } = mgrOfflinePvp.state;
  // Keys that are whole numbers come in ascending order, so the lowest ready room is found.
  return Number(Object.keys(playerBoxes).find((index) => playerBoxes[index]!.state === ready) ?? 0);
}

export function cutTimes(): void {
  boxes().forEach(room.cutTimes);
  mgrOfflinePvp.saveRecord();
}

export function calcBoxRewards(index: RoomId): [itemId: number, amount: number][] {
  const box = mgrOfflinePvp.getBox(index);
  if (!box) return [];
  const { boxGiftToRewardRatio } = mgrCfg.get('pvp_offline_db', 1);
  // Takes the final number of gifts, even while the show is still running. 909 gifts at a ratio of
  // 0.8 are 727.2, so 728, and with a basic gold of 3 the reward is 2184.
  const seconds = Math.ceil(box.score * boxGiftToRewardRatio);
  return [[Const.ITEM_ID_GOLD, Math.floor(mgrPlayer.getBascRewardGold() * seconds)]];
}

export function receiveBoxReward(index: RoomId): void {
  const box = mgrOfflinePvp.getBox(index);
  if (!box) return;
  if (box.state !== end) {
    mgrTip.showMsgTip('当前无法领取奖励');
    return;
  }
  // Score and rewards must be read before the refresh below, which may reopen the room at once and
  // set its score to 0.
  const { score } = box;
  const rewards = calcBoxRewards(index).map(([itemId, amount]) => ({ itemId, amount }));
  // The new state is saved before anything is granted, so a repeated call ends at the check above.
  box.state = cd;
  mgrOfflinePvp.saveRecord();
  refreshBoxState();
  grantItems(rewards, '直播间收益');
  mgrOfflinePvp.sendMsg('MSG_RECEIVE_BOX_REWARD', { boxId: Number(index) });
  // In `cd` the room adds nothing to the sum in `refreshPlayerData` any more. Its gifts are kept
  // here instead, so the total on the board doesn't drop.
  mgrOfflinePvp.state.playerReceivedScore += score;
  mgrOfflinePvp.saveRecord();
  refreshPlayerData();
}

/** Updates the player's score on the board: the gifts of all shows, whether collected, over or still running. */
export function refreshPlayerData(): void {
  const player = mgrOfflinePvp.state.pvpDatas.find(isPlayer);
  if (!player) return;
  const onAir = boxes().reduce((sum, box) => sum + room.scoreOf(box), 0);
  const score = onAir + mgrOfflinePvp.state.playerReceivedScore;
  // Without a change there is no need to sort and save, which keeps frequent calls cheap.
  if (player.score === score) return;
  player.score = score;
  mgrOfflinePvp.sortAndRankPvpDatas();
  mgrOfflinePvp.saveRecord();
}

/** The rooms that are on air, or to be collected. */
const shows = (): PlayerBox[] => boxes().filter(({ state }) => state === showing || state === end);

export function hasShow(): boolean {
  return shows().length > 0;
}

export function getPlayerBestAvatarData(): string {
  // On a tie the room with the lower number wins.
  const best = shows().reduce<PlayerBox | undefined>(
    (first, box) => (first && room.scoreOf(first) >= room.scoreOf(box) ? first : box),
    undefined,
  );
  return best?.avatarText ?? mgrOfflinePvp.getPlayerData()?.data ?? '';
}

/** Borrowed parts of the outfit don't count as used. */
export function setAvatarPartByIndex(index: RoomId, avatar: sAvatar): void {
  const box = mgrOfflinePvp.getBox(index);
  if (!box) return;
  box.avatarText = avatar.serializeToText();
  // The text above describes the whole outfit; the filter shortens just the list of ids, which
  // `getAllBoxUsedPartIds` reads.
  box.avatarPartIds = avatar.getUsedPartIds().filter((id) => mgrPlayer.getItemAmount(id) > 0);
  mgrOfflinePvp.saveRecord();
}

export function getBoxBadgeCount(): number {
  refreshBoxState();
  return boxes().filter(({ state }) => state === ready || state === end).length;
}

export function getAllBoxUsedPartIds(): number[] {
  // A part worn in several rooms is listed once. A room gives up its parts when it reopens, as
  // `room.refresh` then empties the list.
  return [...new Set(boxes().flatMap(({ avatarPartIds }) => avatarPartIds))];
}
