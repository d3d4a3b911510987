/*
 * Plays many duels with the game's real tables and checks how often she wins. `play` runs one way
 * of choosing over all themes in turn, and the tests average the outcomes. The first test covers
 * the opening duel with its bonus, the second the later ones with a growing wardrobe.
 */
import { expect, test } from 'vitest';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { startGame } from '#harness/game';
import { CHOICES, type Outcome, playDuel } from './duel';
import { tell } from './tell';

/** Merge levels that she has reached when she comes for the first time, after an hour, and on the third day. */
const WARDROBES = { start: 1, hour: 5, 'day 3': 8 };
/**
 * With 600 duels, a win rate near one half has a standard error of about 2 points, so bounds must
 * leave more room than that.
 */
const DUELS = 600;

const mean = (list: readonly number[]): number => list.reduce((a, b) => a + b, 0) / list.length;

/**
 * The remainder makes the duels walk through the themes again and again, so that each theme gets
 * nearly the same number.
 */
const play = (who: keyof typeof CHOICES, bFirst = false): Outcome[] => {
  const themes = mgrCfg.getDb('pkmirror_subject_db')!;
  return Array.from({ length: DUELS }, (_, i) =>
    playDuel(themes[i % themes.length]!.stageId, CHOICES[who], bFirst),
  );
};

test('the first duel offers a choice in every turn, and its bar still moves after the shoes', async () => {
  await startGame();
  const duels = play('careful', true);
  const [shoes, end] = [0, 1].map((i) => mean(duels.map(({ shares }) => shares[i]!)));
  // The largest count of any duel, so 0 means that no turn of any duel was without a part.
  const idle = Math.max(...duels.map((duel) => duel.idle));
  tell(`first duel: her part of the bar ${shoes!.toFixed(2)} after the shoes, ${end!.toFixed(2)} at the end`);
  const won = mean(duels.map(({ bWon }) => +bWon));
  tell(`turns without a choice: ${idle}; bars that show the win: ${won.toFixed(2)}`);
  expect(idle).toBe(0);
  // the first duel counts as won in any case
  expect(won).toBeGreaterThan(0.95);
  expect(shoes).toBeLessThan(0.8);
  expect(end).toBeLessThan(0.7);
});

test('the second duel is won by about half of those who choose sensibly', async () => {
  await startGame();
  const won: Record<string, Record<string, number>> = {};
  // The levels must rise from entry to entry: parts are added to the same player and never taken
  // away. A part she already has is skipped, which leaves amounts she owns unchanged.
  for (const [when, level] of Object.entries(WARDROBES)) {
    for (const { partId, level: step } of Object.values(mgrCfg.getDb('merge_db')!))
      if (step <= level && !mgrPlayer.getItemAmount(partId)) mgrPlayer.addItemAmount(partId, 1, '');
    won[when] = Object.fromEntries(
      Object.keys(CHOICES).map((who) => {
        const duels = play(who as keyof typeof CHOICES);
        // `+bWon` is 1 or 0, so the mean is the share of wins, here in whole percent.
        return [who, Math.round(100 * mean(duels.map(({ bWon }) => +bWon)))];
      }),
    );
  }
  tell(`duels won, percent: ${JSON.stringify(won)}`);
  // Bounds exist for the start and the first hour only; the third day is measured and told.
  // Sensible choice must beat blind choice without making the win certain.
  expect(won.start!.expert).toBeGreaterThan(42);
  expect(won.start!.careful).toBeGreaterThan(33);
  expect(won.hour!.careful).toBeGreaterThan(42);
  expect(won.hour!.careful).toBeLessThan(75);
  expect(won.hour!.blind).toBeLessThan(40);
});
