/*
 * Drives the whole merge screen by simulated touches and a clock that moves only through
 * `advance`. Most tests prepare the record, enter a board, act on it, and then compare the levels
 * in the record with those on the screen. Both are checked because a purchase or a merge is
 * recorded first and its movement follows. Where a video matters, the host is slowed down or the
 * ad manager is mocked, and the test itself decides when the answer comes.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { touchDown, touchMove, touchUp } from '#engine/input/touch';
import { Const, CPartType, QuestType } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { GIFT_IDS, mgrMerge } from '#game/manager/merge/mgrMerge';
import { slowHost, withoutVideos } from '#harness/ads';
import { advance, dialogNamed, drag, press, startGame, tap, textOf } from '#harness/game';
import { find } from '#harness/look';
import { BESIDE_BOARD, cellPlace, HER, layItems, mergeScreen } from '#harness/mergeBoard';
import { isOpen, startAgain, until } from '#harness/player';
import { goToTask } from '../quest/goToTask';
import { AUTO_MERGE_DURATION } from './board/AutoMerge';

const { DRESS, SHOE, WING } = CPartType;

/**
 * Cells count from 1, and an empty cell has an item too, with level 0.
 */
const item = (n: number) => mergeScreen().items.__getItemByIndex(n)!;
const gold = () => mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD);

/** The levels of the first cells, in the record and on the screen. */
const board = (count: number, type = mergeScreen().board.type) =>
  Array.from({ length: count }, (_, i) => mgrMerge.getLevelByTypeIndex(type, i + 1));
const shown = (count: number) => Array.from({ length: count }, (_, i) => item(i + 1).level);

/**
 * The preparation runs last, so it can override the gold and the shortcut flag set here. It comes
 * before the board is opened, which then shows the prepared record.
 */
const startRich = async (prepare = () => {}) => {
  const device = await startGame();
  await advance(3);
  mgrPlayer.addItemAmount(Const.ITEM_ID_GOLD, 1e15);
  // otherwise a desktop shortcut is offered when she leaves the board
  mgrPlayer.bAutoInstallPoped = true;
  prepare();
  return device;
};
/**
 * Without a type the screen chooses a board itself. Two seconds outlast the slide of 0.2 + 0.3 +
 * 0.3 s, before which the board takes no touches.
 */
const enter = async (type?: CPartType) => {
  dialogNamed('vHudDialog').mergeMove.gotoMerge(type);
  await advance(2);
};

test('items are bought, merged, moved and worn; the board and her dress are the same after a reload', async () => {
  withoutVideos();
  const device = await startRich();
  await press('CC_buttonSpeed');
  const hud = dialogNamed('vHudDialog');
  await advance(2);
  expect([mergeScreen().selectedType, hud.nodeHudUI.active]).toEqual([DRESS, false]);
  expect(hud.mergeMove.nodes.boards.map(({ merged }) => merged.opacity)).toEqual([255, 255, 255, 255, 255]);

  // Both are noted before the first purchase, as each purchase may change them.
  const [before, price] = [gold(), textOf('CC_labelUpgradeConsume')];
  // The taps lie 0.1 s apart, more than the button's gap of 0.06 s, so all three count.
  for (let i = 0; i < 3; i++) {
    await tap('CC_buttonBuy');
    await advance(0.1);
  }
  // One item lies there from the start, and three purchases make four. The record has them before
  // their flight is over.
  expect(board(5)).toEqual([1, 1, 1, 1, 0]);
  expect(gold()).toBeLessThan(before);
  await advance(1);
  expect([shown(5), textOf('CC_labelUpgradeConsume') === price]).toEqual([[1, 1, 1, 1, 0], false]);

  // Two items of level 1 become one of level 2 in the target cell, and the source cell is left
  // empty.
  await drag(cellPlace(1), cellPlace(2));
  expect(board(4)).toEqual([0, 2, 1, 1]);
  // Begins without a wait, so the first merge may still be playing on the screen.
  await drag(cellPlace(3), cellPlace(4));
  await advance(1);
  expect([board(4), shown(4), mergeScreen().board.isMerging]).toEqual([[0, 2, 0, 2], [0, 2, 0, 2], false]);
  // An empty target just takes the item over.
  await drag(cellPlace(2), cellPlace(1));
  await advance(0.5);
  expect([board(4), shown(4)]).toEqual([
    [2, 0, 0, 2],
    [2, 0, 0, 2],
  ]);

  // Wearing a part doesn't use it up: the item is back in its cell at full size.
  await drag(cellPlace(1), HER);
  await advance(2);
  expect([board(1), shown(1), item(1).scale]).toEqual([[2], [2], 1]);
  await press('vMergeDialog/CC_buttonWing');
  await advance(1);
  // The wing board has its own cells, with a first item already in place.
  expect([mergeScreen().selectedType, board(2)]).toEqual([WING, [1, 0]]);

  await tap(BESIDE_BOARD);
  await advance(1.5);
  expect({
    board: isOpen('vMergeDialog'),
    active: hud.nodeHudUI.active,
    opacity: hud.nodeHudUI.opacity,
  }).toEqual({ board: false, active: true, opacity: 255 });
  // Looks the dialog up at each call, since the restart below builds a new one.
  const dress = () => dialogNamed('vHudDialog').viewAvatar.getPartByType(DRESS)!.partId;
  // 12002 is the dress of level 2, the item that was dropped on her.
  expect(dress()).toBe(12002);
  await startAgain(device);
  await advance(3);
  expect([dress(), board(4, DRESS)]).toEqual([12002, [2, 0, 0, 2]]);
});

test('shoes are dropped on her feet, just above the tabs', async () => {
  withoutVideos();
  await startRich(() => layItems(SHOE, 3));
  await enter(SHOE);
  // The top edge of the tab is y + height, and the drop lands 20 above it.
  const { y, height } = mergeScreen().buttonDress.node.worldBox();
  await drag(cellPlace(1), { x: HER.x, y: y + height + 20 });
  await advance(2);
  expect(dialogNamed('vHudDialog').viewAvatar.getPartByType(SHOE)!.partId).toBe(17003);
});

test('a higher buy level raises all lower items, and a locked cell can be bought', async () => {
  withoutVideos();
  await startRich(() => {
    layItems(DRESS, 1, 4);
    // The highest level reached decides whether the buy level can be raised, so it is set well
    // above 1.
    mgrMerge.record.maxLevel[DRESS] = 7;
  });
  await enter(DRESS);
  await press('CC_buttonUpgradeBuyLevel');
  await press('vPromptBuyMergeLevelDialog/CC_button1');
  await advance(1);
  // The buy level goes from 1 to 2. The item of level 1 is lifted to it, while the one of level 4
  // stays.
  expect([board(2), shown(2), textOf('CC_labelButtonBuy')]).toEqual([[2, 4], [2, 4], '购买lv2']);
  await tap(cellPlace(13));
  await advance(1);
  await press('vPromptUnlockMergeSoilDialog/CC_button1');
  await advance(1);
  // The prompt had paused the board, and the pause must have ended with it.
  expect([mgrMerge.isSoilUnlock(DRESS, 13), mergeScreen().autoMerge.pauses.isPaused]).toEqual([true, false]);
  // A real move shows that the bought cell can be used, beyond being marked as unlocked.
  await drag(cellPlace(1), cellPlace(13));
  await advance(0.5);
  expect([board(13).at(-1), item(13).level]).toEqual([2, 2]);
});

test('the board follows one finger, and equals of the held item move', async () => {
  withoutVideos();
  await startRich(() => layItems(DRESS, 1, 1, 2, 1));
  await enter(DRESS);
  const [from, to, other] = [cellPlace(1), cellPlace(3), cellPlace(2)];
  touchDown(0, from!);
  touchDown(1, other!);
  await advance(0.1);
  // Items 2 and 4 share the held item's level 1 and move; item 3 has level 2 and rests. The second
  // finger has picked up nothing.
  expect([2, 3, 4].map((n) => item(n).getNumberOfRunningActions())).toEqual([1, 0, 1]);
  touchMove(0, to!);
  touchMove(1, from!);
  // A single frame has to be enough for the item to reach the finger.
  await advance(1 / 60);
  const { x, y } = item(1).toWorld();
  expect([Math.round(x), Math.round(y)]).toEqual([Math.round(to!.x), Math.round(to!.y)]);
  touchUp(1, from!);
  await advance(0.1);
  // Lifting the finger that holds nothing leaves the record as it was.
  expect(board(4)).toEqual([1, 1, 2, 1]);
  touchUp(0, to!);
  await advance(0.5);
  // Levels 1 and 2 can't merge, so the two items change places.
  expect([board(4), shown(4)]).toEqual([
    [2, 1, 1, 1],
    [2, 1, 1, 1],
  ]);
  // The movement has to stop and leave no tilt behind.
  expect([2, 4].map((n) => [item(n).getNumberOfRunningActions(), item(n).angle])).toEqual([
    [0, 0],
    [0, 0],
  ]);
});

test('an item bought into a cell that a merge has just left is busy until it has landed', async () => {
  withoutVideos();
  await startRich(() => layItems(DRESS, 1, 1));
  await enter(DRESS);
  // Empties cell 1, which the next purchase then fills.
  await drag(cellPlace(1), cellPlace(2));
  await advance(0.5);
  await tap('CC_buttonBuy');
  await advance(0.35);
  // the merge is over, the new item is in the air
  expect([
    mergeScreen().board.isMerging,
    mergeScreen().board.isMergeDisabled(2),
    mergeScreen().board.isMergeDisabled(1),
  ]).toEqual([false, false, true]);
  // After the landing the cell can merge again, and its item has its full size.
  await advance(0.5);
  expect([mergeScreen().board.isMergeDisabled(1), item(1).level, item(1).scale]).toEqual([false, 1, 1]);
});

test('auto merge puts a held item back and runs for 30 s; leaving has to be confirmed', async () => {
  await startRich(() => layItems(DRESS, ...Array.from({ length: 12 }, () => 1)));
  // she owns these parts, so that no card interrupts the merges
  for (const partId of [12002, 12003, 12004]) mgrPlayer._setItemAmount(partId, 1);
  const uses = () => mgrPlayer.getItemAmount(Const.ITEM_ID_FREE_AUTO_MERGE_COUNT);
  // Exactly one free use, so that the last check can see it spent.
  mgrPlayer._setItemAmount(Const.ITEM_ID_FREE_AUTO_MERGE_COUNT, 1);
  await enter(DRESS);
  // Holds the item of cell 12 while auto merge starts. Letting go over cell 1 afterwards must not
  // count as a drop.
  touchDown(1, cellPlace(12));
  await advance(0.2);
  await tap('CC_buttonAutoMerge');
  touchUp(1, cellPlace(1));
  await advance(4.5);
  const auto = () => mergeScreen().autoMerge.autoMergeRemainTime;
  // More than two merged items prove that the merging really runs.
  expect(board(12).filter((level) => level > 1).length).toBeGreaterThan(2);
  const left = auto();
  await tap(BESIDE_BOARD);
  await advance(3);
  expect(textOf('vPromptDialog/CC_labelContent')).toContain('【自动合成】进行中');
  // Precision 0 allows a difference below 0.5 s, so three seconds behind the prompt must not have
  // been counted.
  expect(auto()).toBeCloseTo(left, 0);
  // The first button declines to leave, and the merging goes on.
  await press('vPromptDialog/CC_button1');
  // Together with the 4.5 s from before, this is 31.5 s, just past the 30 s.
  await advance(27);
  expect({
    auto: auto(),
    time: mergeScreen().nodeAutoMergeRemainTime.active,
    isMerging: mergeScreen().board.isMerging,
  }).toEqual({ auto: 0, time: false, isMerging: false });
  // An item of level n is worth 2^(n-1) of level 1. Twelve such items may end as levels 4 and 3,
  // and 8 + 4 is 12 again, so none was lost or added.
  expect(board(12).reduce((sum, level) => sum + (level && 2 ** (level - 1)), 0)).toBe(12);
  expect(uses()).toBe(0);
});

test('auto merge stands still while a video is awaited', async () => {
  await startRich(() => {
    layItems(DRESS, 1, 1, 1, 1);
    mgrPlayer._setItemAmount(Const.ITEM_ID_FREE_AUTO_MERGE_COUNT, 1);
  });
  await enter(DRESS);
  // Holds the video's answer back until `answer` is called.
  const { answer } = slowHost();
  mergeScreen().autoMerge.tryStartAutoMerge();
  mgrAd.triggerAdEvent('video_free_rmb_name', null, true);
  await advance(25);
  // After 25 s nothing has merged, and the full duration is still left.
  expect([board(4), mergeScreen().autoMerge.autoMergeRemainTime]).toEqual([
    [1, 1, 1, 1],
    AUTO_MERGE_DURATION,
  ]);
  answer();
  await advance(5);
  // Two pairs give two items of level 2, and these give one of level 3 in the last cell.
  expect(board(4)).toEqual([0, 0, 0, 3]);
});

test('the 20th purchase brings crazy time: six waves, then its result', async () => {
  withoutVideos();
  await startRich(() => {
    layItems(DRESS);
    // One short of the 20 that bring the offer, so the next purchase completes them.
    mgrMerge.record.type2MergePower[DRESS] = 19;
  });
  await enter(DRESS);
  await press('CC_buttonBuy');
  await advance(1);
  // Taken after the last paid purchase. The items that crazy time brings must not raise it.
  const paid = mgrMerge.getBuyCount(DRESS, 1);
  await press('vPromptCrazyMergeDialog/CC_button1');
  await advance(1);
  const { crazy } = mergeScreen();
  expect([crazy.isCrazyModing, textOf('CC_labelCrazyTimeRemainTime')]).toEqual([true, '6']);
  // Starting crazy time also sets the purchase counter back to 0.
  expect([board(7), mgrMerge.getMergeTypePower(DRESS)]).toEqual([[1, 1, 1, 1, 1, 1, 0], 0]);
  const sounds = vi.spyOn(mgrSound, 'play');
  // Merges cell 1 into 2 and cell 3 into 4, which makes a combo of two.
  for (const from of [1, 3]) {
    await drag(cellPlace(from), cellPlace(from + 1));
    await advance(1);
  }
  // each merge sounds higher than the one before
  expect(sounds.mock.calls.map(([id]) => id).filter((id) => Number(id) > 2000)).toEqual([2031, 2032]);
  sounds.mockRestore();
  expect([textOf('CC_labelCombo'), mergeScreen().selectedType]).toEqual(['2', DRESS]);
  await advance(21);
  expect({
    crazy: crazy.isCrazyModing,
    bought: mgrMerge.getBuyCount(DRESS, 1),
    result: isOpen('vPromptCrazyMergeResultDialog'),
  }).toEqual({ crazy: false, bought: paid, result: true });
  await press('vPromptCrazyMergeResultDialog/CC_buttonVideo');
  await advance(1);
  // The layout has been left and the count of merged items cleared, so that nothing is carried
  // into the next round.
  expect([crazy.layout.bOn, mergeScreen().merging.crazyMergedItemNum]).toEqual([false, 0]);
});

test('a finger let go beside the board while crazy time is offered does not close the board', async () => {
  withoutVideos();
  await startRich(() => {
    mgrMerge.record.type2MergePower[DRESS] = 19;
  });
  await enter(DRESS);
  // The finger goes down while the board is on top and comes up when the offer covers it. The
  // board ignores a tap on its background while it is covered.
  touchDown(1, BESIDE_BOARD);
  await press('CC_buttonBuy');
  touchUp(1, BESIDE_BOARD);
  await advance(1);
  await press('vPromptCrazyMergeDialog/CC_button1');
  // Crazy time can start only because the board is still there.
  expect(mergeScreen().crazy.isCrazyModing).toBe(true);
});

test('leaving in crazy time ends it without a result', async () => {
  withoutVideos();
  await startRich();
  await enter(DRESS);
  // Starts it directly, without the twenty purchases.
  mergeScreen().crazy.tryStartCrazyTime();
  await advance(2);
  // items are bought by themselves now, but the button still reacts
  await tap('CC_nodeButtonBuyCrazy');
  // A moment short enough to catch the button while it is still enlarged.
  await advance(0.05);
  expect(find('CC_nodeButtonBuyCrazy')!.scale).toBeGreaterThan(1);
  await tap(BESIDE_BOARD);
  await advance(1);
  // The second button confirms leaving, the first would stay.
  await press('vPromptDialog/CC_button2');
  await advance(3);
  expect([isOpen('vMergeDialog'), isOpen('vPromptCrazyMergeResultDialog')]).toEqual([false, false]);
});

test('the buttons of a board that is closing open nothing', async () => {
  withoutVideos();
  await startRich(() => {
    // Makes raising the buy level possible, so that its button would have a prompt to open.
    mgrMerge.record.maxLevel[DRESS] = 7;
  });
  for (const button of ['CC_buttonUpgradeBuyLevel', 'CC_buttonShop']) {
    await enter(DRESS);
    await tap(BESIDE_BOARD);
    // Follows the tap that closes the board without any wait, so the board is still sliding out.
    await tap(button);
    await advance(2);
    // The button's name is the message, which tells the failing round.
    expect(['vMergeDialog', 'vPromptBuyMergeLevelDialog', 'vMallDialog'].filter(isOpen), button).toEqual([]);
  }
});

test('a special gift waits while its video is offered and pays the cell that it was asked for', async () => {
  await startRich(() => {
    layItems(DRESS, 1);
    mgrMerge.record.maxLevel[DRESS] = 5;
  });
  await enter(DRESS);
  // The second value returned is the cell that got the gift.
  const [, at] = mgrMerge.generateOneGift(DRESS, GIFT_IDS.special);
  // The gift was put into the record alone; this draws it on the screen.
  mergeScreen().items.refill(at);
  // Has to be read before the payment, which replaces the gift.
  const level = mgrMerge.getSpecialGiftPartLevel(DRESS, at);
  // Accepts the video but never answers, so the offer stays pending.
  const video = vi.spyOn(mgrAd, 'triggerAdEvent').mockReturnValue(true);
  onTestFinished(() => video.mockRestore());
  await tap(cellPlace(at));
  // Longer than a refused gift lasts in the next test, so here the pending video must be what
  // keeps it.
  await advance(40);
  expect(board(at).at(-1)).toBe(GIFT_IDS.special);
  // Sends back exactly what the screen passed along, as this data says which cell is to be paid.
  const [adEventId, userData] = video.mock.calls.at(-1)!;
  mergeScreen().sendMsg('MSG_AD_EVENT_SUCCESSD', { adEventId, userData });
  await advance(1);
  expect([board(at).at(-1), item(at).level]).toEqual([level, level]);
});

test('a special gift tapped twice is offered once; refused, it goes in its time', async () => {
  await startRich(() => {
    layItems(DRESS, 1);
    mgrMerge.record.maxLevel[DRESS] = 5;
    mgrCop.setRemoteValue('b_ad_close_btn', 1);
  });
  await enter(DRESS);
  const [, at] = mgrMerge.generateOneGift(DRESS, GIFT_IDS.special);
  mergeScreen().items.refill(at);
  // Only counts the calls; the prompt still opens.
  const prompts = vi.spyOn(mgrDirector, 'warpDialogWithSmallEffect');
  onTestFinished(() => prompts.mockRestore());
  // Both taps come before any time passes, so the prompt can't yet cover the cell for the second.
  await tap(cellPlace(at));
  await tap(cellPlace(at));
  await advance(1);
  expect(prompts).toHaveBeenCalledTimes(1);
  await press('vPromptAdDialog/CC_buttonCancel');
  await advance(31);
  expect(board(at).at(-1)).toBe(0);
});

test('opened without a type, the screen shows the board that lags behind', async () => {
  await startRich(() => {
    // Puts the dress board ahead, so that another one lags behind.
    mgrMerge.record.maxLevel[DRESS] = 3;
  });
  await enter();
  await advance(1);
  expect(mergeScreen().selectedType).toBe(WING);
  // The same screen stays open, and the message alone changes the board.
  mergeScreen().sendMsg('MSG_DAILY_GUIDE_TO_MERGE', { partType: SHOE });
  await advance(2);
  expect(mergeScreen().selectedType).toBe(SHOE);
});

test('a notice for a high level leads to the board that is nearest to it', async () => {
  await startRich(() => {
    // The shoe board is raised above the others, which makes it the nearest to the level asked
    // for.
    mgrMerge.record.maxLevel[SHOE] = 4;
  });
  goToTask(mgrPlayer, mgrCfg.get('achievement_db', 23001), QuestType.daily);
  await until(() => isOpen('vMergeDialog'));
  await advance(2);
  expect(mergeScreen().selectedType).toBe(SHOE);
});

test('the card of a new part holds everything up, and in auto merge she puts it on', async () => {
  await startRich(() => layItems(DRESS, 2, 2, 1, 1, 1, 1));
  await enter(DRESS);
  mgrPlayer._setItemAmount(Const.ITEM_ID_FREE_AUTO_MERGE_COUNT, 1);
  await press('CC_buttonAutoMerge');
  await advance(3);
  const { autoMerge } = mergeScreen();
  // Read while the card lies above, for an exact comparison after three more seconds.
  const left = autoMerge.autoMergeRemainTime;
  // a second merge had begun before the card came
  expect([isOpen('vGotMergedItemDialog'), board(6)]).toEqual([true, [0, 3, 0, 2, 1, 1]]);
  await advance(3);
  expect(autoMerge.autoMergeRemainTime).toBe(left);
  // The card needs 1.4 s to fly back, and the merging goes on after that.
  await press('vGotMergedItemDialog/CC_buttonClose');
  await advance(3);
  // Cells 5 and 6 give level 2, which merges with cell 4 to level 3 in cell 6.
  expect([autoMerge.pauses.isPaused, board(6)]).toEqual([false, [0, 3, 0, 0, 0, 3]]);
  expect(dialogNamed('vHudDialog').structAvatar.getPartId(DRESS)).toBe(12003);
});

test('a gift by video: its six items jump onto the board', async () => {
  await startRich(() => {
    layItems(DRESS, 2);
    mgrMerge.record.maxLevel[DRESS] = 4;
  });
  await enter(DRESS);
  const at = mergeScreen().gifts.__geneNewGift();
  await advance(1);
  await tap(cellPlace(at));
  await advance(1);
  await press('vLucklyGiftDialog/CC_buttonOpenAd');
  await advance(4);
  expect(isOpen('vLucklyGiftDialog')).toBe(false);
  // The item laid at the start and the gift's six make seven.
  expect(board(12).filter((level) => level > 0)).toHaveLength(7);
  expect(shown(12)).toEqual(board(12));
  expect(
    board(12).every((_, i) => item(i + 1).scale === 1 && !mergeScreen().board.isMergeDisabled(i + 1)),
  ).toBe(true);
});

test('a buy level or a cell that a video pays belongs to the board that asked for it', async () => {
  await startRich(() => {
    mgrMerge.record.maxLevel[DRESS] = 8;
    mgrCop.setRemoteValue('ad_video_free_unlock_buy_level_ratio', 100);
  });
  await enter(DRESS);
  // Both videos are accepted here and paid by hand further down.
  const video = vi.spyOn(mgrAd, 'triggerAdEvent').mockReturnValue(true);
  // whether one is offered is up to chance
  const offered = vi.spyOn(mgrAd, 'isAdEventHasChanceTrigger').mockReturnValue(true);
  onTestFinished(() => {
    video.mockRestore();
    offered.mockRestore();
  });
  await press('CC_buttonUpgradeBuyLevel');
  await press('vPromptBuyMergeLevelDialog/CC_button2');
  await tap(cellPlace(14));
  await advance(1);
  await press('vPromptUnlockMergeSoilDialog/CC_button2');
  // Changes the board before either video has paid.
  await press('vMergeDialog/CC_buttonWing');
  await advance(1);
  // Each call is answered with its own data, while the wing board is showing.
  for (const [adEventId, userData] of video.mock.calls)
    mergeScreen().sendMsg('MSG_AD_EVENT_SUCCESSD', { adEventId, userData });
  // The dress board gets both, and the wing board keeps buy level 1 and a locked cell.
  expect([DRESS, WING].map((type) => [mgrMerge.getBuyLevel(type), mgrMerge.isSoilUnlock(type, 14)])).toEqual([
    [2, true],
    [1, false],
  ]);
});

// The place is a function, since the button and the cell exist only once the board is open.
test.each([
  ['a buy level', () => mergeScreen().buttonUpgradeBuyLevel.node, 'vPromptBuyMergeLevelDialog'],
  ['a cell', () => cellPlace(14), 'vPromptUnlockMergeSoilDialog'],
])('%s that a late video brings while she is asked for gold costs none', async (_, place, prompt) => {
  await startRich(() => {
    mgrMerge.record.maxLevel[DRESS] = 12;
  });
  await enter(DRESS);
  vi.spyOn(mgrAd, 'isAdEventHasChanceTrigger').mockReturnValue(true);
  const { answer } = slowHost();
  const ask = async () => {
    await tap(place());
    await advance(1);
  };
  await ask();
  await press(`${prompt}/CC_button2`);
  // the button to give up comes after a while
  await advance(3);
  await press('vAdWaitingDialog/CC_button1');
  // Asks a second time after the first video was given up, so a new prompt is open when the late
  // answer comes.
  await ask();
  const before = gold();
  answer();
  await press(`${prompt}/CC_button1`);
  // Buy level 1 and a locked cell add up to 1. Either round adds one, as 2 + 0 or 1 + 1, so 2
  // means that the video paid once and the gold button added nothing.
  expect([gold() - before, mgrMerge.getBuyLevel(DRESS) + Number(mgrMerge.isSoilUnlock(DRESS, 14))]).toEqual([
    0, 2,
  ]);
});

test('when she first leaves the boards a desktop shortcut is offered, once, and rewarded', async () => {
  await startRich();
  // Takes back what startRich has set, as this test is about the offer.
  mgrPlayer.bAutoInstallPoped = false;
  const diamonds = mgrPlayer.getItemAmount(Const.ITEM_ID_RMB);
  await enter(DRESS);
  await tap(BESIDE_BOARD);
  await advance(2);
  await press('vShortCutShowDialog/CC_buttonShare');
  await advance(2);
  expect(mgrPlayer.getItemAmount(Const.ITEM_ID_RMB) - diamonds).toBe(50);
  await press('vGotCoinDialog/CC_buttonClose');
  // Leaves a second time, when the offer must not come again.
  await enter(DRESS);
  await tap(BESIDE_BOARD);
  await advance(2);
  expect([isOpen('vMergeDialog'), isOpen('vShortCutShowDialog')]).toEqual([false, false]);
});
