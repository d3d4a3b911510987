import fs from 'node:fs';
import path from 'node:path';
import { expect, test } from 'vitest';
import { renderEffect } from './effect.mjs';
import { renderMusic } from './music.mjs';

const root = path.resolve(import.meta.dirname, '../../..');
const read = (file) => JSON.parse(fs.readFileSync(path.join(root, file), 'utf8'));
/** The content build has measured them while it rendered. */
const measuresOf = (key) => read(`build/cache/sounds/${key}/.measures.json`);

const effects = read('content/sounds/effects.json');

test.each(Object.keys(effects))('effect %s', (name) => {
  const effect = measuresOf('sound')[name];
  expect(effect.peak, 'clips').toBeLessThan(0.9);
  expect(effect.loudness, 'loudness').toBeCloseTo(-17 - (effects[name].soft ?? 0), 0);
  expect(effect.begin, 'begins late').toBeLessThan(0.12);
  expect(effect.last, 'cracks at its end').toBeLessThan(0.001);
  expect(effect.ringing, 'rings on too long').toBeLessThan(1);
  expect(effect.seconds).toBeLessThan(3);
  expect(effect.shrillness, 'shrill').toBeLessThan(-5);
});

test.each(fs.readdirSync(path.join(root, 'content/sounds/music')))('music/%s', (file) => {
  const { once } = read(`content/sounds/music/${file}`);
  const { name } = path.parse(file);
  const piece = measuresOf(`music~${name}`)[name];
  // the dance on the stage lasts 24 seconds
  expect(piece.seconds).toBeGreaterThan(once ? 20 : 48);
  expect(piece.seconds).toBeLessThan(once ? 24 : 66);
  expect(piece.peak).toBeLessThan(0.9);
  const playing = piece.bars.slice(0, once ? -1 : -2);
  expect(Math.max(...playing) - Math.min(...playing), 'uneven').toBeLessThan(7);
  // a song on the stage is what she has played for
  const usual = once ? -24 : -30;
  expect(Math.abs(piece.average - usual), 'louder or softer than other music').toBeLessThan(1.5);
  // it may be taken back to the beginning from its last three seconds on: nothing but a fading chord is there
  if (!once) expect(piece.end).toBeLessThan(-10);
  // the step from the last sample to the first is one like all others
  expect(piece.step).toBeLessThan(0.002);
});

test('a mistake in a recipe is named', () => {
  expect(() => renderEffect('x', { play: ['celesta H5'] })).toThrow('celesta H5');
  expect(() => renderEffect('x', { play: ['kazoo C5'] })).toThrow('kazoo');
  expect(() => renderEffect('x', { play: ['bell C5 loud 1'] })).toThrow('loud 1');
  const piece = {
    tempo: 90,
    eighths: 4,
    order: ['A'],
    parts: { A: { chords: 'C', melody: 'C5 . .' } },
    lead: { all: { instrument: 'bell', vol: 1 } },
    band: [],
  };
  expect(() => renderMusic('x', piece)).toThrow('3 eighths');
});
