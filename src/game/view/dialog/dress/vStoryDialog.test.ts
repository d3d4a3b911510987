/*
 * Drives the story dialog inside a started game and compares what stands on the screen with the
 * steps in `story_db`. The tests begin a stage, tell a story directly or open the dialog, then let
 * seconds pass and tap or skip, so each wait is counted on from the waits before it. Small helpers
 * read the expected lines from the table and collect the speakers from the running scene. Both
 * ends of a story are covered, running out and being skipped, together with what follows them.
 */
import { describe, expect, test, vi } from 'vitest';
import { Skeleton } from '#engine/animation';
import { clock } from '#engine/time/clock';
import type { ScriptedClock } from '#engine/time/scripted';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPool } from '#game/manager/core/mgrPool';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { StoryTalk } from '#game/view/node/dress/StoryTalk';
import { advance, isShown, openDialog, press, startGame, tap, textOf } from '#harness/game';
import { startAgain } from '#harness/player';
import { StoryEffect, type StoryStep, StoryStepType } from './story/steps';

const ANYWHERE = { x: 288, y: 300 };
/** Seconds until a speech bubble has come in. */
const COMING_IN = 0.55;

const steps = (storyId: number): StoryStep[] => mgrCfg.get('story_db', storyId);
/**
 * Fails on a step without texts, so the index has to be that of a spoken line.
 */
const lineOf = (storyId: number, index: number): string => steps(storyId)[index]!.texts[0]!;
const talks = (): StoryTalk[] =>
  [...mgrDirector.getRunningSceneCanvas().descendants()].filter((node) => node instanceof StoryTalk);
/**
 * While one speaker leaves and the next comes in, two talks can stand there at once; the higher
 * index is the later one and wins. Without a talk the result is undefined.
 */
const shownLine = (): string | undefined =>
  talks().sort((a, b) => b.context.storyData.index - a.context.storyData.index)[0]?.labelContent.string;

/**
 * Half a second of the story is already spent when this returns. Tests that aim at a moment within
 * a step have to subtract it.
 */
const begin = async (stageId: number): Promise<void> => {
  mgrStage.beginStage(stageId);
  await advance(0.5);
};

test('left alone, a story shows its picture, tells every line and opens the dressing room', async () => {
  await startGame();
  await begin(1);
  expect([isShown('sprite'), talks().length]).toEqual([true, 0]);
  const told = new Set<string>();
  let seconds = 0;
  // Looks four times a second, so a line that stands for a shorter time could be missed. The bound
  // of 100 seconds ends the loop if the story hangs.
  for (; isShown('vStoryDialog') && seconds < 100; seconds += 0.25) {
    const line = shownLine();
    if (line) told.add(line);
    await advance(0.25);
  }
  const lines = steps(1).flatMap(({ texts }) => texts ?? []);
  expect(lines.filter((line) => !told.has(line))).toEqual([]);
  // The timer of a talk waits for its bubble, so a talk of 3 seconds counts as 3.55 and a picture
  // of 3 seconds as 3. The tolerance of 1.5 takes up the half second spent in `begin`, the
  // quarter-second looks and the changes between steps.
  const planned = steps(1).reduce(
    (sum, { stepDuration, texts }) => sum + stepDuration + (texts ? COMING_IN : 0),
    0,
  );
  expect(Math.abs(seconds - planned)).toBeLessThan(1.5);
  await advance(4);
  expect(isShown('vRoomDialog')).toBe(true);
});

test('whoever speaks has the movement that the line names', async () => {
  await startGame();
  // she speaks without a figure of the table; all her parts move alike
  const her = Object.values(mgrCfg.getDb('spine_db')!).find((row) =>
    /^part\/body\//.test(row.jsonFileName),
  )!.id;
  // `mov_1` is left out because the check below knows a missing movement by `mov_1` still being
  // played; it would report itself.
  const lines = [
    ...Object.values(mgrCfg.getDb('story_db')!)
      .flat()
      .map((step) => [step.spineId || her, step.animation, `story ${step.id}, step ${step.index}`] as const),
    ...Object.values(mgrCfg.getDb('plot_talk_content_db')!)
      .flat()
      .map((line) => [line.rightSpineId, line.rightMovName, `plot ${line.id}, line ${line.index}`] as const),
  ].filter(([, move]) => move && move !== 'mov_1');
  // With an empty list the test would pass without having tried a movement.
  expect(lines.length).toBeGreaterThan(100);

  const missing: string[] = [];
  for (const figure of new Set(lines.map(([id]) => id))) {
    const spine = mgrPool.get('spine', figure)!;
    mgrDirector.getRunningSceneCanvas().addChild(spine);
    await advance(0.2);
    // Starts from `mov_1` each time, so that a name the figure doesn't know leaves `mov_1` current
    // instead of the movement tried before. The name read back then equals `idle`, and the line is
    // reported.
    const played = (move: string) => {
      // what isn't there changes nothing
      spine.play('mov_1');
      spine.play(move);
      return spine.getComponent(Skeleton)!.getCurrent(0)!.movement.name;
    };
    const idle = played('mov_1');
    for (const [id, move, place] of lines)
      if (id === figure && played(move) === idle) missing.push(`${place}: ${figure} has no ${move}`);
  }
  expect(missing).toEqual([]);
});

test("a picture goes in time when the device's clock is set back", async () => {
  await startGame();
  await begin(1);
  expect(isShown('sprite')).toBe(true);
  // One hour back, in milliseconds. If the end of the picture were kept in wall time, it would now
  // lie an hour further off, and the 60 seconds below wouldn't reach it.
  (clock as ScriptedClock).setWall(clock.now() - 3_600_000);
  await advance(60);
  expect([isShown('vStoryDialog'), isShown('vRoomDialog')]).toEqual([false, true]);
});

describe('a tap', () => {
  test('completes the line; the next tap leads to the next speaker', async () => {
    await startGame();
    await begin(11);
    await advance(0.2);
    await tap(ANYWHERE);
    expect(shownLine()).toBe(lineOf(11, 0));
    await advance(0.6);
    await tap(ANYWHERE);
    await advance(0.5);
    // The second tap has sent the first speaker away, but the next step begins only after the
    // fading, so half a second later the first line is still the latest.
    expect(shownLine()).toBe(lineOf(11, 0));
    await advance(0.6);
    expect(talks().map(({ context }) => context.storyData.index)).toEqual([1]);
  });

  test('just before the time runs out skips no line', async () => {
    await startGame();
    await begin(11);
    // Step 0 lasts `stepDuration` plus 0.55 seconds. Less the 0.5 already spent in `begin` and a
    // margin of 0.4, the tap comes 0.4 seconds before the step ends by itself.
    await advance(steps(11)[0]!.stepDuration + COMING_IN - 0.5 - 0.4);
    await tap(ANYWHERE);
    await advance(2);
    expect(shownLine()).toBe(lineOf(11, 1));
  });

  test('on a picture does nothing', async () => {
    await startGame();
    await begin(1);
    // A picture has no speaker whom the tap could send away. Two seconds after the start it still
    // has to stand there, with no talk begun.
    await tap(ANYWHERE);
    await advance(1.5);
    expect([isShown('sprite'), talks().length]).toEqual([true, 0]);
  });
});

test('a skipped story leads on once; a retry goes to the dressing room without it', async () => {
  await startGame();
  const finished = vi.fn();
  mgrStage.tellStory(5, finished);
  await advance(4);
  await press('CC_buttonSkip');
  expect([isShown('vStoryDialog'), finished.mock.calls.length]).toEqual([false, 1]);
  // Gives a timer or state change left over from the skipped story the time to call back once
  // more.
  await advance(10);
  expect(finished).toHaveBeenCalledOnce();

  await begin(1);
  await press('CC_buttonSkip');
  await advance(4);
  expect(isShown('vRoomDialog')).toBe(true);
  mgrStage.beginStage(1, { bRetry: true });
  await advance(0.5);
  expect(isShown('vStoryDialog')).toBe(false);
});

test('a game closed during a story starts on the main screen and tells the story again', async () => {
  const device = await startGame();
  await begin(1);
  await advance(6);
  await startAgain(device);
  // The story was cut off about 6.5 seconds in and the stage has no rating, so beginning it again
  // has to tell the story again.
  expect([isShown('vHudDialog'), mgrStage.getStageRating(1)]).toEqual([true, 0]);
  await begin(1);
  expect(isShown('vStoryDialog')).toBe(true);
});

test('every story in the table can be told to its end, with all its speakers', async () => {
  await startGame();
  const ids = Object.keys(mgrCfg.getDb('story_db')!).map(Number);
  expect(ids.length).toBeGreaterThanOrEqual(16);
  for (const id of ids) {
    expect([id, mgrCfg.get('stage_db', id, 'movieId')]).toEqual([id, id]);
    const finished = vi.fn();
    mgrStage.tellStory(id, finished);
    await advance(3.5);
    const seen = new Set<number>();
    // Speakers are noted before each tap, since the tap may send one away.
    while (!finished.mock.calls.length && seen.size <= steps(id).length) {
      for (const talk of talks()) {
        seen.add(talk.context.storyData.index);
        expect(talk.nodeSpine.childrenCount).toBe(1);
      }
      // A tap that is rejected doesn't fail the test; the loop just looks again whether the story
      // has finished.
      await tap(ANYWHERE).catch(() => {});
      await advance(0.6);
    }
    const spoken = steps(id).filter(({ texts }) => texts?.length);
    // Equal numbers show that the quick taps passed over no speaker. The id stands on both sides
    // so that a failure names its story.
    expect([id, seen.size]).toEqual([id, spoken.length]);
  }
});

test('a stage without a story goes on at once', async () => {
  await startGame();
  const finished = vi.fn();
  mgrStage.tellStory(2021, finished);
  // No time passes in between, so the callback has to run within the call itself.
  expect([finished.mock.calls.length, isShown('vStoryDialog')]).toEqual([1, false]);
});

test('a text is typed sign by sign, and the scene waits until it has gone', async () => {
  await startGame();
  const text = {
    type: StoryStepType.text,
    efffect: StoryEffect.oneByOne,
    texts: ['你好吗'],
    effectDuration: 0.5,
  };
  // Adds a story of one step to the table. The text fields come after the borrowed first step and
  // replace its own; `duration` 4 outlasts `stepDuration` 1.
  mgrCfg.allDbs.story_db![99] = [{ ...steps(1)[0]!, ...text, pos: [0, 0], stepDuration: 1, duration: 4 }];
  const finishCallback = vi.fn();
  await openDialog('vStoryDialog', { storyId: 99, finishCallback });
  await advance(0.1);
  const typed: string[] = [];
  // Looks at about 0.1, 0.6 and 1.1 seconds. With half a second for each sign, one more stands
  // there every time.
  for (let i = 0; i < 3; i++) {
    typed.push(textOf('vStoryDialog/text'));
    await advance(0.5);
  }
  expect(typed).toEqual(['你', '你好', '你好吗']);
  // The loop ended at about 1.6 seconds, so this leads to 3.3: the step was over at 1, but the
  // text stays until 4 and holds the dialog open. The next 0.8 seconds pass that end.
  await advance(1.7);
  expect([isShown('vStoryDialog'), finishCallback.mock.calls.length]).toEqual([true, 0]);
  await advance(0.8);
  expect([isShown('vStoryDialog'), finishCallback.mock.calls.length]).toEqual([false, 1]);
});
