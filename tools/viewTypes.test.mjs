/*
 * Builds a small tree of views in a temporary folder and compares the entries written for it,
 * before and after one view is deleted.
 */
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { writeViewTypes } from './viewTypes.mjs';

test('a view is known by the name of its file or by its own, and by no other', () => {
  const root = fs.mkdtempSync(path.join(os.tmpdir(), 'views-'));
  onTestFinished(() => fs.rmSync(root, { recursive: true }));
  const put = (name, text = '') => {
    const file = path.join(root, 'src/game/view', name);
    fs.mkdirSync(path.dirname(file), { recursive: true });
    fs.writeFileSync(file, text);
  };
  const write = () => {
    writeViewTypes(root);
    return fs.readFileSync(path.join(root, 'build/types/views.d.ts'), 'utf8').match(/^ {2}.*$/gm);
  };
  for (const name of ['vA.ts', 'vA.test.ts', 'vA.sample.ts', 'Helper.ts', 'visit.ts'])
    put(`dialog/main/${name}`);
  // The space at the end must survive into the key, as `viewName` is taken untrimmed.
  put('node/vB.ts', "export class vB {\n  static viewName = 'vB ';\n}");
  const known = [
    "  'vA': import('../../src/game/view/dialog/main/vA').vA;",
    "  'vB ': import('../../src/game/view/node/vB').vB;",
  ];
  expect(write()).toEqual(known);
  // The list is made afresh from the folder, so vB's entry goes with its file.
  fs.rmSync(path.join(root, 'src/game/view/node/vB.ts'));
  expect(write()).toEqual(known.slice(0, 1));
});
