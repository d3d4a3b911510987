/*
 * Runs the asset check on small made-up sources, prefabs and tables held in memory, and compares
 * the faults it returns with exact lines of text. The table of cases passes sources through the
 * shared list and prefabs; the two tests after it swap in prefabs of their own, and the last one
 * gives tables instead of sources.
 */
import { expect, test } from 'vitest';
import { check } from './check-assets.mjs';

const list = {
  frames: { '2d/icon/gold': {} },
  files: { 'prefab:view/node/vA': 'a.json', 'json:cfg/a': 'b.json' },
};
/**
 * The Label component is what lets a view ask for this node as a Label; CC_nodeA has no
 * components, so asking for it as one is a fault.
 */
const label = { name: 'CC_labelB', components: [{ type: 'Label', string: '' }] };
const button = { name: 'CC_buttonB', components: [{ type: 'ScleableButton' }] };
const prefabs = { 'view/node/vA': { name: 'vA', children: [{ name: 'CC_nodeA' }, label, button] } };
const view = (nodes, methods = '') => `
class vA extends withPrefab(ViewBase, 'node/vA', {
  ${nodes}
}) {${methods}}`;

// Rows hold a title, the sources by file name, and the faults expected. A fault carries the place
// where the name is written, so a node declared in a base class or a shared constant is reported
// there, not at the view that uses it. For a made name one fitting frame is enough: 2d/icon/
// followed by anything finds gold, while 2d/bg/ finds nothing and is reported with a star.
test.each([
  ['a picture with its extension', { 'src/a.ts': "load('2d/icon/gold.png')" }, []],
  [
    'a picture that is not there',
    { 'src/a.ts': "\nload('2d/icon/gem')" },
    ['src/a.ts:2: there is no frame:2d/icon/gem'],
  ],
  [
    'pictures by a made name',
    { 'src/a.ts': 'load(`2d/icon/$' + '{x}`); load(`2d/bg/$' + '{x}`)' },
    ['src/a.ts:1: there is no frame:2d/bg/*'],
  ],
  ['nodes that are there', { 'src/a.ts': view('CC_nodeA: Node, CC_labelB: Label') }, []],
  [
    'a node that is not there',
    { 'src/a.ts': view('CC_nodeX: Node') },
    ['src/a.ts:3: there is no node:view/node/vA#CC_nodeX'],
  ],
  [
    'a node without its text',
    { 'src/a.ts': view('CC_nodeA: Label') },
    ['src/a.ts:3: there is no node:view/node/vA#CC_nodeA'],
  ],
  [
    'nodes of a base class in another file',
    {
      'src/a.ts': view('CC_nodeX: Node').replace('vA extends', 'vBase extends').replace("'node/vA'", 'null'),
      'src/b.ts': "class vB extends withPrefab(vBase, 'node/vA') {}",
    },
    ['src/a.ts:3: there is no node:view/node/vA#CC_nodeX'],
  ],
  [
    'nodes that several views share',
    {
      'src/a.ts': view('...HOLDERS, CC_nodeA: Node'),
      'src/b.ts': 'export const HOLDERS = { CC_nodeX: Node } as const;',
    },
    ['src/b.ts:1: there is no node:view/node/vA#CC_nodeX'],
  ],
  [
    'buttons that methods hear by their names, and a method that is called',
    { 'src/a.ts': view('', 'onTouchButtonB() { this.onTouchButtonC(); } onTouchButtonC() {}') },
    [],
  ],
  [
    'a method that no button calls',
    { 'src/a.ts': view('', 'onTouchButtonX() {}') },
    ['src/a.ts:4: there is no node:view/node/vA#CC_buttonX'],
  ],
  [
    'a handler that nobody wrote, for a view with its prefab in a constant',
    {
      'src/a.ts': `const NAME = 'vA';${view("CC_buttonB: 'onTouchX'").replace("'node/vA'", '`node/${' + 'NAME}`')}`,
    },
    ['src/a.ts:3: there is no method:vA#onTouchX'],
  ],
  [
    'a handler that the base has',
    {
      'src/a.ts': view("CC_buttonB: 'onTouchX'").replace('ViewBase', 'vBase'),
      'src/b.ts': 'class vBase extends ViewBase { onTouchX() {} }',
    },
    [],
  ],
  [
    'a view whose prefab is not there',
    { 'src/a.ts': view('').replace('node/vA', 'node/vX') },
    ['src/a.ts:2: there is no prefab:view/node/vX'],
  ],
])('%s', (_, sources, faults) => {
  expect(check({ sources, list, prefabs })).toEqual(faults);
});

test('a label is one also where no view says so', () => {
  // CC_labelB lacks its Label component and is reported at the class, since no line names it;
  // CC_labelB.off lacks one too, yet gives no fault.
  const broken = {
    'view/node/vA': { name: 'vA', children: [{ name: 'CC_labelB' }, { name: 'CC_labelB.off' }] },
  };
  expect(check({ sources: { 'src/a.ts': view('') }, list, prefabs: broken })).toEqual([
    'src/a.ts:2: there is no node:view/node/vA#CC_labelB',
  ]);
});

test('paths in tables and prefabs count too', () => {
  const tables = {
    x_db: { types: ['S', 'A'], fields: ['icon', 'list'], values: [['2d/icon/gold', '["2d/icon/a", 1]']] },
  };
  const own = { 'view/node/vA': { components: [{ type: 'Sprite', spriteFrame: 'frame:2d/icon/b' }] } };
  expect(check({ list, prefabs: own, tables })).toEqual([
    'content/cfg/x_db.tsv:3: there is no frame:2d/icon/a',
    'content/prefabs/node/vA.ts: there is no frame:2d/icon/b',
  ]);
});
