/*
 * Feeds the import check small sets of modules as plain text, with paths as they stand below src,
 * so nothing is read from disk. The rows cover which folder may import from which, who may reach
 * the drawing code and its libraries, and which import cycles do harm. Harmless neighbours of the
 * forbidden cases stand beside them with null, so a check that grows too strict fails here as
 * well.
 */
import { expect, test } from 'vitest';
import { check } from './check-imports.mjs';

/**
 * It has to export a value under this name, as the first row imports it without the word type.
 */
const node = 'export class Node {}';

// Rows hold a title, the sources, and a part of the one fault expected, or null. A cycle counts
// when a name is read while its module loads: "extends A" in engine/b.ts does so, whereas c()
// inside a method of engine/a.ts does not, so that cycle gives one fault and not three. Handing on
// an exported function in a static field passes, because functions are there before their module
// runs; the same arrow function in a const is not, and is reported.
test.each([
  ['a layer below', { 'game/a.ts': "import { Node } from '../engine/node';", 'engine/node.ts': node }, null],
  [
    'a layer above',
    { 'engine/a.ts': "import type { B } from '../game/b';", 'game/b.ts': '' },
    'engine may not',
  ],
  [
    'a layer above by its short name',
    { 'engine/a.ts': "import type { B } from '#game/b';", 'game/b.ts': '' },
    'engine may not',
  ],
  [
    'far folders by their short names only',
    { 'game/view/a.ts': "import '../../engine/b';", 'engine/b.ts': '' },
    'game/view/a.ts:1: imports #engine/b by climbing',
  ],
  ['a layer beside', { 'zusdk/a.ts': "import '../zuframework/b';", 'zuframework/b.ts': '' }, 'zusdk may not'],
  [
    'drawing from the game',
    { 'game/a.ts': "import('../engine/render/b');", 'engine/render/b.ts': '' },
    'may not',
  ],
  [
    'a feature from core',
    { 'game/manager/core/a.ts': "import type { B } from '../shop/b';", 'game/manager/shop/b.ts': '' },
    'game/manager/core may not import game/manager/shop/b.ts',
  ],
  [
    'a feature behind what core may import',
    {
      'game/manager/core/a.ts': "import { all } from '#game/registry'; export const a = () => all;",
      'game/registry.ts': "import { b } from './manager/shop/b'; export const all = () => [b];",
      'game/manager/shop/b.ts': "import { a } from '../core/a'; export const b = () => a;",
    },
    'game/manager/core may not stand in a circle: game/registry.ts > game/manager/shop/b.ts > game/manager/core/a.ts',
  ],
  ['drawing from the start', { 'boot.ts': "import './engine/render/b';", 'engine/render/b.ts': '' }, null],
  ['a drawing library', { 'engine/a.ts': "import { Mesh } from 'three/webgpu';" }, 'only engine/render'],
  [
    'a circle while running',
    {
      'game/a.ts': "import { b } from './b'; export class A { b = b; static make() { return b; } }",
      'game/b.ts': "import { A } from './a'; export const b = () => new A();",
    },
    null,
  ],
  [
    'a circle of types',
    {
      'engine/a.ts': "import type { B } from './b'; export class A { b?: B }",
      'engine/b.ts': "import { A } from './a'; export class B extends A {}",
    },
    null,
  ],
  [
    'a circle while loading',
    {
      'engine/a.ts': "import { c } from './c'; export class A { make() { return c(); } }",
      'engine/b.ts': "import { A } from './a'; export class B extends A {}",
      'engine/c.ts': "import { B } from './b'; export const c = () => new B();",
    },
    'engine/b.ts:1: uses engine/a.ts while loading, which imports it in turn: engine/a.ts > engine/c.ts > engine/b.ts',
  ],
  [
    'a circle through a glob',
    {
      'game/a.ts': "export const all = () => import.meta.glob(['./v*.ts', '!./vC.ts'], { eager: true });",
      'game/vB.ts': "import { all } from './a'; export const b = all();",
      'game/vC.ts': "import { all } from './a'; export const c = all();",
    },
    'game/vB.ts:1: uses game/a.ts while loading, which imports it in turn: game/a.ts > game/vB.ts',
  ],
  [
    'a circle through a static field',
    {
      'game/a.ts': "import { b } from './b'; export class A { static list = [b]; }",
      'game/b.ts': "import { A } from './a'; export const b = () => A;",
    },
    'game/a.ts:1: uses game/b.ts while loading',
  ],
  [
    'a function that is handed on in a circle',
    {
      'game/a.ts': "import * as b from './b'; export class A { static make = b.make; }",
      'game/b.ts': "import { A } from './a'; export function make() { return A; }",
    },
    null,
  ],
  [
    'a constant that is handed on in a circle',
    {
      'game/a.ts': "import { make } from './b'; export class A { static make = make; }",
      'game/b.ts': "import { A } from './a'; export const make = () => A;",
    },
    'game/a.ts:1: uses game/b.ts while loading',
  ],
])('%s', (_name, sources, fault) => {
  const faults = check(sources);
  // The list must hold exactly one fault, so a second, unexpected one fails the row too. A part of
  // the text is enough, which lets the rows leave out the leading "src/".
  if (fault) expect(faults).toEqual([expect.stringContaining(fault)]);
  else expect(faults).toEqual([]);
});
