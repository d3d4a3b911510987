/*
 * Checks the turn rules of `Duel` and the arithmetic of the bar without starting the game. `start`
 * opens the first of three turns with 30 seconds on the clock and collects what `onReveal`
 * receives, so a test can see both what was revealed and how often.
 */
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
  test('takes one choice from each side, in any order, and reveals both once', () => {
    const { duel, reveals } = start();
    expect([duel.choose(1), duel.choose(2)]).toEqual([true, false]);
    duel.enemyChooses(0, 7);
    // The player's part is chosen but has not landed, so nothing is revealed yet.
    expect(reveals).toEqual([]);
    duel.land(0);
    // The repeated landing and the enemy's second choice, 8, must leave the revealed pair alone.
    duel.land(0);
    duel.enemyChooses(0, 8);
    expect(reveals).toEqual([{ enemy: 7, player: 1 }]);
  });

  test('runs out of time once, after which nothing can be chosen', () => {
    const { duel, reveals } = start();
    // 29 seconds leave 1, and the next 2 bring the clock to 0 and report it. The clock then
    // stands, so a further tick reports nothing.
    expect([duel.tick(29), duel.tick(2), duel.tick(2), duel.choose(1)]).toEqual([false, true, false, false]);
    duel.miss(0);
    // A null pick still counts as the enemy's choice, so the turn can end with nothing on either
    // side.
    duel.enemyChooses(0, null);
    expect(reveals).toEqual([{ enemy: null, player: null }]);
  });

  test('waits for a part that still flies when the time has run out', () => {
    const { duel, reveals } = start();
    duel.enemyChooses(0, 7);
    duel.choose(1);
    expect(duel.tick(31)).toBe(true);
    // Does nothing, because a part has been chosen; only its landing completes the turn.
    duel.miss(0);
    expect(reveals).toEqual([]);
    duel.land(0);
    expect(reveals).toEqual([{ enemy: 7, player: 1 }]);
  });

  test('ignores late steps of the turn before', () => {
    const { duel, reveals } = start();
    duel.choose(1);
    duel.land(0);
    duel.enemyChooses(0, 7);
    // Moves to turn 1, so the later calls that name turn 0 must have no effect.
    duel.advance();
    duel.begin(30);
    duel.hold();
    duel.miss(0);
    duel.land(0);
    duel.enemyChooses(0, 8);
    expect({
      bPlayerSelected: duel.bPlayerSelected,
      bEnemySelected: duel.bEnemySelected,
      bPauseTiming: duel.bPauseTiming,
      reveals: reveals.length,
    }).toEqual({ bPlayerSelected: false, bEnemySelected: false, bPauseTiming: true, reveals: 1 });
  });
});

test('a duel has one turn for each type and ends once, after which nothing changes', () => {
  const { duel, reveals } = start();
  // Three types allow two moves onward; the third finds no turn left.
  expect([duel.advance(), duel.advance(), duel.advance()]).toEqual([true, true, false]);
  const early = start();
  early.duel.choose(1);
  expect([early.duel.end(), early.duel.end(), early.duel.tick(99), early.duel.advance()]).toEqual([
    true,
    false,
    false,
    false,
  ]);
  // Both sides complete the turn, but the duel is over, so there is no reveal.
  early.duel.land(0);
  early.duel.enemyChooses(0, 7);
  expect([early.reveals, reveals]).toEqual([[], []]);
});

// The share is the enemy's part of all points, or half if there are none. The split is the share
// minus 0.5, so 40 to 60 gives -0.1, and 100 to 0 is capped at 0.3 instead of reaching 0.5. A tie
// is not a win.
test.each([
  { enemy: 0, player: 0, share: 0.5, split: 0, won: false },
  { enemy: 50, player: 50, share: 0.5, split: 0, won: false },
  { enemy: 40, player: 60, share: 0.4, split: -0.1, won: true },
  { enemy: 100, player: 0, share: 1, split: 0.3, won: false },
])('the bar for $enemy to $player points', ({ share, split, won, ...totals }) => {
  expect(sharesOf(totals).enemy).toBeCloseTo(share);
  expect(splitOf(totals)).toBeCloseTo(split);
  expect(isWon(totals)).toBe(won);
});
