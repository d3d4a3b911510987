/*
 * Checks bestOfTab against rows that the first test adds to the part table, and then the game's
 * own lottery rewards against the parts owned by default.
 */
import { expect, test } from 'vitest';
import { CPartType } from '#game/Const';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { startGame } from '#harness/game';
import { scores } from './scores';

const [SWEET, CUTE] = [1, 2];

test('the best parts of a tab: one owned part of each type, with a score above 0', async () => {
  await startGame();
  const part = (
    id: number,
    type: number,
    level: number,
    tags: Partial<Row<'cosmetic_part_db'>>,
    bOwned = true,
  ) => {
    mgrCfg.getDb('cosmetic_part_db')![id] = { id, type, level, ...tags } as Row<'cosmetic_part_db'>;
    if (bOwned) mgrPlayer.addItemAmount(id, 1);
  };
  // The shoe tab also contains socks but no dresses, so 18901 can appear in the results and 12901
  // can't.
  const best = (...tags: (number | string)[]) => scores.bestOfTab(tags, CPartType.SHOE);
  part(17901, CPartType.SHOE, 1, { [SWEET]: 50 });
  part(17902, CPartType.SHOE, 2, { [SWEET]: 50, [CUTE]: 40 });
  part(17903, CPartType.SHOE, 2, { [SWEET]: 50 });
  part(17904, CPartType.SHOE, 5, { [SWEET]: 90 }, false);
  part(17905, CPartType.SHOE, 5, { [SWEET]: 90, bIgnoreInGrade: true });
  part(18901, CPartType.SOCK, 1, { [SWEET]: 30 });
  part(12901, CPartType.DRESS, 1, { [SWEET]: 80 });
  // Three owned shoes tie at 50. Level 2 beats level 1, and 17903 doesn't replace 17902, as it is
  // equal in level too.
  expect(best(String(SWEET))).toEqual([17902, 18901]);
  // With both tags 17902 drops to (50 + 40) / 2 = 45, while 17903 stays at 50 because a missing
  // tag isn't averaged in.
  expect(best(SWEET, CUTE)).toEqual([17903, 18901]);
  // No tags or an unknown tag score 0, which isn't enough to be chosen; an unknown tab contains no
  // types.
  expect([best(), best(99), scores.bestOfTab([SWEET], 404)]).toEqual([[], [], []]);
});

test('no wheel gives clothes that the player has from the start', async () => {
  await startGame();
  mgrCfg.forDb('lottery_db', (id, { rewards }) => {
    const known = rewards.filter(([item]: number[]) => mgrCfg.get('cosmetic_part_db', item!)?.bDefaultOwn);
    expect(known, `wheel ${id}`).toEqual([]);
  });
});
