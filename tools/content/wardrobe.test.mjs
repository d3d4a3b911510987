/*
 * Checks readParts with small catalogues in a temporary folder, then the moves of the real doll
 * and the sheets of the real build. The catalogue tests share one folder, which is emptied of its
 * parts before each use, so that no case sees those of another. The last test reads build/content,
 * so the content must have been built before.
 */
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { poseAt, rig } from '../../content/doll/doll.mjs';
import { readParts } from './lib/wardrobe.mjs';

const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'wardrobe-'));
afterAll(() => fs.rmSync(folder, { recursive: true }));

const read = (catalogues) => {
  fs.rmSync(path.join(folder, 'doll'), { recursive: true, force: true });
  for (const [type, parts] of Object.entries(catalogues)) {
    const place = path.join(folder, 'doll/parts', type);
    fs.mkdirSync(place, { recursive: true });
    fs.writeFileSync(path.join(place, 'catalogue.json'), JSON.stringify(parts));
    // Each type gets this one picture whatever its catalogue says, so an empty list leaves a
    // picture without an entry.
    fs.writeFileSync(path.join(place, 'drawn.svg'), '');
  }
  // Gives a function instead of the parts, because toThrow must make the call itself to catch the
  // error.
  return () => readParts(folder);
};

test('parts come by their names, in the order of their ids', () => {
  const parts = read({ hat: [{ id: 20, file: 'drawn' }], shoe: [{ id: 10, file: 'drawn' }] })();
  // The hat is handed over first but has the higher id, so its second place shows the sorting.
  expect([...parts].map(([name, { id }]) => [name, id])).toEqual([
    ['shoe/drawn', 10],
    ['hat/drawn', 20],
  ]);
});

test.each([
  ['a missing id', { hat: [{ file: 'drawn' }] }, 'hat/drawn has no id'],
  [
    'a repeated id',
    { hat: [{ id: 1, file: 'drawn' }], shoe: [{ id: 1, file: 'drawn' }] },
    'shoe/drawn has the id 1 of hat/drawn',
  ],
  [
    'a part that nobody drew',
    {
      hat: [
        { id: 1, file: 'drawn' },
        { id: 2, file: 'x' },
      ],
    },
    'hat/x is listed twice',
  ],
  [
    'a tag that no list shows',
    { hat: [{ id: 1, file: 'drawn', tags: { a: 2, b: 2, c: 2, d: 2 } }] },
    'hat/drawn has more than 3 tags',
  ],
  [
    'a shown tag that is worth little',
    { hat: [{ id: 1, file: 'drawn', tags: { a: 8, b: 7, c: 6 } }] },
    'hat/drawn has tags more than 1 below the first',
  ],
  ['a picture without an entry', { hat: [] }, 'hat/drawn is not in the catalogue'],
])('%s ends the build', (_what, catalogues, fault) => {
  expect(read(catalogues)).toThrow(fault);
});

test('however she moves, what hangs from her hand doesn’t turn over', () => {
  for (const [name, { time }] of Object.entries(rig.moves))
    for (let t = 0; t <= time; t += 0.05) {
      const pose = poseAt(name, t);
      for (const bone of ['heldL', 'cuffL', 'cuffR', 'bandL', 'bandR']) {
        // The last letter is the side: heldL is checked with armL and foreL.
        const side = bone.at(-1);
        // The turns add up from the hip to the hanging bone, which may make up for the others: 10
        // + 5 + 60 + 20 - 80 = 15 passes.
        const turns = ['hip', 'chest', `arm${side}`, `fore${side}`, bone].map((b) => pose[b].r);
        const turn = turns.reduce((sum, r) => sum + r, 0);
        expect(Math.abs(turn), `${name} at ${t.toFixed(2)}: ${bone}`).toBeLessThan(45);
      }
    }
});

test('each piece lies on whole pixels of its sheet: beside them its colours would mix', () => {
  const built = path.resolve(import.meta.dirname, '../../build/content');
  const read = (file) => fs.readFileSync(path.join(built, file));
  const { files } = JSON.parse(read('assets.json'));
  const layers = Object.keys(files).filter((name) => name.startsWith('skeleton:part/'));
  // Without this, a build with no layers would pass, as an empty list has no faulty ones.
  expect(layers.length).toBeGreaterThan(0);
  const isWhole = (name) => {
    // After # may come a start and a length: `#100,20` means bytes 100 to 119. Without them the
    // whole file is read, from 0 to Infinity.
    const [file, place = '0'] = files[name].split('#');
    const [from, length = Infinity] = place.split(',').map(Number);
    const { pieces } = JSON.parse(read(file).subarray(from, from + length));
    return pieces.flatMap(({ rects }) => rects.flat()).every(Number.isInteger);
  };
  expect(layers.filter((name) => !isWhole(name))).toEqual([]);
});
