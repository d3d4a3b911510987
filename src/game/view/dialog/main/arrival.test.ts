/*
 * Plays arrivals on the main screen in a simulated game and checks what the player sees and in
 * which order: the screen's own steps, ads, tutorials, the gold earned while away, the weekly
 * reward and the host's recommendations. Time moves only as the tests tell it to, with frames run
 * by advance() and jumps made by sleep() or travel, so each wait is part of what is being tested.
 * Spies on the managers count the calls that leave no trace on screen.
 */
import { describe, expect, test, vi } from 'vitest';
import { systemEvents } from '#engine/events';
import { nodesNamed } from '#engine/input/reach';
import { world } from '#engine/scene/world';
import { Const, CPartType, QuestState } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrOfflineCollection } from '#game/manager/contest/mgrOfflineCollection';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { grantItems } from '#game/manager/core/player/grantItems';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { mgrAlertRouter } from '#game/manager/main/mgrAlertRouter';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { views } from '#game/registry';
import { sleep } from '#harness/engine';
import { advance, dialogNamed, FRAME, isShown, press, startGame, tap, travel } from '#harness/game';
import { keepAway } from '#harness/network';
import { isOpen, owned, seeRewards, startAgain, until } from '#harness/player';

/**
 * Id of an achievement; the name of its item in the list of notices ends with the same number.
 */
const FIRST_NOTICE = 12101;
/**
 * Looked up anew at each call, because an arrival can put another main screen in place of the old
 * one.
 */
const hud = () => dialogNamed('vHudDialog');

/** Notes what happens as the main screen comes in, each with the seconds since it has opened. */
const watchArrival = () => {
  const steps: [step: string, time: number][] = [];
  // This clock advances only in play(). Time spent in a bare advance() would be missing from the
  // noted times.
  let [now, opened] = [0, 0];
  const note = (step: string) => () => void steps.push([step, Math.round((now - opened) * 10) / 10]);
  vi.spyOn(mgrStatics, 'statisCommonEvent').mockImplementation((id) => {
    // This event marks the opening of the main screen: it sets time zero and empties the list in
    // place, so the array a test already holds shows the latest arrival only.
    if (id !== 47002) return;
    opened = now;
    steps.length = 0;
  });
  vi.spyOn(mgrSdk, 'getShortcutState').mockImplementation(note('init'));
  // The real router does not run, so no pop-up of its own gets in the way of the steps.
  vi.spyOn(mgrAlertRouter, 'tryAlertView').mockImplementation(note('router'));
  // An ad is noted under its own id, which is why 'int_back_to_hud_dialog' appears among the
  // steps.
  vi.spyOn(mgrAd, 'triggerAdEvent').mockImplementation((id) => note(id)() as undefined);
  systemEvents.on('MSG_GUIDE_POINT', ({ id }) => id.endsWith('Finish') && note('guide')());
  const seen = new Set<string>();
  // Notes a state when it becomes true, not on every frame it lasts. Once the mask is back, 'free'
  // leaves the set and can be noted again the next time. Should both become true in the same
  // frame, 'ready' is noted first.
  const state = () => {
    const screen = hud();
    if (!screen?.nodeMask) return;
    const is = { ready: screen.bCompleteActionIn, free: !screen.nodeMask.active };
    for (const [step, bNow] of Object.entries(is)) {
      if (bNow && !seen.has(step)) note(step)();
      if (bNow) seen.add(step);
      else seen.delete(step);
    }
  };
  const play = async (seconds: number) => {
    for (let left = seconds; left > 0; left -= FRAME) {
      await advance(FRAME);
      // Added after the frame, so what a spy notes during the frame has the time at its start, and
      // what state() finds has the time at its end. Rounding to tenths hides the difference in
      // most places.
      now += FRAME;
      state();
    }
  };
  return { play, steps };
};

test('on a slow device, too, the income appears only once the purse above it stands', async () => {
  await startGame();
  await advance(2);
  mgrDirector.warpDialogWithEffect('vHudDialog');
  const seen = new Set<number>();
  for (let frame = 0; frame < 300; frame++) {
    // Makes every frame late by 0.05 seconds, as on a slow device.
    sleep(0.05);
    await advance(FRAME);
    const screen = hud();
    // Heights of the title bar are gathered only while the income can be seen. Had it appeared
    // with the bar still moving, the set would hold several heights; had it not appeared at all,
    // the set would be empty. Both fail the comparison with the final height.
    if (screen?.nodeTitleBar && nodesNamed('CC_nodeOutputInfo').at(-1)?.opacity)
      seen.add(Math.round(screen.nodeTitleBar.toWorld().y));
  }
  expect([...seen]).toEqual([Math.round(hud().nodeTitleBar.toWorld().y)]);
});

test('each step of an arrival has its time; coming back from elsewhere takes longer', async () => {
  await startGame({ guide: true });
  const { play, steps } = watchArrival();
  mgrDirector.warpDialogWithEffect('vHudDialog');
  await play(6);
  // Times in seconds since the opening. The mask goes at 2, and the screen has finished coming in
  // shortly after.
  expect(steps).toEqual([
    ['init', 0.5],
    ['int_back_to_hud_dialog', 0.5],
    ['guide', 1],
    ['router', 1],
    ['free', 2],
    ['ready', 2.2],
  ]);
  // Arriving from the splash screen has no transition to wait for: the first steps come at once,
  // and no ad for coming back is among them.
  mgrDirector.openDialog('vHudDialog', { bFromSplash: true }, true);
  await play(6);
  expect(steps).toEqual([
    ['init', 0],
    ['guide', 0],
    ['router', 0],
    ['free', 0],
    ['ready', 1],
  ]);
});

test('a full-screen ad waits while the question whether to leave is open', async () => {
  const { host } = await startGame();
  const { play, steps } = watchArrival();
  mgrDirector.openDialog('vHudDialog', null, true);
  await play(0.2);
  // The back key is pressed 0.2 seconds in, before the ad is due, and opens the question.
  host.events.emit('back');
  await play(2);
  const isAsked = () => steps.some(([step]) => step === 'int_back_to_hud_dialog');
  // Read before the answer is given: two seconds have passed without the ad, and it follows only
  // after the question is answered.
  const before = isAsked();
  await press('vPromptDialog/CC_button1');
  await play(1);
  expect([before, isAsked()]).toEqual([false, true]);
});

test('sent to a dialog, she sees that, and neither a tutorial nor a pop-up', async () => {
  await startGame({ guide: true });
  const { play, steps } = watchArrival();
  const fOnDialogClose = vi.fn();
  mgrDirector.warpDialogWithEffect('vHudDialog', {
    gotoNextDialogName: 'vSignDialog',
    gotoNextDialogContext: { fOnDialogClose },
  });
  await play(6);
  // Compared with a plain arrival, 'guide' and 'router' are missing; the ad and the screen's own
  // steps still come.
  expect([isShown('vSignDialog'), steps.map(([step]) => step)]).toEqual([
    true,
    ['init', 'int_back_to_hud_dialog', 'free', 'ready'],
  ]);
  // Spied on only now, so that the single call expected below comes from closing the dialog and
  // not from the arrival.
  const recommend = vi.spyOn(mgrSdk, 'openCrossRecommend');
  await press('vSignDialog/CC_buttonClose');
  expect([fOnDialogClose.mock.calls.length, recommend.mock.calls.length]).toEqual([1, 1]);
});

test('when the notices open after a stage, no second purse is seen moving below theirs', async () => {
  await startGame();
  await advance(2);
  mgrDirector.warpDialogWithEffect('vHudDialog', { gotoNextDialogName: 'vDailyQuestDialog' });
  const seen = new Set<number>();
  for (let time = 0; time < 6; time += FRAME) {
    await advance(FRAME);
    const purse = hud()?.nodeTitleBar;
    // The purse is measured only while the notices are shown and it is visible itself. A single
    // height, equal to the final one, means that it did not move under them.
    if (isShown('vDailyQuestDialog') && purse?.opacity) seen.add(Math.round(purse.toWorld().y));
  }
  expect([...seen]).toEqual([Math.round(hud().nodeTitleBar.toWorld().y)]);
});

test('a reward that came on the way home is seen before the notices, which take taps after it', async () => {
  await startGame();
  await advance(2);
  // Finished beforehand, so that the notice has a reward to collect later in the test.
  mgrAchievement.getQuestAchievement(FIRST_NOTICE)!.setState(QuestState.finished);
  mgrDirector.warpDialogWithEffect('vHudDialog', { gotoNextDialogName: 'vDailyQuestDialog' });
  await advance(0.5);
  // Comes half a second after leaving, while the way home is still under way.
  grantItems([{ itemId: Const.ITEM_ID_GOLD, amount: 5 }], '测试');
  await advance(6);
  expect([isShown('vGotCoinDialog'), isShown('vDailyQuestDialog')]).toEqual([true, false]);
  await seeRewards();
  // Collecting from the list and then closing it shows that the notices react to taps, and are not
  // just visible, once the reward is gone.
  await press(`vDailyQuestListItem${FIRST_NOTICE}/CC_buttonReward`);
  await advance(3);
  await press('vDailyQuestDialog/CC_buttonClose');
  expect(isOpen('vDailyQuestDialog')).toBe(false);
});

describe('when the game starts', () => {
  // A dress merged to level 2 is enough for the gold to be offered; at level 1 the beginner's test
  // below expects none. The router is silenced so that other pop-ups do not mix in.
  const arrive = async () => {
    await startGame();
    await advance(3);
    mgrMerge.record.maxLevel[CPartType.DRESS] = 2;
    vi.spyOn(mgrAlertRouter, 'tryAlertView').mockReturnValue();
  };
  // Opens the main screen once more without the transition. What is offered depends on the
  // context: with bFromSplash it counts as a start of the game.
  const again = async (context: object) => {
    mgrDirector.openDialog('vHudDialog', context, true);
    await advance(3);
  };

  test('the gold of the boards is offered first, then the reward of the week', async () => {
    await arrive();
    const opened = vi.spyOn(mgrDirector, 'warpDialogWithSmallEffect');
    // Bound before the spy is set, as the replacement would otherwise call itself without end.
    const get = views.get.bind(views);
    vi.spyOn(views, 'get').mockImplementation((name) =>
      get(name === 'vPvpDailyRewardDialog' ? 'vAgeTipDialog' : name),
    );
    const names = () => opened.mock.calls.map(([name]) => name);
    mgrMerge.offlineRewardData = { total: 500, time: 600 };
    // An arrival without bFromSplash offers nothing here and leaves the waiting gold untouched.
    await again({});
    expect([names(), mgrMerge.offlineRewardData]).toEqual([[], { total: 500, time: 600 }]);
    vi.spyOn(mgrOfflinePvp, 'getLastWeekRank').mockReturnValue(3);
    await again({ bFromSplash: true });
    expect(names()).toEqual(['vOfflineRewardDialog']);
    const gold = owned(Const.ITEM_ID_GOLD);
    await press('vOfflineRewardDialog/CC_buttonReward');
    // not while the gold is flying into the purse
    expect(names()).toEqual(['vOfflineRewardDialog']);
    await advance(1.5);
    // nor does a pop-up name it again
    expect([owned(Const.ITEM_ID_GOLD) - gold, isShown('vGotCoinDialog')]).toEqual([500, false]);
    expect(names()).toEqual(['vOfflineRewardDialog', 'vPvpDailyRewardDialog']);
    // also when there is no gold
    await again({ bFromSplash: true });
    // The gold has been paid by now, so the third entry is the weekly reward on its own.
    expect(names()).toHaveLength(3);
  });

  test('whenever she closes a reward that lies over it, no pop-up opens below the gold of the boards', async () => {
    await arrive();
    const opened: unknown[] = [];
    // Each round closes the reward one frame later than the last, from 2 seconds up to 2 seconds
    // and 11 frames, to catch a gap that is open for a single frame only.
    for (let frames = 0; frames < 12; frames++) {
      mgrMerge.offlineRewardData = { total: 500, time: 600 };
      mgrDirector.openDialog('vHudDialog', { bFromSplash: true }, true);
      grantItems([{ itemId: Const.ITEM_ID_GOLD, amount: 5 }], '测试');
      await advance(2 + frames * FRAME);
      mgrMerge.sendMsg('MSG_OFFLINE_REWARD_WAITS');
      // Forgets the calls made so far, so that only those between closing the reward and the
      // showing of the gold are gathered.
      vi.mocked(mgrAlertRouter.tryAlertView).mockClear();
      await press('vGotCoinDialog/CC_buttonClose');
      await until(() => isShown('vOfflineRewardDialog'));
      opened.push(...vi.mocked(mgrAlertRouter.tryAlertView).mock.calls);
      await press('vOfflineRewardDialog/CC_buttonReward');
      await advance(2);
    }
    expect(opened).toEqual([]);
  });

  test.each([
    ['a door that she opens', 'CC_buttonSetting', 'vSettingDialog'],
    ['the way to the town', 'CC_buttonSmallGame', 'vSmallGameMainDialog'],
  ])('while the gold flies %s is not covered by the reward of the week', async (_, door, screen) => {
    await arrive();
    mgrPlayer.setName('小汐');
    vi.spyOn(mgrOfflinePvp, 'getLastWeekRank').mockReturnValue(3);
    mgrMerge.offlineRewardData = { total: 500, time: 600 };
    await again({ bFromSplash: true });
    // Set after the gold's dialog has opened, so the list holds only what opens from here on.
    const opened = vi.spyOn(mgrDirector, 'warpDialogWithSmallEffect');
    await press('vOfflineRewardDialog/CC_buttonReward');
    // Pressed straight after the gold was collected, while it is still on its way to the purse.
    await press(door);
    await until(() => isShown(screen));
    await advance(2);
    expect(opened.mock.calls.map(([name]) => name)).not.toContain('vPvpDailyRewardDialog');
    // it waits until she is back
    await press(`${screen}/CC_buttonClose`);
    await until(() => isShown('vPvpDailyRewardDialog'), 10);
  });

  test('a stage that still owes its rewards pays first: she sees them before the gold of the boards', async () => {
    const device = await startGame({ income: true });
    await advance(3);
    mgrPlayer.setName('小汐');
    mgrMerge.record.maxLevel[CPartType.DRESS] = 2;
    // The level has to be saved, since the game is started again on the same device further down.
    mgrMerge.saveRecord();
    // the page is closed before the result screen has paid
    mgrStage.finishStage(1, 999);
    await advance(1);
    device.host.hide();
    // An hour away from the game, so that gold has gathered by the next start.
    sleep(3600);
    await startAgain(device, { income: true });
    await advance(2);
    expect(isOpen('vOfflineRewardDialog')).toBe(false);
    // Both rewards of the unpaid stage are seen first; the gold's dialog shows only after the last
    // of them is closed.
    expect(await seeRewards()).toHaveLength(2);
    expect(isShown('vOfflineRewardDialog')).toBe(true);
  });

  test('who has merged nothing but shoes on her first day is welcomed with gold on the second', async () => {
    const device = await startGame({ income: true });
    mgrPlayer.setName('小汐');
    // Shoes alone count as well: the gold does not depend on a merged dress.
    mgrMerge.record.maxLevel[CPartType.SHOE] = 2;
    mgrMerge.saveRecord();
    await advance(1);
    device.host.hide();
    travel.toNextDay();
    await startAgain(device, { income: true });
    await advance(3);
    expect(isShown('vOfflineRewardDialog')).toBe(true);
  });

  test('other pop-ups wait for this gold; after her first night 咕咕 explains what it is for', async () => {
    await startGame({ guide: true });
    await advance(3);
    // The first lessons are marked as done and the running one is cancelled, so that a lesson
    // found later can only have been started by the gold.
    mgrGuide.trySetGuideComplete(1, 2);
    mgrGuide.trySetGuideComplete(2, 0);
    mgrGuide.cancelGuide();
    mgrMerge.record.maxLevel[CPartType.DRESS] = 2;
    const router = vi.spyOn(mgrAlertRouter, 'tryAlertView').mockReturnValue();
    // One night of eight hours. Returns how often the router was asked before and after the gold
    // was collected, and which lesson is active then.
    const night = async () => {
      router.mockClear();
      mgrMerge.offlineRewardData = { total: 500, time: 8 * 3600 };
      await again({ bFromSplash: true });
      const before = router.mock.calls.length;
      await press('vOfflineRewardDialog/CC_buttonReward');
      await seeRewards();
      return { before, after: router.mock.calls.length, lesson: mgrGuide.activeGuideId };
    };
    // No pop-up is tried before the gold is taken and exactly one attempt follows it. The lesson
    // starts on the first night; the second night below expects none.
    expect(await night()).toEqual({ before: 0, after: 1, lesson: '16' });
    await press('CC_buttonDailyQuest');
    await advance(1);
    await press('vDailyQuestDialog/CC_buttonClose');
    expect(await night()).toEqual({ before: 0, after: 1, lesson: null });
  });

  test('the gold is kept for her next arrival when its dialog does not come over the network', async () => {
    await arrive();
    keepAway('vOfflineRewardDialog');
    const gold = { total: 500, time: 600 };
    // The same gold stands as waiting and as unpaid in the record. When the dialog fails to load
    // it must still be there, or the player would lose it.
    mgrMerge.offlineRewardData = mgrMerge.record.unpaidOfflineReward = gold;
    await again({ bFromSplash: true });
    expect([isShown('vOfflineRewardDialog'), mgrMerge.offlineRewardData]).toEqual([false, gold]);
  });

  test('both are also offered when the phone wakes or a new week begins, once nothing else is open', async () => {
    await arrive();
    mgrPlayer.setName('小汐');
    // A fixed output makes sure that time away brings gold, whatever stands on the boards.
    vi.spyOn(mgrMerge, '__getUnitOutput').mockReturnValue(10);
    await press('CC_buttonSetting');
    sleep(2 * 3600);
    await advance(2);
    // The settings are open, so the gold has to wait although two hours have passed.
    expect(isShown('vOfflineRewardDialog')).toBe(false);
    await press('vSettingDialog/CC_buttonClose');
    await advance(1);
    await press('vOfflineRewardDialog/CC_buttonReward');
    await advance(2);

    mgrOfflineCollection.updatePlayerCollection();
    // The jump to Sunday earns gold too, so that dialog comes first again and the weekly reward
    // after it.
    travel.toNextSunday();
    await advance(2);
    await press('vOfflineRewardDialog/CC_buttonReward');
    await advance(2);
    expect(isShown('vPvpDailyRewardDialog')).toBe(true);
  });

  test('what came while she was elsewhere is offered when she is home: the gold of the night, the reward of the week', async () => {
    await arrive();
    mgrPlayer.setName('小汐');
    vi.spyOn(mgrMerge, '__getUnitOutput').mockReturnValue(10);
    mgrDirector.warpDialogWithEffect('vStageDialog');
    await advance(3);
    sleep(8 * 3600);
    await advance(2);
    // as after each stage
    mgrDirector.goHome({ gotoNextDialogName: 'vDailyQuestDialog' });
    // Home with the notices on top: they are closed first, and only then is the gold offered.
    await advance(4);
    await press('vDailyQuestDialog/CC_buttonClose');
    await advance(1);
    await press('vOfflineRewardDialog/CC_buttonReward');

    mgrOfflineCollection.updatePlayerCollection();
    mgrDirector.warpDialogWithEffect('vStageDialog');
    await advance(3);
    travel.toNextSunday();
    await advance(2);
    // This time no dialog is named for the arrival, so the gold comes without a tap in between.
    mgrDirector.goHome();
    await advance(4);
    await press('vOfflineRewardDialog/CC_buttonReward');
    await advance(2);
    expect(isShown('vPvpDailyRewardDialog')).toBe(true);
  });

  test('she says hello; a beginner is offered no gold yet', async () => {
    await arrive();
    mgrMerge.record.maxLevel[CPartType.DRESS] = 1;
    mgrMerge.offlineRewardData = { total: 500, time: 600 };
    const sound = vi.spyOn(mgrSound, 'play');
    await again({ bFromSplash: true });
    expect(isShown('vOfflineRewardDialog')).toBe(false);
    // Either of the two sounds will do as a greeting, but exactly one of them must be played.
    const greetings = sound.mock.calls.filter(([id]) => id === 708 || id === 709);
    expect(greetings).toHaveLength(1);
  });
});

test('the 3D room shows as long as any main screen is open', async () => {
  await startGame();
  const room = world.find('Stage3DRoot/Stage3DRootContent/CC_nodeHudMap')!;
  const balloons = world.find('Stage3DRoot/Stage3DRootContent/CC_nodeBalloonSpine')!;
  const look = () => ({
    room: room.active,
    balloons: balloons.childrenCount,
    heroines: nodesNamed('CC_nodeAvatarBase').length,
  });
  expect(look()).toEqual({ room: true, balloons: 1, heroines: 1 });
  mgrDirector.openDialog('vHudDialog', {}, true);
  await advance(2);
  // A second main screen has replaced the first. The counts stay at 1, so neither the balloons nor
  // the heroine is doubled, and closing the old screen has not hidden the room.
  expect(look()).toEqual({ room: true, balloons: 1, heroines: 1 });
  mgrDirector.warpDialogWithEffect('vStageDialog');
  await advance(3);
  // The number of heroines is left out here; away from the main screen only the room and the
  // balloons are checked.
  expect(look()).toMatchObject({ room: false, balloons: 0 });
  mgrDirector.warpDialogWithEffect('vHudDialog');
  await advance(3);
  expect(look()).toEqual({ room: true, balloons: 1, heroines: 1 });
});

test('the doors are laid out at most once a frame, and not when only gold changes', async () => {
  await startGame();
  await advance(3);
  const layout = vi.spyOn(hud(), 'layoutButtons');
  const change = async (itemId: number) => {
    for (let i = 0; i < 5; i++) mgrPlayer.addItemAmount(itemId, 1);
    await advance(2 * FRAME);
    // The spy is not reset, so this is the total so far. Gold gives 0, then five changes of the
    // other currency within one frame add a single layout, which makes 1.
    return layout.mock.calls.length;
  };
  expect([await change(Const.ITEM_ID_GOLD), await change(Const.ITEM_ID_RMB)]).toEqual([0, 1]);
});

test("a notice leads to its stage, and the host's recommendations stay away until she is back", async () => {
  await startGame();
  await advance(3);
  await press('CC_buttonDailyQuest');
  await advance(3);
  const recommend = vi.spyOn(mgrSdk, 'openCrossRecommend');
  await press('vDailyQuestListItem12101/CC_buttonGo');
  await advance(2);
  // The notices have closed on the way to the stage, yet the recommendations are not asked for in
  // between.
  expect([isShown('vPreviewDialog'), recommend.mock.calls.length]).toEqual([true, 0]);
  await press('vPreviewDialog/CC_buttonClose');
  expect(recommend).toHaveBeenCalledOnce();
  await press('CC_buttonBox');
  expect(mgrSdk.bCrossRecommends).toBe(false);
  // A tap beside the box closes it. The count of 2 is the total: one for returning from the stage
  // and one for this.
  await tap({ x: 300, y: 100 });
  expect([mgrSdk.bCrossRecommends, recommend.mock.calls.length]).toEqual([true, 2]);
});

test.each([
  ['Jigsaw', 'vJigsawDialog'],
  ['CardLottery', 'vCardLotteryDialog'],
  ['SuitCard', 'vSuitPropagateCardDialog'],
])("the host's recommendations make room for what the door %s opens, and come back", async (door, dialog) => {
  await startGame();
  await advance(3);
  // Checked first, as the later comparison would mean little if they had been off from the start.
  expect(mgrSdk.bCrossRecommends).toBe(true);
  await press(`CC_button${door}`);
  await advance(2);
  expect([isShown(dialog), mgrSdk.bCrossRecommends]).toEqual([true, false]);
  await press(`${dialog}/CC_buttonClose`);
  await advance(1);
  expect([isShown(dialog), mgrSdk.bCrossRecommends]).toEqual([false, true]);
});

test("the host's recommendations stay away from the concert's poster to its end", async () => {
  await startGame();
  await advance(3);
  const recommend = vi.spyOn(mgrSdk, 'openCrossRecommend');
  await press('CC_buttonConcert');
  await press('vConcertPosterDialog/CC_buttonGo');
  await advance(1);
  // Between the poster and the concert no dialog may seem to be the last one closed: the count of
  // 0 shows that the recommendations did not flash up for a moment.
  expect({
    concert: isShown('vConcertDialog'),
    recommends: mgrSdk.bCrossRecommends,
    asked: recommend.mock.calls.length,
  }).toEqual({ concert: true, recommends: false, asked: 0 });
  await press('vConcertDialog/CC_buttonClose');
  // One call for the whole trip, made when the concert closes.
  expect([mgrSdk.bCrossRecommends, recommend.mock.calls.length]).toEqual([true, 1]);
});
