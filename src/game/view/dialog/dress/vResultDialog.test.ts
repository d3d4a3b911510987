/*
 * Plays the result screen from the dressing of the avatar to the way home, for passes, failures,
 * videos, sharing and restarts. The helpers open the screen at its first phase and advance the
 * game frame by frame until a given one, so that durations can be checked along with what is shown
 * and owned. Outfits from the sample decide between pass and failure, and each test starts its own
 * game.
 */
import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { Skeleton } from '#engine/animation';
import { systemEvents } from '#engine/events';
import { Color } from '#engine/math';
import { toColor } from '#engine/ui/color';
import { Light } from '#engine/ui/Light';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrStage } from '#game/manager/dress/mgrStage';
import type { ResultContext } from '#game/manager/dress/StageRoom';
import { vAvatar } from '#game/view/node/dress/vAvatar';
import { advance, dialogNamed, FRAME, isShown, startGame, tap, textOf } from '#harness/game';
import { owned, startAgain } from '#harness/player';
import { hintedShopItem } from './result/hint';
import { scoreSteps } from './result/ScoreCount';
import { handIn } from './vResultDialog.sample';

const STAGE = 6;
const DIAMONDS = 1;
/**
 * State numbers of the screen in the order in which they come. SHARE is also where a failure ends
 * up.
 */
const [ADD_SCORE, RATING, REWARD, SHARE] = [5, 6, 7, 9];

/**
 * Looked up anew at every call, since a test may close the screen and open another.
 */
const screen = () => dialogNamed('vResultDialog');
const prize = (): number => mgrCfg.get('stage_db', STAGE, 'firstRewardPartId');

/** Waits until the screen has reached a phase, and returns the seconds that it took. */
const reachPhase = async (state: number, limit = 40): Promise<number> => {
  // The result is exact to one frame, and 0 if the phase has already been reached.
  for (let seconds = 0; seconds < limit; seconds += FRAME) {
    if (screen().getState() === state) return seconds;
    await advance(FRAME);
  }
  throw new Error(`the screen stays in phase ${screen().getState()}`);
};

/** Opens the screen, and stops in the frame in which it begins. */
const show = async (context: ResultContext): Promise<void> => {
  // Opening at once and stopping at state 1 gives every test the same starting point for its
  // times.
  mgrDirector.openDialog('vResultDialog', { ...context, bImmediately: true });
  while (screen()?.getState() !== 1) await advance(FRAME);
};

/**
 * Waits for the tip to come up, closes it, and leaves time for what follows it. The button is
 * named without its dialog.
 */
const closeTip = async (name: string): Promise<void> => {
  await advance(1);
  expect(isShown(name)).toBe(true);
  await tap('CC_buttonClose');
  await advance(0.5);
};

describe('the score is counted up in six whole steps', () => {
  test.each([0, 1, 5, 6, 7, 11, 12, 38, 1234, -5])('%i', async (total) => {
    await startGame();
    // Repeated, so that a split which differs from call to call is held to the same rules.
    for (let i = 0; i < 50; i++) {
      const steps = scoreSteps(total);
      expect(steps).toHaveLength(6);
      // A total below six leaves some steps at zero: 1 can only be split into a single 1 and five
      // zeros.
      expect(steps.every(Number.isInteger)).toBe(true);
      expect(steps.reduce((sum, step) => sum + step)).toBe(total);
      // The negative total has to add up too, but its steps may go below zero.
      if (total >= 0) expect(Math.min(...steps)).toBeGreaterThanOrEqual(0);
    }
  });
});

test('she looks at the clothes that come, answers each as it lands, and waits with folded hands', async () => {
  await startGame();
  await show(handIn('good'));
  const { viewAvatar, partIds } = screen();
  // Movements are sampled once a frame and noted only on a change. Two neighbouring parts with the
  // same answer would therefore merge into one entry.
  const seen: string[] = [];
  while (screen().getState() !== RATING) {
    const name = viewAvatar.getComponentInChildren(Skeleton)?.getCurrent(0)?.movement.name;
    if (name && name !== seen.at(-1)) seen.push(name);
    await advance(FRAME);
  }
  const answers = partIds.map((id) => mgrCfg.get('cosmetic_part_db', id).typeData.answerMov);
  // With enough different answers, a wrong order cannot pass unnoticed below.
  expect(new Set(answers).size).toBeGreaterThan(4);
  expect(seen).toEqual(['mov_1', 'mov_22', ...answers, 'mov_23']);
});

test.each([
  ['good', true],
  ['bad', false],
] as const)('the hall after a %s outfit lights her up: %s', async (outfit, bLit) => {
  await startGame();
  await show(handIn(outfit));
  const light = screen().nodeAvatar.getComponent(Light)!;
  // Kept from the start, to show that her light is untouched until the rating begins.
  const { color, above } = light;
  await reachPhase(RATING);
  expect([light.color, light.above]).toEqual([color, above]);
  // the lamps have met on her
  const { nodeSpotlight1, nodeSpotlight2, nodePool } = screen();
  // The two lamps lean towards each other by the same angle.
  expect(nodeSpotlight1.angle).toBeCloseTo(-nodeSpotlight2.angle);
  expect(nodePool.opacity).toBeGreaterThan(200);
  await advance(1);
  // One second into the rating the light has changed for the good outfit and is still the old one
  // for the bad.
  expect([light.color === color, light.above === above]).toEqual([!bLit, !bLit]);
  if (bLit) expect(toColor(light.above)).toEqual(Color.WHITE);
  expect(screen().nodeBeam.opacity > 0).toBe(bLit);
});

test('on a long phone the camera comes closer while the score counts, and no larger pictures are needed', async () => {
  const { host } = await startGame();
  host.resize(360, 800, 2);
  await show(handIn('good'));
  const look = () => {
    const skeleton = screen().viewAvatar.getComponentInChildren(Skeleton)!;
    // The vertical scale in the world tells how large she appears, while closeUps tells whether
    // other pictures were fetched for her.
    return { high: skeleton.node.worldMatrix().d, closeUps: skeleton.puppet.rig.closeUps };
  };
  await reachPhase(ADD_SCORE);
  const before = look();
  await reachPhase(RATING);
  // She has to grow by more than a tenth between the two phases, with the same close-ups as
  // before.
  expect(look().high / before.high).toBeGreaterThan(1.1);
  expect(look().closeUps).toBe(before.closeUps);
});

test('a pass: she is dressed, the score counted, the reward doubled by a video; the stages follow', async () => {
  await startGame();
  const diamonds = owned(DIAMONDS);
  const context = handIn('good');
  await show(context);
  const { structAvatar, partIds } = screen();
  expect(partIds).toHaveLength(6);
  // The screen begins with her undressed and puts the parts on one after another.
  expect(structAvatar.isPartUsed(partIds[0]!)).toBe(false);
  // The parts add up to 5.38 seconds: a first second, five gaps of 0.6 between six parts, and the
  // closing moves. Precision 0 allows half a second either way.
  expect(await reachPhase(ADD_SCORE)).toBeCloseTo(1 + 5 * 0.6 + 0.16 + 0.6 + 0.62, 0);
  expect(structAvatar.getUsedPartIds()).toEqual(context.structAvatar.getUsedPartIds());
  expect(textOf('CC_labelScore')).toBe('0');
  expect(await reachPhase(RATING)).toBeCloseTo(2.7, 1);
  expect(textOf('CC_labelScore')).toBe(String(context.stageResult.score));
  expect([isShown('CC_nodeStageYes'), isShown('CC_nodeStageNo')]).toEqual([true, false]);

  await reachPhase(REWARD);
  await advance(0.5);
  // Reaching the reward phase pays nothing yet; the payment waits for her choice about the video.
  expect(owned(DIAMONDS)).toBe(diamonds);
  await tap('CC_buttonVideo');
  await advance(1);
  // The plain reward is 30, and the video makes it 60.
  expect(owned(DIAMONDS)).toBe(diamonds + 60);
  expect(textOf('CC_labelAmount')).toBe('60');
  await closeTip('vGotCoinDialog');
  // The part is owned and nothing is left unpaid while its tip is still open, so closing the game
  // at that point loses nothing.
  expect([owned(prize()), mgrStage.record.unpaidRewards]).toEqual([1, {}]);
  await closeTip('vGotItemDialog');
  expect(screen().getState()).toBe(SHARE);
  await advance(1);
  expect([isShown('CC_nodeShare'), isShown('CC_buttonConfirm')]).toEqual([true, false]);

  await tap('CC_buttonBack');
  await advance(2);
  expect({
    home: isShown('vHudDialog'),
    notices: isShown('vDailyQuestDialog'),
    result: isShown('vResultDialog'),
  }).toEqual({ home: true, notices: true, result: false });
  // Going home must not pay the diamonds again.
  expect(owned(DIAMONDS)).toBe(diamonds + 60);
});

test('a failure: a hint, no reward, the shop that sells what is missing, and another try', async () => {
  await startGame();
  const diamonds = owned(DIAMONDS);
  await show(handIn('bad'));
  await reachPhase(SHARE);
  expect([isShown('CC_nodeStageYes'), isShown('CC_nodeStageNo')]).toEqual([false, true]);
  expect(textOf('CC_labelHint')).toBe(mgrCfg.get('stage_db', STAGE, 'hint'));
  expect([isShown('CC_buttonHint'), isShown('CC_nodeHintClover')]).toEqual([true, false]);
  expect([screen().getState(), owned(DIAMONDS), owned(prize())]).toEqual([SHARE, diamonds, 0]);
  // A failure has nothing to share, so the confirm button takes the place of the share buttons.
  expect([isShown('CC_nodeShare'), isShown('CC_buttonConfirm')]).toEqual([false, true]);
  await tap('CC_buttonHint');
  await advance(5);
  const shop = dialogNamed('vShopDialog');
  // The shop opens with a part selected, and the hint must then name that very part.
  const sold = mgrCfg.get('cosmetic_part_db', shop.selectedShopId).name;
  expect([sold, textOf('CC_labelHint')]).toEqual(['三颗小星', expect.stringContaining(sold)]);
  await tap('vShopDialog/CC_buttonClose');
  // beside the buttons
  await tap({ x: 30, y: 300 });
  await advance(1);
  await tap('CC_buttonRetry');
  await advance(2);
  expect([isShown('vRoomDialog'), isShown('vResultDialog')]).toEqual([true, false]);
});

test('a hint whose clothes are hers does not lead to the shop', async () => {
  await startGame();
  const stage = mgrCfg.get('stage_db', STAGE);
  // Gives her each hinted part in turn until no further one is hinted, which leaves the shop
  // nothing to sell for this stage.
  for (let id = hintedShopItem(stage); id; id = hintedShopItem(stage)) mgrPlayer._setItemAmount(id, 1);
  await show(handIn('bad'));
  await reachPhase(SHARE);
  expect([isShown('CC_buttonHint'), isShown('CC_nodeHintClover')]).toEqual([false, true]);
});

test('the back gesture leads on from a failure', async () => {
  const { host } = await startGame();
  await show(handIn('bad'));
  await reachPhase(SHARE);
  await advance(0.5);
  host.events.emit('back');
  await advance(3);
  expect([isShown('vHudDialog'), isShown('vResultDialog')]).toEqual([true, false]);
});

test('a score of 0 shows at once, any other one is counted up', async () => {
  await startGame();
  await show(handIn('bad', 0));
  await reachPhase(ADD_SCORE);
  // Zero skips the counting and takes 0.7 seconds instead of 2.7.
  expect(await reachPhase(RATING)).toBeCloseTo(0.7, 1);
  expect(textOf('CC_labelScore')).toBe('0');
  // Closed at once, so that the next show waits for a new screen and not for this one.
  screen().closeDialog(true);
  await show(handIn('bad', 7));
  // Seven points take as long as a large score, since the number of steps does not depend on the
  // total.
  await reachPhase(ADD_SCORE);
  expect(await reachPhase(RATING)).toBeCloseTo(2.7, 1);
  expect(textOf('CC_labelScore')).toBe('7');
});

test('a tap does not cut her dance short, but ends the pose after it', async () => {
  await startGame();
  // The spy lets the real method run; only the latest call is read, to tell when the pose has
  // begun.
  const playMovs = vi.spyOn(vAvatar.prototype, 'playMovs');
  const isPosing = () => playMovs.mock.lastCall?.[0] === 'mov_9';
  await show(handIn('good'));
  await reachPhase(RATING);
  await advance(1);
  await tap('CC_nodeEvent');
  // During the dance the tap changes neither the phase nor the movement.
  expect([screen().getState(), isPosing()]).toEqual([RATING, false]);
  while (!isPosing()) await advance(FRAME);
  // The same tap ends the rating once she is posing.
  await tap('CC_nodeEvent');
  expect(screen().getState()).toBe(REWARD);
});

test('a dance that never ends does not hold back the reward', async () => {
  await startGame();
  // With nothing played, no end of the dance is ever reported, so the screen has to move on by
  // itself.
  vi.spyOn(vAvatar.prototype, 'playMovs').mockImplementation(() => {});
  await show(handIn('good'));
  await reachPhase(RATING);
  // The wait is longer than 12 seconds but must stay below the 40 that reachPhase allows.
  expect(await reachPhase(REWARD)).toBeGreaterThan(12);
  await advance(0.5);
  await tap('CC_buttonCancel');
  await closeTip('vGotCoinDialog');
  expect(owned(prize())).toBe(1);
});

test.each([
  ['before the reward', async () => {}],
  [
    'after the diamonds',
    async () => {
      // Turning down the video pays the 30 diamonds before the game is closed, so only the part is
      // left for the next start.
      await reachPhase(REWARD);
      await advance(0.5);
      await tap('CC_buttonCancel');
    },
  ],
])('a game that is closed %s pays the rest at its next start', async (_when, play) => {
  const device = await startGame();
  const diamonds = owned(DIAMONDS);
  await show(handIn('good'));
  await play();
  await startAgain(device);
  // Both cases end with the same totals, whether the diamonds were paid before the restart or
  // after it.
  expect([owned(DIAMONDS), owned(prize())]).toEqual([diamonds + 30, 1]);
  expect(mgrStage.record.unpaidRewards).toEqual({});
});

describe('after the reward', () => {
  // Jumps straight to the share phase, so these tests do not wait for the score or the reward.
  const arrive = async (settings: Record<string, number>, bHostShares = true, wait = 1.5): Promise<void> => {
    await startGame();
    mgrChannel._isShareEnabled = bHostShares;
    // Bound before the spy replaces the method, so keys that a test does not set keep their real
    // values.
    const read = mgrSdk.getCopNumberValueByKey.bind(mgrSdk);
    // A setting of 0 counts as set, which the case with sharing switched off relies on.
    vi.spyOn(mgrSdk, 'getCopNumberValueByKey').mockImplementation((key) => settings[key] ?? read(key));
    await show(handIn('good'));
    screen().setNextState(SHARE);
    await advance(wait);
  };

  test('both ways on come together, and a share that begins at once hides what it pays', async () => {
    await arrive({}, true, 0.1);
    expect(['CC_buttonShare', 'CC_buttonBack'].map(isShown)).toEqual([true, true]);
    // The stub gives no answer, so the share stays pending and the screen can be checked in that
    // state.
    vi.spyOn(mgrPlayer, 'tryShowShare').mockReturnValue();
    await tap('CC_buttonShare');
    await advance(1);
    expect(isShown('CC_nodeRewardDesc')).toBe(false);
  });

  test('sharing her picture pays, and the stages follow', async () => {
    await arrive({});
    expect(isShown('CC_nodeRewardDesc')).toBe(true);
    await tap('CC_buttonShare');
    // Two coin tips come one after the other. The result screen is still there after the first,
    // and only closing the second leads home.
    await closeTip('vGotCoinDialog');
    expect(isShown('vResultDialog')).toBe(true);
    await closeTip('vGotCoinDialog');
    await advance(2);
    expect([isShown('vHudDialog'), isShown('vResultDialog')]).toEqual([true, false]);
  });

  test.each([
    ['sharing is off', { b_share: 0 }, true],
    ['the host can’t share', {}, false],
    ['no video was recorded', { video_share_mode: 1 }, true],
  ])('when %s a tap anywhere leads on', async (_when, settings, bHostShares) => {
    // Each case takes away one thing that sharing needs: the setting, the host or a recorded
    // video.
    await arrive(settings, bHostShares);
    expect({
      share: isShown('CC_nodeShare'),
      back: isShown('CC_buttonBack'),
      confirm: isShown('CC_buttonConfirm'),
    }).toEqual({ share: false, back: false, confirm: true });
    await tap({ x: 30, y: 300 });
    await advance(2);
    expect(isShown('vHudDialog')).toBe(true);
  });
});

test('a video that is answered twice pays once', async () => {
  await startGame();
  const diamonds = owned(DIAMONDS);
  await show(handIn('good'));
  await reachPhase(REWARD);
  // The request is accepted but nothing is played, so the only answers are those sent by hand
  // below.
  const request = vi.spyOn(mgrAd, 'triggerAdEvent').mockReturnValue(true);
  onTestFinished(() => request.mockRestore());
  await advance(0.6);
  expect(textOf('CC_labelGain')).toBe('30 → 60');
  await tap('vPromptAdDialog/CC_buttonVideo');
  const answer = { adEventId: 'video_result_dobule_reward' } as const;
  // The failure comes first and settles the matter. The success after it must not raise the 30
  // diamonds to 60.
  for (const name of ['MSG_AD_EVENT_FAILD', 'MSG_AD_EVENT_SUCCESSD'] as const)
    systemEvents.emit(name, answer);
  expect(owned(DIAMONDS)).toBe(diamonds + 30);
});

test('a prompt that ends without an answer does not hold back the reward', async () => {
  await startGame();
  const diamonds = owned(DIAMONDS);
  await show(handIn('good'));
  await reachPhase(REWARD);
  await advance(0.5);
  // Opening the dialog again with an empty context displaces the pending prompt, which then never
  // answers.
  mgrDirector.openDialog('vPromptAdDialog', {});
  await advance(1);
  // The plain reward is paid as if the video had been turned down.
  expect(owned(DIAMONDS)).toBe(diamonds + 30);
});
