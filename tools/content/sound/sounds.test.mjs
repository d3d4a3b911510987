import fs from 'node:fs';
import path from 'node:path';
import { expect, test } from 'vitest';
import * as effect from './effect.mjs';
import { average, decibels, highPass, loudness, peak, rms } from './measure.mjs';
import * as music from './music.mjs';

const folder = path.resolve(import.meta.dirname, '../../../content/sounds');
const read = (name) => JSON.parse(fs.readFileSync(path.join(folder, name), 'utf8'));
const effects = read('effects.json');

test.each(Object.keys(effects))('effect %s', (name) => {
  const recipe = effects[name];
  const samples = effect.renderEffect(name, recipe);
  const { RATE } = effect;
  const top = peak(samples);
  expect(top, 'clips').toBeLessThan(0.9);
  expect(loudness(samples, RATE), 'loudness').toBeCloseTo(-17 - (recipe.soft ?? 0), 0);
  expect(samples.findIndex((s) => Math.abs(s) > top / 20) / RATE, 'begins late').toBeLessThan(0.12);
  expect(Math.abs(samples.at(-1)), 'cracks at its end').toBeLessThan(0.001);
  const lastNote = samples.findLastIndex((s) => Math.abs(s) > top / 10) / RATE;
  expect(samples.length / RATE - lastNote, 'rings on too long').toBeLessThan(1);
  expect(samples.length / RATE).toBeLessThan(3);
  expect(decibels(rms(highPass(samples, RATE, 6000)) / rms(samples)), 'shrill').toBeLessThan(-5);
});

test.each(fs.readdirSync(path.join(folder, 'music')))('music/%s', { timeout: 60_000 }, (file) => {
  const recipe = read(`music/${file}`);
  const samples = music.renderMusic(path.parse(file).name, recipe);
  const { RATE } = music;
  const seconds = samples.length / RATE;
  // the dance on the stage lasts 24 seconds
  expect(seconds).toBeGreaterThan(recipe.once ? 20 : 48);
  expect(seconds).toBeLessThan(recipe.once ? 24 : 66);
  expect(peak(samples)).toBeLessThan(0.9);
  const bars = Array.from({ length: Math.floor(seconds / 3) }, (_, i) =>
    loudness(samples.subarray(i * 3 * RATE, (i + 1) * 3 * RATE), RATE),
  );
  const playing = bars.slice(0, recipe.once ? -1 : -2);
  expect(Math.max(...playing) - Math.min(...playing), 'uneven').toBeLessThan(7);
  // a song on the stage is what she has played for
  const usual = recipe.once ? -24 : -30;
  expect(Math.abs(average(samples, RATE) - usual), 'louder or softer than other music').toBeLessThan(1.5);
  // it may be taken back to the beginning from its last three seconds on: nothing but a fading chord is there
  if (!recipe.once) expect(decibels(rms(samples.subarray(-2 * RATE)) / rms(samples))).toBeLessThan(-10);
  // the step from the last sample to the first is one like all others
  expect(Math.abs(samples[0] - samples.at(-1))).toBeLessThan(0.002);
});

test('a mistake in a recipe is named', () => {
  expect(() => effect.renderEffect('x', { play: ['celesta H5'] })).toThrow('celesta H5');
  expect(() => effect.renderEffect('x', { play: ['kazoo C5'] })).toThrow('kazoo');
  expect(() => effect.renderEffect('x', { play: ['bell C5 loud 1'] })).toThrow('loud 1');
  const piece = {
    tempo: 90,
    eighths: 4,
    order: ['A'],
    parts: { A: { chords: 'C', melody: 'C5 . .' } },
    lead: { all: { instrument: 'bell', vol: 1 } },
    band: [],
  };
  expect(() => music.renderMusic('x', piece)).toThrow('3 eighths');
});
