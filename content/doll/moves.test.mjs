import fs from 'node:fs';
import { expect, test } from 'vitest';
import { matrices, poseAt, rig } from './doll.mjs';
import { written } from './moves.mjs';

test('rig.json holds what the poses say; after a change run node moves.mjs', () => {
  expect(written()).toBe(fs.readFileSync(new URL('rig.json', import.meta.url), 'utf8'));
});

test.each(Object.keys(rig.moves))('%s starts and ends as she stands at ease', (name) => {
  const home = Object.entries(matrices(poseAt('mov_1', 0)));
  for (const time of [0, rig.moves[name].time - 1e-4]) {
    const pose = matrices(poseAt(name, time));
    for (const [bone, place] of home)
      place.forEach((v, i) => expect(Math.abs(pose[bone][i] - v), `${bone} at ${time}`).toBeLessThan(0.5));
  }
});
