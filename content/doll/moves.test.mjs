/*
 * Checks the generated rig against its source and against rules that hold for every movement. The
 * first test regenerates the rig text in memory. The others sample the movements listed in the rig
 * through poseAt, matrices and compose, so they judge the written keys rather than the poses, and
 * a stale rig.json has to be regenerated before their results count for edited poses.
 */
import fs from 'node:fs';
import { expect, test } from 'vitest';
import { compose, matrices, poseAt, rig } from './doll.mjs';
import { written } from './moves.mjs';

test('rig.json holds what the poses say; after a change run node moves.mjs', () => {
  // written() copies the text before the moves from rig.json itself, so a difference can only come
  // from the moves or from what follows them. Importing moves.mjs does not write the file, since
  // that happens only when it is the script being run.
  expect(written()).toBe(fs.readFileSync(new URL('rig.json', import.meta.url), 'utf8'));
});

test.each(Object.keys(rig.moves))(
  '%s shows one mouth and two hands at a time, and never presses an eye flat',
  (name) => {
    // Samples every hundredth of a second and stops before the end, so a wrong shape lasting less
    // than one step can slip between two samples.
    for (let time = 0; time < rig.moves[name].time; time += 0.01) {
      // A bone that the movement leaves alone may be missing from the pose, so mouth and eyes get
      // their resting height first. The spread replaces a whole bone, not single tracks.
      const pose = { mouth: { sy: 1 }, eyes: { sy: 1 }, ...poseAt(name, time) };
      const seen = ['mouth', 'sing', 'o', 'pout'].filter((mouth) => pose[mouth]?.sy);
      expect(seen, `at ${time}`).toHaveLength(1);
      for (const side of ['L', 'R']) {
        const shapes = { hand: 1, heart: 0, palm: 0 };
        // Without a track the plain hand counts as shown and the heart and palm as hidden. Swaps
        // must therefore happen at one instant: a hand at 0.5 while the heart is at 0.5 fails.
        const high = Object.entries(shapes).map(([shape, rest]) => pose[shape + side]?.sy ?? rest);
        expect(high.toSorted(), `at ${time}`).toEqual([0, 0, 1]);
      }
      for (const eye of ['eyes', 'eyeL', 'eyeR']) {
        const high = pose[eye]?.sy ?? 1;
        // Exactly 0 passes as closed and 1.1 as wide open, but a height such as 0.5 on the way
        // down fails, so lids have to jump between the two.
        expect(high === 0 || high > 0.9, `${eye} at ${time}`).toBe(true);
      }
    }
  },
);

test.each(Object.keys(rig.moves))('%s starts and ends as she stands at ease', (name) => {
  // The start of mov_1 is the yardstick for all movements, so changing how it begins moves the
  // target for every other one.
  const home = Object.entries(matrices(poseAt('mov_1', 0)));
  // The second sample lies just inside the end, where the last keys have all but arrived.
  for (const time of [0, rig.moves[name].time - 1e-4]) {
    const pose = matrices(poseAt(name, time));
    for (const [bone, place] of home)
      place.forEach((v, i) => expect(Math.abs(pose[bone][i] - v), `${bone} at ${time}`).toBeLessThan(0.5));
  }
});

test.each([
  ['free hands', [], 2],
  ['a bag in her left hand', ['handdeco/bag'], 2],
  ['a microphone in her right hand', ['handdeco/microphone'], 0],
])('with %s she makes a finger heart where she can, gloves and all', (_what, held, hearts) => {
  // At 1.5 seconds mov_9 is within its finger heart, which runs from 0.4 to 3.4 on the right hand.
  // That is why a bag in the left hand changes nothing and a microphone in the right one removes
  // the heart.
  const { art } = compose(['body/xiaoxi', 'gloves/lace', ...held], { move: 'mov_9', time: 1.5 });
  // match gives null when nothing is found, and the empty list turns that into a count of 0.
  expect(art.match(/href="#\w+_heart"/g) ?? []).toHaveLength(hearts);
});
