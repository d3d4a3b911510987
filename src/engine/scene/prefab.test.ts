/*
 * Checks that a prefab becomes a working tree of nodes, with its references resolved, its colours
 * converted and its faults contained. `Link` has properties of several kinds and notes in `loaded`
 * what its reference pointed to at the moment it loaded, while `Holder` loads a further prefab
 * from inside onLoad. Both are registered before a test runs, because prefabs name components as
 * text.
 */
import { expect, test } from 'vitest';
import { advance, expectErrors, FRAME, runScene, startEngine } from '#harness/engine';
import { assets } from '../assets/assets';
import { setFetch } from '../assets/download';
import type { PrefabNode } from '../assets/types';
import { Color } from '../math';
import { Component } from './Component';
import { instantiate } from './prefab';
import { registerComponents } from './registry';

class Link extends Component {
  to: unknown = null;
  paint = Color.WHITE;
  list: unknown[] = [];
  text = '';
  override onLoad(): void {
    loaded.push(this.node.name, (this.to as { name: string })?.name);
  }
}

/** As views do: asks for its own prefab when it loads. */
class Holder extends Component {
  view = '';
  override onLoad(): void {
    assets.load(this.view, 'prefab', (_error, view) => this.node.addChild(instantiate(view!)));
  }
}
registerComponents({ Holder, Link });

let loaded: unknown[] = [];

test('all nodes and references of a prefab are in place before its components load', async () => {
  startEngine();
  const canvas = runScene();
  loaded = [];
  const prefab: PrefabNode = {
    name: 'dialog',
    components: [
      { type: 'Link', to: 'node:last', paint: '#102030', text: '#102030', list: ['frame:missing'] },
    ],
    children: [
      { name: 'top', zIndex: 5, x: 3, width: 10, anchorY: 1, color: '#ff0000', active: false },
      { name: 'last', opacity: 127.5, euler: [1, 2, 3] },
    ],
  };
  const node = instantiate(prefab);
  expect(loaded).toEqual([]);
  canvas.addChild(node);
  // The log is flat: a node's name, then the name its `to` led to. "last" is built after the node
  // that refers to it, so the reference must have been set later than both.
  expect(loaded).toEqual(['dialog', 'last']);
  const link = node.getComponent(Link)!;
  // The same text becomes a Color in `paint` and stays text in `text`, because the value a
  // property already has decides. The unknown frame becomes null.
  expect([link.paint.rgb, link.text, link.list]).toEqual([0x102030, '#102030', [null]]);
  // "top" comes first in the data, but its zIndex of 5 sorts it behind "last" at 0.
  const [last, top] = node.children;
  expect([last!.name, last!.opacity, last!.eulerAngles]).toEqual(['last', 127.5, { x: 1, y: 2, z: 3 }]);
  expect({ x: top!.x, anchorY: top!.anchorY, active: top!.active, rgb: top!.color.rgb }).toEqual({
    x: 3,
    anchorY: 1,
    active: false,
    rgb: 0xff0000,
  });
  expect(instantiate(prefab)).not.toBe(node);
  await advance(0.1);
});

test('a dialog that holds a view is complete in its first drawn frame', async () => {
  startEngine();
  const canvas = runScene();
  const files: Record<string, PrefabNode> = {
    dialog: { name: 'dialog', components: [{ type: 'Holder', view: 'view' }] },
    view: { name: 'view', components: [{ type: 'Link', to: 'frame:panel' }] },
  };
  setFetch(async (url) => new TextEncoder().encode(JSON.stringify(files[url])));
  assets.init(
    {
      frames: { panel: { atlas: 'ui', rect: [0, 0, 20, 20], size: [10, 10] } },
      atlases: { ui: { url: 'ui.webp', width: 64, height: 64, scale: 2 } },
      files: { 'prefab:dialog': 'dialog', 'prefab:view': 'view' },
    },
    '',
  );
  const open = () =>
    assets.load('dialog', 'prefab', (_error, dialog) => canvas.addChild(instantiate(dialog!)));
  open();
  expect(canvas.childrenCount).toBe(0);
  await advance(0.1);
  expect(canvas.find('dialog/view')!.getComponent(Link)!.to).toMatchObject({ path: 'panel' });

  canvas.destroyAllChildren();
  await advance(FRAME);
  open();
  // Even with both files loaded before, the callback doesn't run inside `load`. A single frame
  // must then do for the dialog and for the view it asks for.
  expect(canvas.childrenCount).toBe(0);
  await advance(FRAME);
  expect(canvas.find('dialog/view')).not.toBe(null);
});

test('a faulty component in a prefab is reported and does not affect the others', () => {
  startEngine();
  expectErrors('no component "Nothing"', 'no node "nobody"', 'no property "colour"');
  const node = instantiate({
    components: [
      { type: 'Nothing' },
      { type: 'Link', to: 'node:nobody' },
      { type: 'Link', colour: 1 },
      { type: 'Link', text: 'fine' },
    ],
  });
  // The two Links before this one stay on the node although setting their properties failed.
  expect(node.getComponents(Link).at(-1)!.text).toBe('fine');
});
