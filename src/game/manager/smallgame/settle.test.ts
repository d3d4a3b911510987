import { beforeEach, expect, test, vi } from 'vitest';
import { Const } from '#game/Const';
import { startGame } from '#harness/game';
import { mgrCfg } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrSdk } from '../core/mgrSdk';
import { mgrSGameGourd } from './mgrSGameGourd';
import { mgrSGameStore } from './mgrSGameStore';

const GOLD = Const.ITEM_ID_GOLD;
const EXP = Const.ITEM_ID_GOURD_EXP_ITEM;
const FIND = 503;
const TREASURE = 1;
const COUNTERS = [Const.ITEM_ID_TASK_GOURD_PLAY, Const.ITEM_ID_TASK_GOURD_WIN];
const amounts = (ids: number[]) => ids.map((id) => mgrPlayer.getItemAmount(id));

beforeEach(async () => {
  await startGame();
  const stage = mgrCfg.get('game_gourd_stage_db', 1);
  Object.assign(stage, { stageRewardExp: 5, stageRewardGoldMultiple: 10, stageCollectionItemBoxId: 7 });
  vi.spyOn(mgrSGameGourd, 'getSecondOutputCount').mockReturnValue(0.3);
  vi.spyOn(mgrPlayer, 'openItemBox').mockImplementation((boxId) =>
    boxId === 7
      ? [
          [FIND, 2],
          [GOLD, 9],
        ]
      : [[TREASURE, 4]],
  );
});
test.each([
  ['a win', true, 0, [5, 3, 2], [1, 1], null],
  ['a win with a monster', true, 100, [5, 3, 2], [1, 1], 4],
  ['a loss', false, 100, [3, 1, 0], [1, 0], null],
])('%s', (_name, bSuccess, chance, gained, counted, treasure) => {
  vi.spyOn(mgrSdk, 'getCopNumberValueByKey').mockReturnValue(chance);
  const items = [EXP, GOLD, FIND];
  const [before, counters, gems] = [amounts(items), amounts(COUNTERS), mgrPlayer.getItemAmount(TREASURE)];
  const result = mgrSGameGourd.finishStage(1, bSuccess);
  expect(amounts(items).map((amount, i) => amount - before[i]!)).toEqual(gained);
  expect(amounts(COUNTERS).map((amount, i) => amount - counters[i]!)).toEqual(counted);
  expect(result).toEqual({
    gameId: 1,
    bSuccess,
    stageId: 1,
    rewards: items.map((itemId, i) => ({ itemId, amount: gained[i] })).filter(({ amount }) => amount),
    monRewardItemId: treasure && TREASURE,
    monRewardItemAmount: treasure,
    monHits: expect.any(Number),
  });
  const { monHits } = result;
  expect([monHits >= 8, monHits <= 13]).toEqual([true, true]);
  // paid before the player has hit the monster
  expect(mgrPlayer.getItemAmount(TREASURE) - gems).toBe(monHits * (treasure ?? 0));
  expect(mgrSGameStore.getSuccessCount()).toBe(counted[1]);
});

test('a building at its highest level pays no experience', () => {
  mgrSGameGourd.level = mgrSGameGourd.levelTemplateArr.length;
  const before = mgrPlayer.getItemAmount(EXP);
  const { rewards } = mgrSGameGourd.finishStage(1, true);
  expect(rewards.map(({ itemId }) => itemId)).toEqual([GOLD, FIND]);
  expect(mgrPlayer.getItemAmount(EXP)).toBe(before);
});

test('a won game pays no piece that her collection is full of', () => {
  mgrPlayer._setItemAmount(FIND, 91);
  const { rewards } = mgrSGameGourd.finishStage(1, true);
  expect(rewards.map(({ itemId }) => itemId)).toEqual([EXP, GOLD, 501]);
  expect(amounts([501, FIND])).toEqual([2, 91]);
});
