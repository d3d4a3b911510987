import { describe, expect, test } from 'vitest';
import { CPartType } from '#game/Const';
import { Duel, type Picks } from './Duel';
import { isWon, sharesOf, splitOf } from './totals';

const { DRESS, HAIR, SHOE } = CPartType;

const start = () => {
  const reveals: Picks[] = [];
  const duel = new Duel([DRESS, HAIR, SHOE], (picks) => reveals.push(picks));
  duel.begin(30);
  return { duel, reveals };
};

describe('a turn', () => {
  test('one choice each, revealed once, in any order', () => {
    const { duel, reveals } = start();
    expect([duel.choose(1), duel.choose(2)]).toEqual([true, false]);
    duel.enemyChooses(0, 7);
    expect(reveals).toEqual([]);
    duel.land(0);
    duel.land(0);
    duel.enemyChooses(0, 8);
    expect(reveals).toEqual([{ enemy: 7, player: 1 }]);
  });

  test('the time runs out once; then nothing is chosen', () => {
    const { duel, reveals } = start();
    expect([duel.tick(29), duel.tick(2), duel.tick(2), duel.choose(1)]).toEqual([false, true, false, false]);
    duel.miss(0);
    duel.enemyChooses(0, null);
    expect(reveals).toEqual([{ enemy: null, player: null }]);
  });

  test('a part on its way is waited for, although the time has run out', () => {
    const { duel, reveals } = start();
    duel.enemyChooses(0, 7);
    duel.choose(1);
    expect(duel.tick(31)).toBe(true);
    duel.miss(0);
    expect(reveals).toEqual([]);
    duel.land(0);
    expect(reveals).toEqual([{ enemy: 7, player: 1 }]);
  });

  test('steps of an older turn change nothing', () => {
    const { duel, reveals } = start();
    duel.choose(1);
    duel.land(0);
    duel.enemyChooses(0, 7);
    duel.advance();
    duel.begin(30);
    duel.hold();
    duel.miss(0);
    duel.land(0);
    duel.enemyChooses(0, 8);
    expect([duel.bPlayerSelected, duel.bEnemySelected, duel.bPauseTiming, reveals.length]).toEqual([
      false,
      false,
      true,
      1,
    ]);
  });
});

test('as many turns as types, and one end, after which nothing moves', () => {
  const { duel, reveals } = start();
  expect([duel.advance(), duel.advance(), duel.advance()]).toEqual([true, true, false]);
  const early = start();
  early.duel.choose(1);
  expect([early.duel.end(), early.duel.end(), early.duel.tick(99), early.duel.advance()]).toEqual([
    true,
    false,
    false,
    false,
  ]);
  early.duel.land(0);
  early.duel.enemyChooses(0, 7);
  expect([early.reveals, reveals]).toEqual([[], []]);
});

test.each([
  { enemy: 0, player: 0, share: 0.5, split: 0, won: false },
  { enemy: 50, player: 50, share: 0.5, split: 0, won: false },
  { enemy: 40, player: 60, share: 0.4, split: -0.1, won: true },
  { enemy: 100, player: 0, share: 1, split: 0.3, won: false },
])('the bar at $enemy to $player', ({ share, split, won, ...totals }) => {
  expect(sharesOf(totals).enemy).toBeCloseTo(share);
  expect(splitOf(totals)).toBeCloseTo(split);
  expect(isWon(totals)).toBe(won);
});
