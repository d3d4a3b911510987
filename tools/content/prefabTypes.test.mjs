/*
 * Writes types from a small project in a temporary folder, then changes its prefabs step by step.
 * The steps build on each other: first the lines for each view, then a second run that must leave
 * the file alone, then a changed name and a prefab that throws.
 */
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { writePrefabTypes } from './prefabTypes.mjs';

test('the types follow the prefabs, and stay as they are while these do', async () => {
  const root = fs.mkdtempSync(path.join(os.tmpdir(), 'types-'));
  onTestFinished(() => fs.rmSync(root, { recursive: true }));
  const put = (name, text) => {
    const file = path.join(root, 'content', name);
    fs.mkdirSync(path.dirname(file), { recursive: true });
    fs.writeFileSync(file, text);
  };
  const target = path.join(root, 'build/types/prefabs.d.ts');
  const write = async () => {
    await writePrefabTypes(root);
    // Only the entries of the interface begin with four spaces and a quote.
    return fs.readFileSync(target, 'utf8').match(/^ {4}'.*$/gm);
  };
  for (const name of ['tokens', 'frames/frames', 'icons/icons']) put(`art/ui/${name}.json`, '{}');
  put('kit/index.ts', 'export const prefabOf = (root: object) => root;');
  // Has a bound name but is no view, so no line may come of it.
  put('prefabs/3d/box.ts', "export default { children: [{ name: 'CC_nodeA' }] };");
  // The exported name wins over that of the file, with its space at the end.
  put('prefabs/node/vB.ts', "export const prefabName = 'vB ';\nexport default {};");
  // Without a default export it is a helper and no prefab.
  put('prefabs/dialog/parts.ts', 'export const help = 1;');
  const card = (name) =>
    put(
      'prefabs/dialog/vA.ts',
      `export default { children: [{ name: '${name}', children: [{ name: 'on' }] }] };`,
    );
  card('CC_labelA');
  expect(await write()).toEqual(["    'dialog/vA': 'CC_labelA';", "    'node/vB ': never;"]);

  const { mtimeMs } = fs.statSync(target);
  await write();
  // The same time of change shows that the file was not even written again with the same text.
  expect(fs.statSync(target).mtimeMs).toBe(mtimeMs);

  card('CC_labelB');
  expect((await write())[0]).toBe("    'dialog/vA': 'CC_labelB';");
  put('prefabs/dialog/vA.ts', "throw Error('no ink');");
  await expect(write()).rejects.toThrow('content/prefabs/dialog/vA.ts: no ink');
});
