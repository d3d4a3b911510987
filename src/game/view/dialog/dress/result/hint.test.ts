/*
 * Checks when a stage's own hint text comes back unchanged and when a new sentence is built from
 * what the player wears. Both tests turn part names into ids through the config table, pass them
 * as the worn outfit and compare the result with the stage's text, so they depend on the
 * configured names and scores of stages 1 and 4.
 */
import { expect, test } from 'vitest';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { startGame } from '#harness/game';
import { hintFor } from './hint';

const idOf = (name: string): number =>
  Object.values(mgrCfg.getDb('cosmetic_part_db')!).find((part) => part.name === name)!.id;

test('a hint never sends her for clothes that she already wears', async () => {
  await startGame();
  const stage = mgrCfg.get('stage_db', 1);
  const named = ['晨光初歌', '晨光音符结', '笑脸气球'];
  const hint = (...names: string[]) => hintFor(stage, names.map(idOf));
  expect(named.every((name) => stage.hint.includes(name))).toBe(true);
  // The first of the three named pieces is left out here, so it can still raise the score and the
  // text stays.
  expect(hint(...named.slice(1))).toBe(stage.hint);
  const more = hint(...named);
  expect(named.filter((name) => more.includes(name))).toEqual([]);
  const advised = Object.values(mgrCfg.getDb('cosmetic_part_db')!).filter(({ name }) => more.includes(name));
  expect(advised).toHaveLength(2);
  // a player who has followed the hint gets another one
  expect(hint(...named, ...advised.map(({ name }) => name))).not.toBe(more);
});

test('a hint never sends her for clothes that would add nothing to her score', async () => {
  await startGame();
  const stage = mgrCfg.get('stage_db', 4);
  const [daisy, braids, wand] = ['雏菊小太阳', '橘子汽水辫', '星星魔杖'].map(idOf) as [
    number,
    number,
    number,
  ];
  expect(stage.hint).toContain('兔兔云朵睡衣');
  expect(hintFor(stage, [daisy, braids])).toBe(stage.hint);
  expect(hintFor(stage, [daisy, braids, wand])).not.toBe(stage.hint);
});
