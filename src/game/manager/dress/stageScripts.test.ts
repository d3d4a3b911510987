/*
 * Checks what a stage script does when an outfit is handed in, when a part that is not owned is
 * tapped, and when the score bar is updated. Each test starts the game afresh, builds a stub room
 * with `roomOf` and calls the script of the stage's config row on it. The director call that would
 * open the result dialog is replaced by a spy, from which `results` reads the view, the score and
 * the video flag.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import { Label } from '#engine/ui/Label';
import { ProgressBar } from '#engine/ui/ProgressBar';
import { advance, isShown, startGame, tap } from '#harness/game';
import { keepAway } from '#harness/network';
import { mgrAd } from '../ad/mgrAd';
import type { VideoOffer } from '../ad/VideoOffer';
import { mgrCfg } from '../core/mgrCfg';
import { mgrCop } from '../core/mgrCop';
import { mgrDirector } from '../core/mgrDirector';
import { mgrSdk } from '../core/mgrSdk';
import { mgrTip } from '../core/mgrTip';
import { mgrCosmetic } from './mgrCosmetic';
import { mgrStage } from './mgrStage';
import type { StageRoom } from './StageRoom';
import type { StageScriptBase } from './StageScriptBase';
import { sAvatar } from './sAvatar';

const PROMPT = 'vPromptPreResultDialog';
const SAILOR = 12002;
/**
 * What the outfit from `roomOf` scores on stage 1. Targets are set relative to it, so config
 * changes that alter this score break many cases at once.
 */
const OUTFIT_SCORE = 68;

/** A dressing room with no more in it than scripts need. */
const roomOf = (stageId: number) => {
  const structAvatar = new sAvatar();
  structAvatar.fillByPartIds([SAILOR]);
  const label = () => new Node().addComponent(Label);
  const room = {
    isValid: true,
    context: { stageId },
    stage: mgrCfg.get('stage_db', stageId),
    structAvatar,
    viewAvatar: { playMovs() {} },
    trialingPartDict: {},
    currentTrialedCount: 0,
    bFinished: false,
    AD_TRIAL_NAME: 'video_room_trail_part',
    VIDEO_PRE_RESULT_ADD_SCORE: 'video_per_result_add_score',
    nodeStageTarget: new Node(),
    progressBarTarget: new Node().addComponent(ProgressBar),
    labelTargetScore: label(),
    labelTargetScoreUnArrived: label(),
    getViewDisplayedTime: () => 12,
    closeDialog: () => {},
  } as unknown as StageRoom;
  return { room, script: room.stage.script as StageScriptBase };
};

let warp: ReturnType<typeof vi.spyOn>;
beforeEach(async () => {
  await startGame();
  // Installed after the start, so dialogs opened while the game boots are not counted.
  warp = vi.spyOn(mgrDirector, 'warpDialogWithEffect').mockImplementation(() => {});
});
const results = () =>
  warp.mock.calls.map(([view, context]: any) => [view, context.stageResult.score, context.bVideoScore]);

describe('an outfit that is handed in', () => {
  const plain = ['vResultDialog', OUTFIT_SCORE, undefined];
  // By default the target is 78 against a score of 68, the widest gap that the video's ten points
  // can close.
  const submit = async (missing = 10) => {
    const { room, script } = roomOf(1);
    // The row is copied, so the new target does not leak into the config table.
    room.stage = { ...room.stage, targetScore: OUTFIT_SCORE + missing };
    script.onRoomSceneFinishStage(room);
    await advance(1);
    return { room, script };
  };

  // With 11 missing the target is 79, and even 68 + 10 = 78 falls short, so no video is offered.
  // With 0 missing the target is already met.
  test.each([
    [11, 'would not help', false],
    [10, 'lets her pass', true],
    [1, 'lets her pass', true],
    [0, 'is not needed', false],
  ])('with %i points missing the video %s', async (missing, _why, bOffered) => {
    await submit(missing);
    // While the prompt is open there must be no result yet, because the score still depends on her
    // answer.
    expect([isShown(PROMPT), results()]).toEqual([bOffered, bOffered ? [] : [plain]]);
  });

  test('has more points after the video, and one result only', async () => {
    const { room, script } = await submit();
    await tap(`${PROMPT}/CC_buttonVideo`);
    await advance(1);
    expect(results()).toEqual([['vResultDialog', OUTFIT_SCORE + 10, true]]);
    // Handing in again after the result must not open a second one.
    script.onRoomSceneFinishStage(room);
    await advance(1);
    expect(results()).toHaveLength(1);
    expect(mgrCosmetic.getLastAvatar().getUsedPartIds()).toContain(SAILOR);
  });

  test.each([
    ['is refused', 'CC_buttonClose'],
    ['fails', 'CC_buttonVideo'],
  ])('has its plain score when the video %s', async (_how, button) => {
    // Answers the video request at once with code 0, which has to count as a failure. The refusal
    // case closes the prompt instead.
    vi.spyOn(mgrSdk, 'openAdv').mockImplementation((_id, userData) =>
      mgrSdk.sdkback_openAdvResult({ code: 0, userData }),
    );
    await submit();
    await tap(`${PROMPT}/${button}`);
    await advance(1);
    expect(results()).toEqual([plain]);
  });

  test('has its plain score when the offer does not come over the network', async () => {
    keepAway(PROMPT);
    await submit();
    // Nobody taps anything here: if the prompt can't be loaded, the result must come by itself.
    expect(results()).toEqual([plain]);
  });

  test('keeps the first answer when the video ends after the refusal', async () => {
    await submit();
    // Claims that the video has started but reports no outcome, so the test can decide when it
    // ends.
    const answer = vi.spyOn(mgrAd, 'triggerAdEvent').mockReturnValue(true);
    await tap(`${PROMPT}/CC_buttonVideo`);
    await tap(`${PROMPT}/CC_buttonClose`);
    // This late success would raise the score to 78 if it still counted. The refusal came first,
    // so 68 stands.
    mgrAd.sendMsg('MSG_AD_EVENT_SUCCESSD', { adEventId: 'video_per_result_add_score' });
    await advance(1);
    expect([answer.mock.calls.length, results()]).toEqual([1, [plain]]);
  });

  test('is judged at once when there is no video; developers can force any score', async () => {
    // Ten points are missing, so the prompt would appear if videos were available.
    mgrAd.AD_VIDEO_VALID_COUNT = 0;
    await submit();
    const forced = roomOf(1);
    // A forced score of 0 must be taken as a score and not as a missing argument.
    forced.script.onRoomSceneFinishStage(forced.room, 0);
    expect(results()).toEqual([plain, ['vResultDialog', 0, undefined]]);
  });

  test('in free dress is saved, but not judged', async () => {
    const { room, script } = roomOf(2002);
    // Even with a forced score of 60 the stage gets no rating and no dialog, yet the outfit is
    // remembered.
    script.onRoomSceneFinishStage(room, 60);
    expect(mgrCosmetic.getLastAvatar().getUsedPartIds()).toContain(SAILOR);
    expect([mgrStage.getStageRating(2002), warp.mock.calls]).toEqual([0, []]);
  });
});

test('a tap on a part that she does not own offers a video, as often as the room allows', () => {
  const { room, script } = roomOf(1);
  const partId = 12005;
  const tip = vi.spyOn(mgrTip, 'showMsgTip').mockImplementation(() => {});
  const ask = vi.fn();
  room.trialVideo = { ask } as unknown as VideoOffer;
  const touch = () => {
    tip.mockClear();
    // The check's answer comes first, followed by the texts of the tips shown during this touch
    // only.
    return [script.onSelectPartAmountCheck(room, partId), ...tip.mock.calls.map(([text]) => text)];
  };

  expect(touch()).toEqual([true]);
  expect(ask.mock.calls).toEqual([[{ partId }]]);
  // Three loans use up the room's limit, so tips replace the offer.
  room.currentTrialedCount = 3;
  expect(touch()).toEqual([true, '未解锁哦', '暂时不能试用']);
  // A part already on loan passes the check, although the limit is still used up.
  room.trialingPartDict[partId] = true;
  expect(touch()).toEqual([false]);
  // Lowers the limit to 1, so a single loan is now enough to exhaust it.
  vi.spyOn(mgrCop, 'getNumberValue').mockReturnValue(1);
  room.trialingPartDict = {};
  room.currentTrialedCount = 1;
  expect(touch()).toEqual([true, '未解锁哦', '暂时不能试用']);
  // Counts over all touches: only the first one led to an offer.
  expect(ask).toHaveBeenCalledTimes(1);
});

// Progress is score plus offset, divided by the target: 68 / 1000 = 0.068. A sum of exactly 0 is
// expected at 0.001 rather than 0, a negative sum stays negative, and a target of 0 gives 68 / 1
// instead of a division by zero.
test.each([
  [OUTFIT_SCORE, 0, 1, 255],
  [1000, 0, 0.068, 0],
  [1000, -OUTFIT_SCORE, 0.001, 0],
  [1000, -2 * OUTFIT_SCORE, -0.068, 0],
  [0, 0, OUTFIT_SCORE, 255],
])('the bar for %d, with an offset of %d, stands at %d', (targetScore, scoreOffset, progress, reached) => {
  const { room, script } = roomOf(1);
  room.stage = { ...room.stage, targetScore, scoreOffset };
  script.updateSubjectScoreInfo(room);
  expect(room.progressBarTarget.progress).toBeCloseTo(progress);
  // The two score labels exclude each other: one is fully opaque while the other is transparent.
  expect(room.labelTargetScore.node.opacity).toBe(reached);
  expect(room.labelTargetScoreUnArrived.node.opacity).toBe(255 - reached);
});
