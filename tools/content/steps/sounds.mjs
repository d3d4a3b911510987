// Sounds are rendered from the recipes in content/sounds/: effects.json -> sound/<name>, music/<name>.json -> music/<name>.
import fs from 'node:fs';
import path from 'node:path';
import { RATE as EFFECT_RATE, renderEffect } from '../sound/effect.mjs';
import { encodeFlac } from '../sound/flac.mjs';
import { RATE as MUSIC_RATE, renderMusic } from '../sound/music.mjs';

const read = (file) => JSON.parse(fs.readFileSync(file, 'utf8'));

export default async function (ctx) {
  const folder = path.join(ctx.content, 'sounds');
  const add = ({ files }, kind) => {
    for (const [file, address] of Object.entries(files))
      ctx.list.files[`audio:${kind}/${path.parse(file).name}`] = address;
  };

  const effects = await ctx.cached('sound', ['sounds/effects.json'], (out) => {
    for (const [name, recipe] of Object.entries(read(path.join(folder, 'effects.json')))) {
      fs.writeFileSync(path.join(out, `${name}.flac`), encodeFlac(renderEffect(name, recipe), EFFECT_RATE));
    }
  });
  add(effects, 'sound');

  for (const file of fs.readdirSync(path.join(folder, 'music'))) {
    const { name } = path.parse(file);
    const music = await ctx.cached(`music/${name}`, [`sounds/music/${file}`], (out) => {
      fs.writeFileSync(
        path.join(out, `${name}.flac`),
        encodeFlac(renderMusic(name, read(path.join(folder, 'music', file))), MUSIC_RATE),
      );
    });
    add(music, 'music');
  }
}
