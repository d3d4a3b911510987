// Sounds are rendered from the recipes in content/sounds/: effects.json -> sound/<name>, music/<name>.json -> music/<name>.
// What is measured meanwhile stays in the cache, for the tests.
import fs from 'node:fs';
import path from 'node:path';
import { readJson } from '../lib/files.mjs';
import { RATE as EFFECT_RATE, renderEffect } from '../sound/effect.mjs';
import { encodeFlac } from '../sound/flac.mjs';
import { measureEffect, measureMusic } from '../sound/measure.mjs';
import { RATE as MUSIC_RATE, renderMusic } from '../sound/music.mjs';

/**
 * Both kinds offer the same three entries with the same arguments, so `add` need not tell them
 * apart.
 */
const EFFECT = { render: renderEffect, rate: EFFECT_RATE, measure: measureEffect };
const MUSIC = { render: renderMusic, rate: MUSIC_RATE, measure: measureMusic };

export default function ({ content, list, later }) {
  const folder = path.join(content, 'sounds');
  /** `recipes` by name. */
  const add = (kind, key, file, recipes, { render, rate, measure }) => {
    // The file names are given before anything is rendered; the callback has to write exactly
    // these.
    const names = Object.keys(recipes).map((name) => `${name}.flac`);
    const files = later(key, [file], names, (out) => {
      const measures = {};
      for (const [name, recipe] of Object.entries(recipes)) {
        const samples = render(name, recipe);
        fs.writeFileSync(path.join(out, `${name}.flac`), encodeFlac(samples, rate));
        measures[name] = measure(samples, rate);
      }
      // This file is not among `names`, so it gets no entry as audio.
      fs.writeFileSync(path.join(out, '.measures.json'), JSON.stringify(measures));
    });
    // "coin.flac" of the kind "sound" is listed as "audio:sound/coin".
    for (const [name, address] of Object.entries(files))
      list.files[`audio:${kind}/${path.parse(name).name}`] = address;
  };

  const effects = 'sounds/effects.json';
  // The effects share one key and one source, while each piece of music below has its own.
  add('sound', 'sound', effects, readJson(content, effects), EFFECT);
  for (const file of fs.readdirSync(path.join(folder, 'music'))) {
    const { name } = path.parse(file);
    const recipe = { [name]: readJson(folder, 'music', file) };
    add('music', `music/${name}`, `sounds/music/${file}`, recipe, MUSIC);
  }
}
