/*
 * Writes a small stories file into a temporary folder and checks that addStories rejects wrong
 * moves, giving file and line for each.
 */
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { addStories } from './lib/stories.mjs';

const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'stories-'));
afterAll(() => fs.rmSync(folder, { recursive: true }));

test('a line that names a wrong movement is told with its place', () => {
  const line = (speaker, move) => `{"speaker": "${speaker}", "text": "好", "move": "${move}"}`;
  fs.mkdirSync(path.join(folder, 'stages'));
  fs.writeFileSync(
    path.join(folder, 'stages/stories.json'),
    `{"cast": {"唐小满": {"figure": "xiaoman"}}, "stories": [{"stage": 1, "lines": [
      ${[line('唐小满', 'mov_11'), line('唐小满', 'mov_7'), line('苏小汐', 'mov_7'), line('苏小汐', 'sad')].join(',\n')}
    ]}]}`,
  );
  const spine_db = { fields: ['id', 'mov_7', 'mov_11'], values: [['xiaoman', '', 'surprised']] };
  expect(() => addStories({ spine_db }, folder)).toThrow(
    [
      'content/stages/stories.json:3: 唐小满 has no move "mov_7"',
      'content/stages/stories.json:5: there is no move "sad"',
    ].join('\n'),
  );
});
