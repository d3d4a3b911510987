// The movements of the doll, written as poses. `node moves.mjs` works out the keys of all bones and writes them into
// rig.json.
import fs from 'node:fs';
import { fileURLToPath } from 'node:url';
import { answers } from './moves/answers.mjs';
import { dances } from './moves/dances.mjs';
import { moods } from './moves/moods.mjs';
import { waiting } from './moves/waiting.mjs';

/** All begin and end in the pose HOME. */
const movements = () => ({ ...waiting(), ...dances(), ...moods(), ...answers() });

const numberOf = (name) => Number(name.replace('mov_', ''));
const lines = (moves) =>
  Object.entries(moves)
    .sort(([a], [b]) => numberOf(a) - numberOf(b))
    .map(
      ([name, { time, loop, keys }]) =>
        ` "${name}": {"time": ${time}, "loop": ${loop}, "keys": {\n${Object.entries(keys)
          .map(([bone, tracks]) => `  "${bone}": ${JSON.stringify(tracks)}`)
          .join(',\n')}}}`,
    )
    .join(',\n');

const file = new URL('rig.json', import.meta.url);
/** The text of rig.json with these movements. */
export const written = () =>
  `${fs.readFileSync(file, 'utf8').split('"moves": {')[0]}"moves": {\n${lines(movements())}\n}\n}\n`;

if (process.argv[1] === fileURLToPath(import.meta.url)) fs.writeFileSync(file, written());
