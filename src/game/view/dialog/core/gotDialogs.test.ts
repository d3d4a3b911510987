/*
 * Runs the game through the harness and checks the reward dialogs from outside: rewards enter
 * through mgrTip or grantItems, buttons are tapped by node name, and results are read from labels,
 * node visibility and the player's amounts. Time moves only by advance, counted in seconds, so
 * each test states how far an animation or a delay has got before it looks. Steps within a test
 * build on each other, since queued rewards, owned pieces and displayed marks stay in the
 * managers' shared state. Where a test needs a video or a jump, it mocks the manager and plays the
 * answer itself.
 */
import { describe, expect, test, vi } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { unchecked } from '#engine/unchecked';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { grantItems } from '#game/manager/core/player/grantItems';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { advance, FRAME, isShown, startGame, tap, textOf } from '#harness/game';

const GOLD = 2;
const GEM = 1;
const DAISY = 12005;
/**
 * Seconds after which a requested dialog has opened and can be read and tapped, yet an exchange,
 * which waits 1.5 seconds, has not begun.
 */
const SEEN = 1.1;
const OK = 'CC_nodeContent/CC_buttonClose';
const MORE_GOLD = 'video_got_coin_dialog_more_coin';

const shown = (...names: string[]): boolean[] => names.map(isShown);
/**
 * Counts the icons on their way to the title bar; it drops to 0 when the last has landed.
 */
const flying = (): number => nodesNamed('got item').length;

describe('an item that is no clothing', () => {
  test.each([
    [1, '1', 1],
    [999, '999', 1],
    [2500, '2500', 2],
    [1_000_000, '100万', 15],
  ])('%i gold says "%s" and sends %i icons to the title bar', async (amount, text, icons) => {
    await startGame();
    const rolled: unknown[] = [];
    vi.spyOn(mgrSound, 'play');
    mgrTip.addGotItemTip(GOLD, amount);
    await advance(SEEN);
    expect([textOf('CC_labelName'), textOf('CC_labelAmount')]).toEqual(['金币', text]);
    expect(mgrSound.play).toHaveBeenCalledWith(104);
    // Registered before the tap, because the dialog sends this message once its icons have
    // arrived. One roll is expected per reward, however many icons fly.
    mgrTip.registerListeners({ MSG_ROLL_TITLE_BAR_ITEM_AMOUNT: (roll: unknown) => rolled.push(roll) });
    await tap(OK);
    // One icon stands for 1000: 999 gives 0 and is raised to 1, 2500 gives 2, and a million would
    // give 1000 but is cut to the limit of 15.
    expect(flying()).toBe(icons);
    await advance(2);
    expect([flying(), rolled]).toEqual([0, [{ itemId: GOLD, delayTime: 0 }]]);
  });

  test('sends no icons when the title bar does not show it', async () => {
    await startGame();
    mgrTip.addGotItemTip(503, 3);
    await advance(SEEN);
    await tap(OK);
    expect(flying()).toBe(0);
  });

  test('can close by itself after a while', async () => {
    await startGame();
    mgrTip.addGotItemTip(GOLD, 1, null, { autoCloseDialogDelayTime: 2 });
    // The two seconds count from the end of the opening, not from the request, so at 2.2 the
    // dialog is still there and at 2.4 it is gone. Closing by itself sends the icon off too.
    await advance(2.2);
    expect(shown('vGotCoinDialog')).toEqual([true]);
    await advance(0.2);
    expect([...shown('vGotCoinDialog'), flying()]).toEqual([false, 1]);
  });
});

test('between two rewards the festive night hides the main screen', async () => {
  await startGame();
  for (const id of [GEM, GOLD]) mgrTip.addGotItemTip(id, 1);
  await advance(SEEN);
  await tap(OK);
  for (let time = 0; time < 0.5; time += FRAME) {
    // The share of light that gets through all covers together. Two covers of opacity 204 let 0.2
    // × 0.2 = 0.04 through, which passes; one alone would let 0.2 through and fail. Checking each
    // frame catches even a short flash between the dialogs.
    const light = nodesNamed('CC_nodeNight').reduce((left, { opacity }) => left * (1 - opacity / 255), 1);
    expect(light).toBeLessThan(0.05);
    await advance(FRAME);
  }
  expect(textOf('CC_labelName')).toBe('金币');
});

describe('clothes', () => {
  test('are new the first time; later ones turn into diamonds before her eyes', async () => {
    await startGame();
    // The piece is added before its pop-up is requested, so the dialog always meets a player who
    // owns it already. Owning it must therefore not be what makes a piece a duplicate.
    const receive = async () => {
      mgrPlayer.addItemAmount(DAISY, 1);
      mgrTip.addGotItemTip(DAISY, 1);
      await advance(SEEN);
    };
    const gems = mgrPlayer.getItemAmount(GEM);
    // Gives the piece a text about its source, so that the hidden box below is due to the kind of
    // dialog and not to an empty text.
    mgrCfg.get('item_template_db', DAISY).gotDesc = '通过关卡';
    await receive();
    expect(textOf('CC_labelName')).toBe('雏菊小太阳');
    expect(shown('CC_nodeNewFlag', 'CC_spriteOwnFlag', 'CC_nodeExchange')).toEqual([true, false, false]);
    // a place to win it is not named: she may have it from elsewhere
    expect(shown('CC_nodeGetDescBase')).toEqual([false]);
    expect(nodesNamed('vGotItemDialog/star').filter((star) => star.activeInScene)).toHaveLength(2);
    expect(nodesNamed('CC_nodeSubject')[0]!.children.map((tag) => tag.name)).toEqual([
      '清新',
      '甜美',
      '可爱',
    ]);
    await tap(OK);
    await advance(1);

    await receive();
    expect(shown('CC_nodeNewFlag', 'CC_spriteOwnFlag', 'CC_nodeExchange')).toEqual([false, true, true]);
    expect(textOf('CC_labelExchangeAmount')).toBe(' ×2');
    // The diamonds are there while the animation has not started: the dialog only shows the
    // exchange and pays nothing itself.
    expect(mgrPlayer.getItemAmount(GEM)).toBe(gems + 2);
    const [part, worth] = ['CC_nodeIconContent', 'CC_nodeExchangedCoin'].map((name) => nodesNamed(name)[0]!);
    expect([part!.scale, worth!.scale]).toEqual([1, 0]);
    // The exchange waits 1.5 seconds and then runs twice 0.3, so it ends at 2.1; this brings the
    // clock to 2.3.
    await advance(1.2);
    expect([part!.scale, worth!.scale]).toEqual([0, 1]);
  });

  test('opening their details makes no sound, and they still count as new', async () => {
    await startGame();
    const play = vi.spyOn(mgrSound, 'play');
    mgrCfg.get('item_template_db', DAISY).gotDesc = '通过关卡';
    mgrTip.showItemDetailDialog(DAISY, 1, { externalAdGotAmount: 100 });
    await advance(SEEN);
    expect(shown('CC_nodeGotTitle', 'CC_nodeNewFlag', 'CC_nodeExternalGot', OK)).toEqual([
      false,
      false,
      false,
      true,
    ]);
    expect(textOf('CC_labelGetDesc')).toBe('通过关卡');
    expect(play).not.toHaveBeenCalledWith(103);
    // Looking at the details must not mark the piece as displayed, or the first one really
    // received would be shown as a duplicate.
    expect(mgrPlayer.isDisplayedGotItem(DAISY)).toBe(false);
  });

  test('the button in their details leads to the place where they are won', async () => {
    await startGame();
    const jump = vi.spyOn(mgrTip, 'getJumpDialog');
    // The way home is replaced by a stub, so the first two jumps check only the arguments and do
    // not leave the screen.
    const warp = vi.spyOn(mgrDirector, 'warpDialogWithEffect').mockReturnValue();
    mgrTip.showItemDetailDialog(DAISY, 1, { showJump: 'vMergeDialog' });
    await advance(SEEN);
    await tap('CC_buttonJumpDialog');
    // 12 is the type of this piece in the table of parts, so the merge board opens for the same
    // kind of clothes.
    expect(jump).toHaveBeenCalledWith('vMergeDialog', { showType: 12 });
    expect(warp).toHaveBeenCalledWith('vHudDialog');
    await advance(1);
    mgrTip.showItemDetailDialog(DAISY, 1, { showJump: 'vMallDialog' });
    await advance(SEEN);
    await tap('CC_buttonJumpDialog');
    expect(jump).toHaveBeenLastCalledWith('vMallDialog', { focusTab: 2 });
    // From here the jump runs for real. This target has no parameters of its own, and it must end
    // up open together with the main screen while the item dialog is gone.
    vi.restoreAllMocks();
    mgrTip.showItemDetailDialog(DAISY, 1, { showJump: 'vDailyQuestDialog' });
    await advance(SEEN);
    await tap('CC_buttonJumpDialog');
    await advance(3);
    expect(shown('vHudDialog', 'vDailyQuestDialog', 'vGotItemDialog')).toEqual([true, true, false]);
  });
});

test.each([
  ['alone', 0, () => mgrTip.addGotItemTip(DAISY, 1)],
  ['in a group', 0, () => mgrTip.addGotItemTipGroup([{ itemId: DAISY, amount: 1 }])],
  ['after a show', 1.5, () => mgrTip.addGotItemTip(DAISY, 1)],
])('a part that came without a pop-up is not new when it comes again, %s', async (_how, seconds, show) => {
  await startGame();
  mgrPlayer.addItemAmount(DAISY, 1);
  await advance(1);
  // The second copy arrives before any dialog has shown the first, so the duplicate has to be
  // recognised without an earlier pop-up.
  mgrPlayer.addItemAmount(DAISY, 1);
  await advance(seconds);
  show();
  await advance(SEEN);
  expect(shown('CC_nodeNewFlag', 'CC_nodeExchange')).toEqual([false, true]);
});

describe('more gold for a video', () => {
  // Stands in for the end of a video: sends the ad manager's message with the event id, which
  // listeners use to tell their own video from another.
  const answer = (message: string, adEventId = MORE_GOLD) => mgrAd.sendMsg(unchecked(message), { adEventId });
  const offer = async (itemId = GOLD) => {
    mgrTip.addGotItemTip(itemId, 10, null, { externalAdGotAmount: 6000 });
    await advance(SEEN);
  };

  test('pays the dialog that asked, once, and shows the gold next', async () => {
    await startGame();
    // The pay follows this output and not the amount in the context: 10 gives 6000 here, while 1
    // gives 600 in the next test, though both offers say 6000.
    vi.spyOn(mgrMerge, '__getUnitOutput').mockReturnValue(10);
    vi.spyOn(mgrAd, 'triggerAdEvent').mockReturnValue(true);
    mgrPlayer.addItemAmount(DAISY, 1);
    await offer();
    // This waiting reward carries an offer as well, so a success must pay the dialog that asked
    // and not this one too.
    mgrTip.addGotItemTipGroup([{ itemId: DAISY, amount: 1, customerContext: { externalAdGotAmount: 6000 } }]);
    mgrTip.addGotItemTip(GEM, 1);
    await advance(SEEN);
    const before = mgrPlayer.getItemAmount(GOLD);
    await tap('CC_buttonExternalGotAd');
    expect(mgrAd.triggerAdEvent).toHaveBeenCalledWith(
      MORE_GOLD,
      expect.objectContaining({ amount: 6000 }),
      true,
    );
    answer('MSG_AD_EVENT_SUCCESSD', 'another ad');
    expect(mgrPlayer.getItemAmount(GOLD)).toBe(before);
    answer('MSG_AD_EVENT_SUCCESSD');
    // A repeated success must not pay again; the sum below allows for 6000 once.
    answer('MSG_AD_EVENT_SUCCESSD');
    expect(mgrPlayer.getItemAmount(GOLD)).toBe(before + 6000);
    await advance(SEEN);
    expect([...shown('vGotItemDialog'), textOf('CC_labelAmount')]).toEqual([false, '10']);
    await tap('CC_buttonCloseExternal');
    await advance(SEEN);
    // The gold from the video goes ahead of the daisy and the diamond, although both were queued
    // before it.
    expect(textOf('CC_labelAmount')).toBe('6000');
  });

  test('a video that fails can be tried again, and a late success counts', async () => {
    await startGame();
    vi.spyOn(mgrMerge, '__getUnitOutput').mockReturnValue(1);
    // No truthy result means that no video has started; the button has to work again afterwards.
    const trigger = vi.spyOn(mgrAd, 'triggerAdEvent').mockReturnValue(undefined);
    await offer();
    await tap('CC_buttonExternalGotAd');
    await advance(0.6);
    trigger.mockReturnValue(true);
    await tap('CC_buttonExternalGotAd');
    answer('MSG_AD_EVENT_CANCELED');
    const before = mgrPlayer.getItemAmount(GOLD);
    // The success comes after a cancel of the same video and is still paid.
    answer('MSG_AD_EVENT_SUCCESSD');
    expect(mgrPlayer.getItemAmount(GOLD)).toBe(before + 600);
  });

  test('some channels want a button to give up', async () => {
    await startGame();
    // Answers 1 for this one key and 0 for all others, which switches on the extra button alone.
    vi.spyOn(mgrSdk, 'getCopNumberValueByKey').mockImplementation((key) => Number(key === 'b_ad_close_btn'));
    await offer();
    expect(shown('CC_buttonAdClose', 'CC_buttonCloseExternal', OK)).toEqual([true, false, false]);
    // The video button stands off the middle, since the button to give up is shown with it.
    expect(nodesNamed('CC_buttonExternalGotAd')[0]!.x).toBe(90);
    await tap('CC_buttonAdClose');
    await advance(0.5);
    expect(shown('vGotCoinDialog')).toEqual([false]);
  });
});

test('a reward in the middle of a lesson lies above it and can be taken', async () => {
  await startGame({ guide: true });
  await advance(2);
  expect(mgrGuide.isGuiding()).toBe(true);
  mgrTip.addGotItemTip(GOLD, 5);
  await advance(SEEN);
  await tap(OK);
  await advance(0.5);
  // Taking the reward must not end the lesson or advance it to its end.
  expect([...shown('vGotCoinDialog'), mgrGuide.isGuiding()]).toEqual([false, true]);
});

test('rewards of two queues are shown one at a time, and none is lost', async () => {
  await startGame();
  mgrTip.addGotItemTip(GOLD, 1);
  mgrTip.addGotItemTip(4, 1);
  mgrTip.addGotItemTipGroup([
    { itemId: GEM, amount: 1 },
    { itemId: 503, amount: 1 },
  ]);
  const seen: string[] = [];
  // The loop ends when the manager reports nothing left, so a lost reward shows up as a missing
  // name below and not as a wait.
  while (!mgrTip.isAllGotItemTipDisplayed()) {
    await advance(SEEN);
    // Two dialogs open at once would put two such labels into the tree.
    expect(nodesNamed('CC_labelName')).toHaveLength(1);
    seen.push(textOf('CC_labelName'));
    await tap(OK);
    await advance(0.3);
  }
  // Both sides are sorted because the order between the two queues is not part of the rule.
  expect(seen.sort()).toEqual(['体力', '旋转木马音乐盒', '金币', '钻石'].sort());
});

test('several rewards come one after another, and what follows them comes once', async () => {
  await startGame();
  const onEnd = vi.fn();
  const items = [GOLD, GEM].map((itemId) => ({ itemId, amount: 7 }));
  const before = items.map(({ itemId }) => mgrPlayer.getItemAmount(itemId));
  grantItems(items, '签到', { onEnd });
  // The amounts rise at once, before any dialog has opened; the dialogs only report them.
  expect(items.map(({ itemId }) => mgrPlayer.getItemAmount(itemId))).toEqual(
    before.map((amount) => amount + 7),
  );
  const ends: number[] = [];
  for (const _ of items) {
    await advance(SEEN);
    await tap(OK);
    await advance(0.5);
    ends.push(onEnd.mock.calls.length);
  }
  // onEnd has not run after the first reward and has run once after the second.
  expect([ends, isShown('vGotCoinDialog')]).toEqual([[0, 1], false]);
  // With nothing to show there is no dialog to wait for, so onEnd is called at once, which makes
  // two calls in all.
  grantItems([], '签到', { onEnd });
  expect(onEnd).toHaveBeenCalledTimes(2);
});
