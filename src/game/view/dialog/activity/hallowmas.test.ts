/*
 * Plays a timed game of tapping boxes through its dialogs, from the door on the main screen to the
 * gift boxes at the end. Taps and time are simulated, and `game()` gives the live dialog, whose
 * `hunt` and `stage` many tests overwrite so that chance can't decide the outcome. Such changes
 * need an open dialog, and come before time is advanced to the moment that matters. The count of
 * plays used and the player's items outlast a dialog and are read from `mgrPlayer`.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { world } from '#engine/scene/world';
import { clock } from '#engine/time/clock';
import type { ScriptedClock } from '#engine/time/scripted';
import { Const } from '#game/Const';
import { GIFT_BOXES, GiftBoxes } from '#game/manager/activity/GiftBoxes';
import { hallowmas } from '#game/manager/activity/hallowmas';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import season from '#game/view/devtools/tests/season';
import { setAds } from '#harness/ads';
import { advance, hold, isShown, openDialog, press, startGame, tap, textOf } from '#harness/game';
import { useNetwork } from '#harness/network';
import { isOpen, until } from '#harness/player';
import type { vOpHallowmasDialog } from './vOpHallowmasDialog';
import { REVIVE } from './vOpHallowmasGameRestartDialog';

const GOLD = Const.ITEM_ID_GOLD;
const BOMB = Const.ITEM_ID_BOOM_NORMAL;
const GAME = 'vOpHallowmasDialog';

/**
 * Looked up anew at each call, because tests close and reopen the dialog. The cast hides that
 * nothing is found once it is closed, which `playFor` uses to stop.
 */
const game = () => world.find(`Canvas/root_${GAME}/${GAME}`) as vOpHallowmasDialog;
const joined = () => mgrPlayer.getHallowmasGamesJoinCount();

/** Taps what she wants whenever it looks out. */
const playFor = async (seconds: number): Promise<void> => {
  // Each turn takes a quarter of a second off the budget, so 45 seconds are at most 180 turns. It
  // stops early once the dialog is gone.
  for (let end = seconds; end > 0 && game(); end -= 0.25) {
    const { datas, hunt } = game();
    // `datas` maps the number of a box to what looks out of it. With no match the empty array
    // leaves `box` undefined, and the turn only waits.
    const [box] = [...datas].find(([, item]) => item.getItemId() === hunt.curItemId) ?? [];
    if (box) await tap(`CC_buttonItem${box}`);
    await advance(box ? 0.2 : 0.25);
  }
};

/** From now on only bombs look out of the boxes. */
const onlyBombs = () => {
  // Both objects are changed in place, so a game must be open already.
  Object.assign(game().hunt, { bCorrectItemDisplaying: true });
  Object.assign(game().hunt.stage, { normalBoomRatio: 100 });
};
const tapBomb = async (): Promise<void> => {
  // Full opacity picks a bomb that has completely appeared. If there is none, the destructuring
  // throws, so callers first advance far enough for one to come.
  const [box] = [...game().datas].find(([, item]) => item.getItemId() === BOMB && item.opacity === 255)!;
  await tap(`CC_buttonItem${box}`);
  await advance(0.6);
};

const startSeason = async (): Promise<void> => {
  await startGame();
  // The 600 gold that a box is expected to hold below counts on this base of 1.
  vi.spyOn(mgrPlayer, 'getBascRewardGold').mockReturnValue(1);
};

describe('a game', () => {
  beforeEach(() => startSeason());

  test('is played from the door on the main screen to the gift boxes', async () => {
    await advance(3);
    season.tests.拼图换成万圣节或换回();
    await advance(6);
    expect([isShown('CC_buttonHalloween'), isShown('CC_buttonJigsaw')]).toEqual([true, false]);
    await press('CC_buttonHalloween');
    await advance(1);
    expect(textOf('vOpHallowmasGameConfirmDialog/CC_labelRemainCount')).toBe('剩余次数：5/5');
    await press('vOpHallowmasGameConfirmDialog/CC_buttonStart');
    await advance(1);
    expect([isShown('vOpHallowmasGameConfirmDialog'), game().hunt.stage.id]).toEqual([false, 1]);
    // A game lasts 40 seconds, as the guide test reads from its label, so 45 are enough to see it
    // end and the result open.
    await playFor(45);
    expect({ game: isOpen(GAME), result: isOpen('vOpHallowmasGameResultDialog'), joined: joined() }).toEqual({
      game: false,
      result: true,
      joined: 1,
    });
  });

  test('nothing runs out while the page is hidden, though its timers go on', async () => {
    await openDialog(GAME);
    await advance(2.5);
    const seen = () => [game().hunt.remainTime, [...game().datas.keys()]];
    const before = seen();
    // Moves the clock on by 60,000 ms, which is longer than the whole game, without going through
    // `advance`.
    (clock as ScriptedClock).runFor(60_000);
    expect(seen()).toEqual(before);
  });

  test('a bomb costs two hearts; at the end a video brings them back, once', async () => {
    await openDialog(GAME);
    onlyBombs();
    await advance(2.5);
    const sounds = vi.spyOn(mgrSound, 'play');
    await tapBomb();
    // Three hearts less two leave one, so the second is gone already. The next bomb takes the last
    // and brings the offer of a revive.
    expect([isShown('CC_nodeHeart1'), isShown('CC_nodeHeart2')]).toEqual([true, false]);
    expect(sounds.mock.calls.map(([id]) => id).filter((id) => Number(id) > 2000)).toEqual([2052, 2053]);
    await tapBomb();
    expect([textOf('vOpHallowmasGameRestartDialog/CC_labelTime'), joined()]).toEqual(['倒计时：10', 1]);
    const { remainTime } = game().hunt;
    setAds('slow');
    await press('vOpHallowmasGameRestartDialog/CC_buttonRestart');
    // Two seconds longer than the countdown of ten: the dialog must not give up while the video is
    // still awaited.
    await advance(12);
    expect(isOpen('vOpHallowmasGameRestartDialog')).toBe(true);
    while (isOpen('vOpHallowmasGameRestartDialog')) await advance(0.5);
    // The play was counted when the hearts ran out, and the revive gives it back: `joined` goes
    // from 1 to 0.
    expect({
      heart: isShown('CC_nodeHeart3'),
      joined: joined(),
      restart: isOpen('vOpHallowmasGameRestartDialog'),
    }).toEqual({ heart: true, joined: 0, restart: false });
    expect(game().hunt.remainTime).toBeGreaterThanOrEqual(remainTime - 1);
  });

  test('each of the nine boxes answers', async () => {
    await openDialog(GAME);
    const { datas, hunt } = game();
    // Nine bombs at two hearts each cost 18, so 99 hearts keep the game going to the last box.
    Object.assign(hunt, { remainHeart: 99 });
    Object.assign(hunt.stage, { displayGap: 0.1, displayTime: 99, normalBoomRatio: 100 });
    await until(() => datas.size === 9);
    // nothing takes their place
    hunt.stage.displayGap = 99;
    // `nextRanTime` was set under the short gap, and a new gap alone does not move it.
    game().nextRanTime += 90;
    for (const box of [...datas.keys()]) await press(`CC_buttonItem${box}`);
    expect([...datas.keys()]).toEqual([]);
  });

  test("things go on looking out when the device's clock is set back", async () => {
    await openDialog(GAME);
    onlyBombs();
    (clock as ScriptedClock).setWall(clock.now() - 3_600_000);
    // by now all that looked out before is gone
    await advance(8);
    expect(game().datas.size).toBeGreaterThan(1);
  });

  test('what has no picture yet costs no heart, tapped or not', async () => {
    // The number returned is how long an answer takes, so these pictures never arrive and
    // everything else is there at once.
    useNetwork((url) => (url.includes('2d/part/') ? Infinity : 0));
    await openDialog(GAME);
    Object.assign(game().hunt.stage, { correctRatio: 100, normalBoomRatio: 0, specialBoomRatio: 0 });
    await advance(12);
    expect(game().datas.size).toBeGreaterThan(3);
    for (const box of game().datas.keys()) await tap(`CC_buttonItem${box}`);
    await advance(2);
    expect(game().hunt.remainHeart).toBe(3);
  });

  test('a revive without time left ends with three hearts', async () => {
    await openDialog(GAME);
    game().hunt.remainTime = 0;
    game().hunt.remainHeart = 0;
    game().setNextState(3);
    await advance(0.5);
    await press('vOpHallowmasGameRestartDialog/CC_buttonRestart');
    await advance(1.5);
    // With no time to play on, the revived game goes straight to its result. It has stopped twice
    // but is counted as one play.
    expect([isOpen('vOpHallowmasGameResultDialog'), joined()]).toEqual([true, 1]);
  });

  test('a finger that goes down on the revive button in the last second still counts', async () => {
    await openDialog(GAME);
    onlyBombs();
    await advance(2.5);
    await tapBomb();
    await tapBomb();
    // The countdown starts at 10, so 1 is the first number that ends in this digit.
    await until(() => textOf('vOpHallowmasGameRestartDialog/CC_labelTime').endsWith('1'));
    // 1.2 seconds outlast the last one, so the finger comes up after the countdown would have
    // ended.
    await hold('vOpHallowmasGameRestartDialog/CC_buttonRestart', 1.2);
    await advance(1);
    expect([isShown('CC_nodeHeart3'), isOpen('vOpHallowmasGameFailDialog')]).toEqual([true, false]);
  });

  test('without a revive for ten seconds the game is lost', async () => {
    await openDialog(GAME);
    onlyBombs();
    await advance(2.5);
    await tapBomb();
    await tapBomb();
    await advance(5);
    setAds('unwilling');
    // The refused video leaves the dialog open and doesn't restart its countdown: 5 and 6 seconds
    // together exceed 10.
    await press('vOpHallowmasGameRestartDialog/CC_buttonRestart');
    expect(isOpen('vOpHallowmasGameRestartDialog')).toBe(true);
    await advance(6);
    expect([isOpen('vOpHallowmasGameFailDialog'), isOpen(GAME)]).toEqual([true, false]);
  });

  test('the question before leaving stops the clock; what she misses still costs hearts', async () => {
    vi.spyOn(mgrAd, 'preCheckCanTriggerAdEvent').mockImplementation((id) => id !== REVIVE);
    await openDialog(GAME);
    Object.assign(game().hunt.stage, { correctRatio: 100 });
    await advance(0.2);
    game().hunt.remainHeart = 1;
    await press(`${GAME}/CC_buttonClose`);
    const { remainTime, items } = game().hunt;
    expect(items.size).toBe(1);
    // Makes the one thing in sight the wanted one, so that missing it takes the last heart.
    game().hunt.curItemId = [...items.values()][0]!;
    await advance(2);
    // During the question the remaining time stands still, but the thing in the box does not wait:
    // it is there after 2 seconds and gone within the next 5.
    expect([game().hunt.remainTime, items.size]).toEqual([remainTime, 1]);
    await advance(5);
    expect({
      prompt: isOpen('vPromptDialog'),
      fail: isOpen('vOpHallowmasGameFailDialog'),
      joined: joined(),
    }).toEqual({ prompt: false, fail: true, joined: 1 });
  });

  test('leaving uses up a play; when none is left the next one costs a video', async () => {
    for (const count of [1, 2]) {
      await openDialog(GAME);
      // The stage follows the plays used: none gives stage 1, one gives stage 2.
      expect(game().hunt.stage.id).toBe(count);
      await press(`${GAME}/CC_buttonClose`);
      await press('vPromptDialog/CC_button1');
      expect(game().bPause).toBe(false);
      await press(`${GAME}/CC_buttonClose`);
      await press('vPromptDialog/CC_button2');
      await advance(0.5);
      expect([isOpen(GAME), joined()]).toEqual([false, count]);
      // After the second play the fail dialog stays open, since its video button is needed below.
      if (count === 1) await press('vOpHallowmasGameFailDialog/CC_buttonClose');
    }
    expect(isShown('vOpHallowmasGameFailDialog/CC_buttonStart')).toBe(false);
    await press('vOpHallowmasGameFailDialog/CC_buttonStartAd');
    await advance(1);
    // The video gives one play back, so the count falls from 2 to 1 as the game opens.
    expect({ game: isOpen(GAME), fail: isOpen('vOpHallowmasGameFailDialog'), joined: joined() }).toEqual({
      game: true,
      fail: false,
      joined: 1,
    });
  });

  test('without plays and videos a tip asks her to come back tomorrow', async () => {
    mgrPlayer.markJoinHallowmasGames();
    mgrPlayer.markJoinHallowmasGames();
    vi.spyOn(mgrAd, 'preCheckCanTriggerAdEvent').mockReturnValue(false);
    const tip = vi.spyOn(mgrTip, 'showMsgTip');
    const callback = vi.fn();
    await openDialog('vOpHallowmasGameConfirmDialog', { callback });
    await press('vOpHallowmasGameConfirmDialog/CC_buttonStart');
    expect(tip).toHaveBeenCalledWith('今日次数已用完，明天再来吧');
    await press('vOpHallowmasGameConfirmDialog/CC_buttonClose');
    expect(callback).toHaveBeenCalledTimes(1);
  });
});

test('the first game teaches her to tap a box, and the clock waits until she has', async () => {
  await startSeason();
  mgrGuide.bDebugCloseGuide = false;
  await openDialog(GAME);
  await advance(3);
  expect([textOf('CC_labelRemainTime'), game().datas.size]).toEqual(['00:40', 0]);
  expect(isShown('vGuideView')).toBe(true);
  await tap('CC_buttonItem1');
  await advance(2);
  expect({ bStart: game().bStart, bFilled: game().datas.size > 0, lesson: isShown('vGuideView') }).toEqual({
    bStart: true,
    bFilled: true,
    lesson: false,
  });
  expect(textOf('CC_labelRemainTime')).not.toBe('00:40');
});

describe('the gift boxes', () => {
  const NAME = 'vOpHallowmasGameResultDialog';
  beforeEach(() => startSeason());
  const gold = () => mgrPlayer.getItemAmount(GOLD);
  const parts = () => hallowmas.config.rewardItemIds.length - hallowmas.missingParts().length;

  const open = async (box: number): Promise<void> => {
    await tap(`${NAME}/CC_buttonBox${box}`);
    await advance(0.35);
  };
  /** Keeps away the pop-ups, which would cover the next box. */
  const hidePopUps = () => vi.spyOn(mgrTip, 'addGotItemTip').mockImplementation(() => {});

  test('are all opened by three hearts: one piece of clothing, the rest is gold', async () => {
    hidePopUps();
    const had = gold();
    await openDialog(NAME, { remainHeart: 3 });
    for (const box of [2, 3, 1]) await open(box);
    // Which box holds the clothing is left open; the sum must be one piece and 2 × 600 = 1200
    // gold.
    expect([parts(), gold()]).toEqual([1, had + 2 * 600]);
    await advance(1.5);
    expect(isOpen(NAME)).toBe(true);
    await advance(0.5);
    expect(isOpen(NAME)).toBe(false);
  });

  test.each([
    ['opens the others', 'CC_buttonReceiveAd', 1],
    ['is refused', 'CC_buttonClose', 0],
  ])('one heart opens one box, and the video %s', async (_how, button, bVideo) => {
    const tips = hidePopUps();
    const had = gold();
    await openDialog(NAME, { remainHeart: 1 });
    await open(1);
    expect(tips).toHaveBeenCalledTimes(1);
    // a quick tap on a second box changes nothing
    await open(2);
    await advance(1);
    expect([isShown(`${NAME}/CC_buttonReceiveAd`), tips.mock.calls.length]).toEqual([true, 1]);
    await press(`${NAME}/${button}`);
    await advance(0.5);
    expect([isOpen(NAME), tips.mock.calls.length]).toEqual([false, bVideo ? 3 : 1]);
    // A box gives one piece or 600 gold, so this counts boxes whatever chance decides: with the
    // video 1 + 1200 / 600 = 3 or 0 + 1800 / 600 = 3.
    const boxes = parts() + (gold() - had) / 600;
    expect([boxes, parts() <= 1]).toEqual([bVideo ? 3 : 1, true]);
  });

  test('close after the last box when there is no video', async () => {
    hidePopUps();
    vi.spyOn(mgrAd, 'preCheckCanTriggerAdEvent').mockReturnValue(false);
    await openDialog(NAME, { remainHeart: 2 });
    await open(3);
    await open(1);
    await advance(1);
    expect(isOpen(NAME)).toBe(false);
  });

  test('hold only gold for a player who has all the clothes', () => {
    for (const itemId of hallowmas.config.rewardItemIds) mgrPlayer.addItemAmount(itemId, 1, '测试');
    // Made only after the clothes are given, when nothing is missing any more.
    const boxes = new GiftBoxes(3);
    expect(GIFT_BOXES.map((box) => boxes.open(box).reward.itemId)).toEqual([GOLD, GOLD, GOLD]);
  });
});
