/*
 * Checks mgrStage and the stage data it runs on, by starting the game through the harness and then
 * calling the managers directly. The first tests follow a result from finishStage through the
 * stored rating and the debt in unpaidRewards to the player's items, also across a restart. Others
 * cover chests, chapters, tags and a damaged save. The balance tests score outfits through
 * mgrCosmetic and compare them with the target scores, so a change to clothes, stages or scoring
 * can break them without any change to mgrStage.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { Node } from '#engine/scene/Node';
import { Const } from '#game/Const';
import { startGame } from '#harness/game';
import { startAgain } from '#harness/player';
import chapters from '../../../../content/stages/stages.json';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrDebug } from '../dev/mgrDebug';
import { mgrCosmetic } from './mgrCosmetic';
import { mgrStage } from './mgrStage';
import { sAvatar } from './sAvatar';

const DIAMONDS = 1;
const target = (stageId: number): number => mgrCfg.get('stage_db', stageId, 'targetScore');
const reward = (stageId: number): number => mgrCfg.get('stage_db', stageId, 'firstRewardPartId');
/**
 * The returned array goes on filling as messages arrive, so this has to be called before the
 * action that sends them.
 */
const heard = (name: string): unknown[] => {
  const messages: unknown[] = [];
  mgrStage.registerListeners({ [name]: (payload: unknown) => messages.push(payload) });
  return messages;
};

describe('a finished stage', () => {
  beforeEach(() => startGame());

  test('fails, passes once with its reward, and keeps its best rating', () => {
    const ratings = heard('MSG_STAGE_RATING_CHAGNED');
    const none = { goldRewardNum: 0, firstRewardPartId: 0 };
    expect(mgrStage.finishStage(1, target(1) - 1)).toMatchObject({
      rating: 1,
      score: target(1) - 1,
      ...none,
    });
    // Progress rises to 1 even though the stage was failed, but the next stage opens only with a
    // pass.
    expect([mgrStage.getStageProgress(), mgrStage.isStageUnlocked(2)]).toEqual([1, false]);
    expect(mgrStage.finishStage(1, target(1))).toMatchObject({
      rating: 4,
      goldRewardNum: 20,
      firstRewardPartId: reward(1),
    });
    expect(mgrStage.finishStage(1, 999)).toMatchObject({ rating: 4, ...none });
    // The result tells of this attempt, so it says 1, while the stored rating stays at 4. Neither
    // repeat raised the rating, hence just two messages below.
    expect(mgrStage.finishStage(1, -5)).toMatchObject({ rating: 1, score: -5, ...none });
    expect(mgrStage.getStageRating(1)).toBe(4);
    expect([mgrStage.isStageUnlocked(2), mgrStage.isStageUnlocked(3)]).toEqual([true, false]);
    expect(ratings).toEqual([
      { stageId: 1, rating: 1 },
      { stageId: 1, rating: 4 },
    ]);
  });

  test('without a target score is always passed', () => {
    // The missing target counts as 0, so a score of 0 reaches it. Rewards of 0 are not entered as
    // owed, which leaves unpaidRewards empty.
    expect(mgrStage.finishStage(2002, 0).rating).toBe(4);
    expect(mgrStage.record.unpaidRewards).toEqual({});
  });
});

test('a reward that was won is paid once, at the next start if the game was closed before', async () => {
  const device = await startGame();
  const owned = mgrPlayer.getItemAmount(DIAMONDS);
  mgrStage.finishStage(1, 999);
  // Only the part is paid here. The 20 diamonds that finishStage entered stay owed in the save and
  // are paid when the home view opens after the restart, while the part must not come a second
  // time.
  mgrStage.payReward(1, reward(1), 1);

  await startAgain(device);
  expect([mgrPlayer.getItemAmount(DIAMONDS), mgrPlayer.getItemAmount(reward(1))]).toEqual([owned + 20, 1]);
  expect(mgrStage.record.unpaidRewards).toEqual({});
  expect(mgrStage.isStageUnlocked(2)).toBe(true);
});

test('opening a chest uses it up; other items can not be opened', async () => {
  await startGame();
  const chest = 100401;
  mgrPlayer._setItemAmount(chest, 1);
  const gold = mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD);
  const { rewards } = mgrStage.openChest(chest);
  const won = rewards.find(({ itemId }) => itemId === Const.ITEM_ID_GOLD)!.amount;
  expect(won).toBeGreaterThanOrEqual(3000);
  expect(mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD)).toBe(gold + won);
  expect(mgrStage.openChest(Const.ITEM_ID_GOLD)).toEqual({ rewards: [] });
  // The count of opened chests stands at 1, so the refused call with gold did not raise it.
  expect([chest, Const.ITEM_ID_OPEN_CHEST].map((id) => mgrPlayer.getItemAmount(id))).toEqual([0, 1]);
});

test('chapters open with the last stage of the one before', async () => {
  await startGame();
  expect([mgrStage.getMaxUnlockedChapterId(), mgrStage.getMaxUnlockedStageIdByChapterId(1)]).toEqual([1, 1]);
  for (const id of [1, 2, 3, 4, 5]) mgrStage.finishStage(id, 999);
  expect([mgrStage.getMaxUnlockedChapterId(), mgrStage.getMaxUnlockedStageIdByChapterId(2)]).toEqual([2, 6]);
  expect([mgrStage.isChapterStageFighted(1), mgrStage.isChapterStageFighted(2)]).toEqual([true, false]);
  // The argument is a hard level, not a chapter: nothing of level 2 is open yet.
  expect(mgrStage.getMaxUnlockedChapterId(2)).toBeUndefined();
  mgrDebug.bUnlockAll = true;
  expect(mgrStage.isStageUnlocked(10)).toBe(true);
  // The flag is static and also makes isPartUnlocked true for every part, so it is put back at
  // once.
  mgrDebug.bUnlockAll = false;
});

test('the present of a chapter comes once, when all its stages are passed', async () => {
  await startGame();
  // Changes the loaded row in place. This chest contains gold, so a rise in gold shows that the
  // present was really handed out.
  mgrCfg.get('stage_chapter_db', 1)!.rewardBoxIds = [100401];
  const gold = () => mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD);
  const receive = () => {
    const before = gold();
    return [mgrStage.receiveChapterReward(1), gold() > before];
  };
  expect(receive()).toEqual([false, false]);
  for (const id of [1, 2, 3, 4, 5]) mgrStage.finishStage(id, target(id));
  expect([receive(), receive()]).toEqual([
    [true, true],
    [false, false],
  ]);
});

test('tags stand in a centred row of at most three, without unknown ones', async () => {
  await startGame();
  const parent = new Node('tags');
  // 'x' and 99 are unknown and take up no place, '1' counts like the number, and 4 is cut off as
  // the fourth valid tag.
  const nodes = mgrStage.addSubjectNodes(['x', 99, '1', 2, 3, 4], parent, 0.5, 6)!;
  expect(nodes.map(({ name, x }) => [name, x])).toEqual([
    ['甜美', -28],
    ['可爱', 0],
    ['优雅', 28],
  ]);
  expect(mgrStage.addSubjectNodes(null, parent)).toBeUndefined();
  expect(mgrStage.addStageSubject(404, parent)).toBeUndefined();
});

describe('the balance', () => {
  beforeEach(() => startGame());

  const parts = (): Row<'cosmetic_part_db'>[] => Object.values(mgrCfg.getDb('cosmetic_part_db')!);
  const idOf = (art: string): number => parts().find(({ icon }) => icon === `2d/part/${art}`)!.id;
  const score = (stageId: number, ids: readonly number[]): number => {
    const avatar = new sAvatar();
    avatar.fillByPartIds(ids);
    return mgrCosmetic.calcPartsTotalScore(
      mgrCfg.get('stage_db', stageId, 'gradeIds'),
      avatar.getUsedPartIds(),
    );
  };
  /** The best that the clothes can make, one of each type. */
  const best = (stageId: number, wardrobe: readonly Row<'cosmetic_part_db'>[]): number => {
    // Each part is rated alone and the first of equals stays. This finds the best outfit as long
    // as a part's score does not depend on what else is worn.
    const worth = ({ id }: Row<'cosmetic_part_db'>) =>
      mgrCosmetic.calcPartScore(mgrCfg.get('stage_db', stageId, 'gradeIds'), id);
    const top: Record<number, Row<'cosmetic_part_db'>> = {};
    for (const part of wardrobe)
      if (!top[part.type] || worth(part) > worth(top[part.type]!)) top[part.type] = part;
    return score(
      stageId,
      Object.values(top).map(({ id }) => id),
    );
  };

  const starter = () => parts().filter(({ bDefaultOwn }) => bDefaultOwn);

  // test.each needs its list while the tests are collected, before beforeEach has started the
  // game. It therefore comes from the imported file, whereas parts and starter are functions that
  // read mgrCfg only inside a test.
  const stages = chapters.flatMap((chapter) => chapter.stages);

  test.each(stages)(
    '$id $name is passed in its tested outfit; the first three need no more than first clothes and prizes',
    ({ id, outfit }) => {
      expect(score(id, outfit.map(idOf))).toBeGreaterThanOrEqual(target(id));
      const prizes = stages.filter((before) => before.id < id).map(({ reward }) => idOf(reward));
      const owned = parts().filter((part) => part.bDefaultOwn || prizes.includes(part.id));
      // Works in both directions: from stage 4 on, the first clothes and the prizes of earlier
      // stages must fall short of the target.
      expect(best(id, owned) >= target(id)).toBe(id <= 3);
    },
  );

  test('the video lifts her over a target that she has just missed, by one merge level', () => {
    const steps = Object.values(mgrCfg.getDb('merge_db')!).filter(({ level }) => level <= 2);
    const prizes = chapters[0]!.stages.slice(0, 3).map(({ reward }) => idOf(reward));
    const bought = idOf('hair/sidebraid');
    // The wardrobe assumed at stage 4: first clothes, parts from merge rows up to level 2, the
    // prizes of stages 1 to 3 and one bought hairstyle.
    const ids = [...steps.map(({ partId }) => partId), ...prizes, bought];
    const missed = best(4, [...starter(), ...parts().filter(({ id }) => ids.includes(id))]);
    expect(missed).toBeLessThan(target(4));
    expect(missed + Const.PRE_STAGE_ADD_SCORE_NUM).toBeGreaterThanOrEqual(target(4));
  });
});

test('damaged values of a save are reset, the others are kept', async () => {
  const stage = {
    stageProgress: 1,
    stageDatas: 0.5,
    standedStageIds: 1,
    resultedStageIdDict: false,
    unpaidRewards: { 1: 'x', 2: { [DIAMONDS]: 'x' } },
  };
  const player = { playerName: '小汐', items: { [DIAMONDS]: '5', 2: 70 }, recoverCostTimes: [] };
  const record_proj47 = JSON.stringify({
    __version__: 1,
    stage,
    player,
    guide: 1,
    innerCdkData: 'x',
    sound: 0,
  });
  await startGame({ storage: { record_proj47 } });
  expect([mgrPlayer.getItemAmount(2), mgrStage.getStageProgress()]).toEqual([70, 1]);
  // Read after the start, so the test does not depend on what became of the damaged '5'. Exactly
  // 20 more then means that only the new debt was paid.
  const owned = mgrPlayer.getItemAmount(DIAMONDS);
  expect(mgrStage.finishStage(1, 999).rating).toBe(4);
  mgrStage.payUnpaidRewards();
  expect(mgrPlayer.getItemAmount(DIAMONDS)).toBe(owned + 20);
});
