/*
 * Plays the contest from the player's side, through real dialogs and button presses: rooms, shows,
 * slogans, recordings, gifts and the pk stage. Time is moved by hand, with advance for the running
 * game and travel for the clock that shows and days depend on. Most tests start a fresh game, open
 * the rooms, and then compare what the labels say with what mgrOfflinePvp holds. Spies pin the
 * basic reward, the ads and the banner where a result would otherwise depend on them.
 */
import { expect, test, vi } from 'vitest';
import type { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/ui/Sprite';
import { Const, CPartType, QuestState } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrBannerInt } from '#game/manager/ad/mgrBannerInt';
import { mgrVideoRecorder, RECORD_FINISH } from '#game/manager/ad/mgrVideoRecorder';
import { E_PLAYER_BOX_STATE, mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { mgrMainQuestTask } from '#game/manager/quest/mgrMainQuestTask';
import { vAvatar } from '#game/view/node/dress/vAvatar';
import {
  advance,
  dialogNamed,
  expectErrors,
  isShown,
  openDialog,
  press,
  startGame,
  tap,
  textOf,
  travel,
} from '#harness/game';
import { find } from '#harness/look';
import { keepAway } from '#harness/network';
import { hasDot, isOpen, owned, until } from '#harness/player';
import { vVideoShareDialog } from '../ad/vVideoShareDialog';

const { ready, showing, end, cd } = E_PLAYER_BOX_STATE;
const { ITEM_ID_GOLD, ITEM_ID_RMB, ITEM_ID_TASK_LIVE_SUBMIT } = Const;
const DRESS = 12036;
const FACE = 10002;

const stateOf = (index: number) => mgrOfflinePvp.getBox(index)!.state;
const cell = (index: number, node: string) => `CC_nodeBox${index}/${node}`;

/**
 * The name is set first, because a contest screen otherwise asks for one before it begins. The
 * wait covers the entrance, during which the screen takes no touch.
 */
const openRooms = async (): Promise<void> => {
  mgrPlayer.setName('小汐');
  mgrDirector.warpDialogWithEffect('vPvpBoxListDialog');
  await advance(4);
};

test('a whole show: two hours of gifts, the gold for them, and a free room the next day', async () => {
  await startGame();
  vi.spyOn(mgrPlayer, 'getBascRewardGold').mockReturnValue(3);
  const declared = vi.spyOn(mgrMainQuestTask, 'addPvpListEndCount');
  await advance(3);
  await press('CC_buttonPvp');
  await advance(1);
  await press('vInputNameDialog/CC_buttonConfrim');
  await advance(4);
  expect(hasDot('CC_buttonMyPvp')).toBe(true);
  await press('CC_buttonMyPvp');
  await advance(4);
  expect([textOf('CC_labelCurRank'), textOf('CC_labelTotalGiftsNum')]).toEqual(['未上榜', '0']);

  await press(cell(2, 'CC_buttonStartPvp'));
  await advance(5);
  const room = dialogNamed('vRoomDialog');
  expect({ stage: room.stage.id, box: room.pvpBoxIndex, submit: isShown('CC_spriteSubmitPvp') }).toEqual({
    stage: 2001,
    box: 2,
    submit: true,
  });
  expect(room.nodePvpSubjects.childrenCount).toBeGreaterThan(0);
  const theme = textOf('vRoomDialog/CC_labelStageName');
  room.selectPart(DRESS);
  await advance(1);
  await press('vRoomDialog/CC_buttonSubmit');
  await advance(1);
  const picker = find('vPvpSelectShowTalkDialog')!;
  // The picker shows the very avatar node of the dressing room, not a copy. The room must
  // therefore have it back when the picker closes, which is why the check after the choice asks
  // whether the node is still active in the scene.
  expect([...picker.descendants()]).toContain(room.viewAvatar);
  await press('CC_buttonTalk3');
  expect([textOf('vPromptDialog/CC_labelContent'), room.viewAvatar.activeInScene]).toEqual([
    '收到新礼物',
    true,
  ]);
  expect(owned(ITEM_ID_TASK_LIVE_SUBMIT)).toBe(1);
  expect(declared).toHaveBeenCalledTimes(1);
  // The show begins with the choice of the slogan. The prompt that is open now only leads back to
  // the rooms.
  expect([stateOf(2), isOpen('vPvpSelectShowTalkDialog')]).toEqual([showing, false]);
  expect(mgrOfflinePvp.getBox(2)!.subject).toBe(theme);
  expect(mgrOfflinePvp.getPlayerData()!.data).toBe(room.structAvatar.serializeToText());

  await press('vPromptDialog/CC_button2');
  await advance(5);
  expect([isOpen('vRoomDialog'), isShown(cell(2, 'CC_labelShowing'))]).toEqual([false, true]);
  // A smaller number is a better rank, so after an hour of gifts it may stay or fall but not rise.
  const rank = Number(textOf('CC_labelCurRank'));
  travel.ahead(3600);
  await advance(5);
  expect(Number(textOf(cell(2, 'CC_labelAmount')))).toBeGreaterThan(0);
  expect(Number(textOf('CC_labelCurRank'))).toBeLessThanOrEqual(rank);

  // The second hour completes the two of a show. As it is the only one so far, the total of gifts
  // equals the amount in its cell.
  travel.ahead(3600);
  await advance(3);
  const gifts = textOf('CC_labelTotalGiftsNum');
  expect([stateOf(2), textOf(cell(2, 'CC_labelAmount'))]).toEqual([end, gifts]);
  const gold = owned(ITEM_ID_GOLD);
  await press(cell(2, 'CC_buttonReceive'));
  expect(owned(ITEM_ID_GOLD)).toBeGreaterThan(gold);
  await advance(2);
  // Collected on the day of the show, the room goes to cd and shows the broom. The total of gifts
  // stays, since only the gold was taken.
  expect([stateOf(2), textOf('CC_labelTotalGiftsNum')]).toEqual([cd, gifts]);
  expect([isShown(cell(2, 'CC_nodeBroom')), isShown(cell(2, 'CC_buttonReceive'))]).toEqual([true, false]);

  // The change of day alone makes the room ready; nothing is pressed in between.
  travel.toNextDay();
  await advance(3);
  expect([stateOf(2), isShown(cell(2, 'CC_buttonStartPvp'))]).toEqual([ready, true]);
});

test('two quick taps the next day collect the gold of a show and begin no new one', async () => {
  await startGame();
  vi.spyOn(mgrPlayer, 'getBascRewardGold').mockReturnValue(3);
  mgrOfflinePvp.startBoxShow(2, new sAvatar());
  // The show belongs to the day before by the time its gold is collected.
  travel.toNextDay();
  travel.ahead(3600);
  await openRooms();
  const gold = owned(ITEM_ID_GOLD);
  await tap(cell(2, 'CC_buttonReceive'));
  // Collecting leads straight to ready here, not to cd as on the same day. The start button is
  // therefore there at once, and a second quick tap could hit it.
  expect([stateOf(2), owned(ITEM_ID_GOLD) > gold]).toEqual([ready, true]);
  // it lies where the first one was, and the card with the gold is not there yet
  await tap(cell(2, 'CC_buttonStartPvp'));
  await advance(5);
  expect([isOpen('vPvpBoxListDialog'), isOpen('vRoomDialog')]).toEqual([true, false]);
});

test('a show that ends while she looks at others puts a dot on the way to her rooms', async () => {
  await startGame();
  mgrPlayer.setName('小汐');
  for (const index of [1, 2]) mgrOfflinePvp.startBoxShow(index, new sAvatar());
  mgrDirector.warpDialogWithEffect('vPvpListDialog');
  await advance(6);
  expect(hasDot('CC_buttonMyPvp')).toBe(false);
  // 7200 seconds are a full show, so both rooms end while the list of the others is open. The dot
  // must appear without the screen being opened again.
  travel.ahead(7200);
  await advance(2);
  expect(hasDot('CC_buttonMyPvp')).toBe(true);
});

test('one locked room opens by a video, another when its goal is reached', async () => {
  await startGame();
  const goal = { state: QuestState.normal, count: 0, maxCount: 1, template: { desc: '合出一件13级服装' } };
  // Only this one achievement exists for the test; every other id gives null. The goal object is
  // kept so that its state can be changed later.
  vi.spyOn(mgrAchievement, 'getAchievement').mockImplementation((id) => (id === 30211 ? goal : null) as any);
  await openRooms();
  expect([3, 6].map((index) => textOf(cell(index, 'CC_labelUnlockCondition')))).toEqual([
    '看视频解锁',
    '合出一件13级服装',
  ]);
  await press(cell(3, 'CC_buttonVideo'));
  await advance(1);
  // The video opens just the room it was watched for. Room 4 stays locked.
  expect([3, 4, 6].map((index) => mgrOfflinePvp.isBoxUnlocked(index))).toEqual([true, false, false]);
  expect(isShown(cell(3, 'CC_buttonStartPvp'))).toBe(true);

  // With a ratio of 0 the next room is given away instead of asking for a video. The rooms are
  // opened again so that the cells are filled with the new value.
  mgrCop.setRemoteValue('ad_video_unlock_pvp_position_ratio', 0);
  await openRooms();
  expect([textOf(cell(4, 'CC_labelUnlockCondition')), textOf(cell(4, 'CC_labelVideo'))]).toEqual([
    '这间送给你！',
    '免费解锁',
  ]);

  // wherever she is, her new room counts
  const count = mgrOfflinePvp.countShowsToday();
  // The goal is reached without any call to the contest, so the count has to look at the
  // achievement itself when it is asked.
  goal.state = QuestState.received;
  expect(mgrOfflinePvp.countShowsToday()).toBe(count + 1);
  await openRooms();
  expect([isShown(cell(6, 'CC_buttonStartPvp')), mgrOfflinePvp.isBoxUnlocked(5)]).toEqual([true, false]);
});

test('a room that is on air takes no other outfit, and the way back leads where she came from', async () => {
  await startGame();
  mgrPlayer.setName('小汐');
  const tips: string[] = [];
  vi.spyOn(mgrTip, 'showMsgTip').mockImplementation((text) => void tips.push(text));
  mgrOfflinePvp.startBoxShow(1, new sAvatar(), '糖果工厂');
  // A function, so that the outfit of the room and that of the player's entry can be read once
  // before and once after the refused attempt.
  const shown = () => [mgrOfflinePvp.getBox(1)!.avatarText, mgrOfflinePvp.getPlayerData()!.data];
  const before = shown();
  mgrDirector.warpDialogWithEffect('vHudRankDialog');
  await advance(4);
  // she is on the board now, so the button that leads there is gone
  expect(isShown('CC_buttonGoPvp')).toBe(false);
  // No room is named here, unlike when she starts from a cell. The name of the screen decides
  // where the back button leads.
  mgrStage.beginPvp({ backSceneName: 'vHudRankDialog' });
  await advance(5);
  dialogNamed('vRoomDialog').selectPart(DRESS);
  await press('vRoomDialog/CC_buttonSubmit');
  expect([tips.at(-1), isOpen('vPvpSelectShowTalkDialog')]).toEqual(['当前无法开启直播间', false]);
  expect(shown()).toEqual(before);
  expect(owned(ITEM_ID_TASK_LIVE_SUBMIT)).toBe(0);
  await press('vRoomDialog/CC_buttonBack');
  await press('vPromptDialog/CC_button2');
  await advance(4);
  expect([isOpen('vRoomDialog'), isOpen('vHudRankDialog')]).toEqual([false, true]);
});

test('an outfit goes on air although the choice of slogans does not come over the network', async () => {
  await startGame();
  await openRooms();
  await press(cell(1, 'CC_buttonStartPvp'));
  await advance(5);
  keepAway('vPvpSelectShowTalkDialog');
  await press('vRoomDialog/CC_buttonSubmit');
  // The picker cannot load, so nobody can choose a slogan; the show has to begin without one.
  await until(() => stateOf(1) === showing);
  expect(textOf('vPromptDialog/CC_labelContent')).toBe('收到新礼物');
  // the dressing room has no buttons by now
  mgrTip.alertPrompt('提示', '别的弹窗', '好的');
  // Nothing is pressed here: although another prompt was raised in between, she must still get to
  // her rooms.
  await until(() => isOpen('vPvpBoxListDialog'));
});

test('before her first show there is nothing to share', async () => {
  await startGame();
  await openRooms();
  // The recorder's state is written by hand, so a finished recording exists without a real one
  // having run.
  Object.assign(mgrVideoRecorder, { recordStatus: RECORD_FINISH, lastRecordVideoTime: 9 });
  await press(cell(1, 'CC_buttonStartPvp'));
  expect(isOpen('vVideoShareDialog')).toBe(false);
});

test('a recording that she does not share is offered only once', async () => {
  await startGame();
  mgrOfflinePvp.startBoxShow(2, new sAvatar());
  await openRooms();
  Object.assign(mgrVideoRecorder, { recordStatus: RECORD_FINISH, lastRecordVideoTime: 9 });
  await press('vPvpBoxListDialog/CC_buttonClose');
  expect(isOpen('vVideoShareDialog')).toBe(true);
  await press('vVideoShareDialog/CC_buttonClose');
  await advance(4);
  await press('CC_buttonMyPvp');
  await advance(4);
  await press(cell(1, 'CC_buttonStartPvp'));
  await advance(4);
  // Refusing the offer put the recorder back to PRE_RECORD, so the next way out of the rooms leads
  // straight on, without a second offer.
  expect([isOpen('vVideoShareDialog'), isOpen('vRoomDialog')]).toEqual([false, true]);
});

// In both cases the dialog never becomes usable. offerRecording relies on fOnDialogClose running
// even then, and without that she would be stuck in her rooms.
test.each([
  ['does not come over the network', () => keepAway('vVideoShareDialog')],
  [
    'fails',
    () => {
      // The error thrown below is part of the case, so it is announced beforehand.
      expectErrors('no offer');
      vi.spyOn(vVideoShareDialog.prototype, 'onResourceLoaded').mockImplementation(() => {
        throw new Error('no offer');
      });
    },
  ],
])('she can leave her rooms although the offer to share a recording %s', async (_what, hinder) => {
  await startGame();
  mgrOfflinePvp.startBoxShow(2, new sAvatar());
  await openRooms();
  Object.assign(mgrVideoRecorder, { recordStatus: RECORD_FINISH, lastRecordVideoTime: 9 });
  hinder();
  // The obstacle is in place only now, after the rooms themselves have loaded normally.
  await press('vPvpBoxListDialog/CC_buttonClose');
  await advance(14);
  expect([isOpen('vPvpBoxListDialog'), isOpen('vPvpListDialog')]).toEqual([false, true]);
});

test('of three slogans one costs a video or five minutes of income, one a diamond, one nothing', async () => {
  await startGame();
  vi.spyOn(mgrPlayer, 'getBascRewardGold').mockReturnValue(3);
  const picked: string[] = [];
  const open = async () => {
    mgrDirector.openDialog('vPvpSelectShowTalkDialog', {
      fOnSelectTalk: (text: string) => picked.push(text),
    });
    await advance(1);
    // The texts are returned from the labels, so that a choice can be compared with what this very
    // opening offered.
    return [1, 2, 3].map((n) => textOf(`CC_labelTalk${n}`));
  };
  let talks = await open();
  await press('CC_buttonTalk1');
  await advance(1);
  expect([picked, isOpen('vPvpSelectShowTalkDialog')]).toEqual([[talks[0]], false]);

  // With no video to be had, the first slogan asks for gold instead.
  vi.spyOn(mgrAd, 'preCheckCanTriggerAdEvent').mockReturnValue(false);
  talks = await open();
  // Five minutes are 300 seconds, and 300 times the pinned reward of 3 makes 900.
  expect(textOf('CC_labelTalk1Price')).toBe('900');
  // One gold short: nothing may be taken and no slogan may be reported, so one choice stays one
  // and 899 stays 899.
  mgrPlayer._setItemAmount(ITEM_ID_GOLD, 899);
  await tap('CC_buttonTalk1');
  expect([picked.length, owned(ITEM_ID_GOLD)]).toEqual([1, 899]);
  mgrDirector.closeAllDialog();
  await advance(1);

  // 901 less the price of 900 leaves 1 gold, and 5 diamonds less 1 leave 4.
  mgrPlayer._setItemAmount(ITEM_ID_GOLD, 901);
  mgrPlayer._setItemAmount(ITEM_ID_RMB, 5);
  talks = await open();
  await press('CC_buttonTalk1');
  expect([picked[1], owned(ITEM_ID_GOLD)]).toEqual([talks[0], 1]);
  talks = await open();
  await press('CC_buttonTalk2');
  expect([picked[2], owned(ITEM_ID_RMB)]).toEqual([talks[1], 4]);

  // 300 times 2e7 is 6e9, which is 60 units of a hundred million, so the label must use the short
  // form.
  vi.spyOn(mgrPlayer, 'getBascRewardGold').mockReturnValue(2e7);
  await open();
  expect(textOf('CC_labelTalk1Price')).toBe('60亿');
});

test('the slogan for a video shows the mark that the host has for videos', async () => {
  await startGame();
  // The style comes from the host as text, although the gift panel compares it with the number 1.
  mgrCop.onReceiveSdkCop('{"ad_flag_style":"1"}');
  await openDialog('vPvpSelectShowTalkDialog');
  const mark = find('CC_spriteAdFlag1')!;
  expect({
    mark: isShown('CC_nodeAdFlag1'),
    picture: mark.getComponent(Sprite)!._sprite_frame_url,
    width: mark.width,
  }).toEqual({ mark: true, picture: '2d/ui/ad/ad_icon_head_line', width: 35 });
});

test('gifts for a new outfit raise her rank, and the dialog about it can then be closed', async () => {
  await startGame();
  mgrPlayer.setName('小汐');
  mgrOfflinePvp.replacePlayerData('', 1);
  const tickets = owned(Const.ITEM_ID_PVP_LIKE_COUNT);
  // takeJoinGifts hands over its next step as this callback, so a missing call would leave the
  // screen waiting and a second one would begin it twice.
  const fOnDialogClose = vi.fn();
  await openDialog('vPvpResultRankUpDialog', { rewardLikeAmount: 5, fOnDialogClose });
  await press('CC_buttonReward');
  const { rank, score } = mgrOfflinePvp.getPlayerData()!;
  // The 5 gifts count as 5 points of score, and none of them is paid for with her own tickets.
  expect([score, textOf('CC_labelCurrRank'), owned(Const.ITEM_ID_PVP_LIKE_COUNT)]).toEqual([
    5,
    `${rank}`,
    tickets,
  ]);
  expect(isShown('CC_buttonReward')).toBe(false);
  await press('vPvpResultRankUpDialog/CC_buttonClose');
  expect(fOnDialogClose).toHaveBeenCalledTimes(1);
});

test('a face that she has won shows on air, on the board and on the stage, but on nobody else', async () => {
  await startGame();
  mgrPlayer.addItemAmount(FACE, 1);
  await openRooms();
  await press(cell(1, 'CC_buttonStartPvp'));
  await advance(5);
  dialogNamed('vRoomDialog').selectPart(FACE);
  await advance(1);
  await press('vRoomDialog/CC_buttonSubmit');
  await advance(1);
  await press('CC_buttonTalk3');
  await press('vPromptDialog/CC_button2');
  await advance(5);
  // Takes the first avatar found anywhere below the holder and reads the part it wears as its
  // body. A holder without an avatar makes the test fail.
  const faceIn = (holder: Node) =>
    [...holder.descendants()]
      .find((node) => node instanceof vAvatar)!
      .context.structAvatar.getPartId(CPartType.BODY);
  expect(faceIn(find('CC_nodeBox1')!)).toBe(FACE);

  const player = mgrOfflinePvp.getPlayerData()!;
  await openDialog('vRankCollectionPlayerPartDialog', { player });
  expect(faceIn(find('vRankCollectionPlayerPartDialog')!)).toBe(FACE);

  // The clone has the same uid and data but is another object, so a check by identity would not
  // recognise her on the stage.
  const [playerData] = structuredClone([player]);
  mgrDirector.warpDialogWithEffect('vPvpPkDialog', { playerData });
  await advance(6);
  const stage = dialogNamed('vPvpPkDialog');
  expect(faceIn(stage.pkItemLeft!)).toBe(FACE);
  await press('vPvpPkDialog/CC_buttonRefresh');
  await advance(8);
  // After the refresh somebody else stands on the left. She must wear 10001, not the face that
  // only the player has won.
  expect([stage.context.playerData!.uid === player.uid, faceIn(stage.pkItemLeft!)]).toEqual([false, 10001]);
});

test('above a banner all rooms still fit below the header', async () => {
  await startGame();
  vi.spyOn(mgrBannerInt, 'isBannerView').mockReturnValue(true);
  vi.spyOn(mgrAd, 'getBannerHeight').mockReturnValue(110);
  await openRooms();
  // World y grows upwards, so y plus height is the upper edge of the first room and the label's y
  // is its lower edge.
  const { y, height } = find('CC_nodeBox1')!.worldBox();
  expect(y + height).toBeLessThanOrEqual(find('CC_labelCurRank')!.worldBox().y);
  // The last room must begin no lower than 110, the height of the pretended banner.
  expect(find('CC_nodeBox6')!.worldBox().y).toBeGreaterThanOrEqual(110);
});
