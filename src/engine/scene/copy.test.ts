/*
 * Copies nodes with copyNode and compares each copy with its original. The tests cover what a copy
 * takes over (looks, component settings, children), where its references lead, and what it leaves
 * behind, such as listeners and running actions. Several of them change the copy afterwards and
 * look at the original, because a shared object would show only then.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { advance, drag, runScene, startEngine } from '#harness/engine';
import { fadeOut } from '../action';
import type { PrefabNode, SpriteFrame } from '../assets/types';
import { Emitter } from '../events';
import { Color } from '../math';
import { Label } from '../ui/Label';
import { Material } from '../ui/material';
import { ScrollView } from '../ui/ScrollView';
import { Slider } from '../ui/Slider';
import { Sprite } from '../ui/Sprite';
import { Widget } from '../ui/Widget';
import '../ui';
import { Component } from './Component';
import { copyNode } from './copy';
import { Node } from './Node';
import { instantiate } from './prefab';
import { registerComponents } from './registry';

let canvas: Node;
beforeEach(() => {
  startEngine();
  canvas = runScene();
});

const build = (prefab: PrefabNode): Node => canvas.addChild(instantiate(prefab));

const frame: SpriteFrame = {
  path: '2d/heart',
  texture: { url: '', width: 40, height: 30, scale: 1, version: 0 },
  rect: [0, 0, 40, 30],
  size: { width: 40, height: 30 },
  trim: { x: 0, y: 0 },
};

describe('a copy of a node', () => {
  test('stands where the original stands in its parent, looks the same and shares nothing with it', () => {
    // The values differ from the defaults of a new node, so that one the copy forgets shows up in
    // the comparison.
    const heart = build({
      ...{ name: 'heart', x: 3, y: 4, z: 5, width: 40, height: 30, scaleX: -2, scaleZ: 3, anchorX: 0 },
      ...{ euler: [10, 20, 30], opacity: 99, color: '#ff0000', zIndex: 7, is3D: true },
      components: [{ type: 'Sprite', sizeMode: 'raw', additive: true }],
      children: [{ name: 'glow', active: false }],
    });
    const sprite = heart.getComponent(Sprite)!;
    // Set after the node was built, so the copy can only get these from the living component, not
    // from the prefab.
    sprite.spriteFrame = frame;
    sprite.material = new Material('grey');
    sprite.enabled = false;
    const copy = copyNode(heart);
    // `box` covers size and anchor in one value: with anchorX 0 and a size of 40 by 30 it starts
    // at y -15.
    const looks = (node: Node) => [
      ...[node.name, node.position, node.eulerAngles, node.scaleX, node.scaleY, node.scaleZ, node.box],
      ...[node.opacity, node.color, node.zIndex, node.is3D, node.find('glow')!.active],
    ];
    expect(looks(copy)).toEqual(looks(heart));
    const own = copy.getComponent(Sprite)!;
    expect({
      spriteFrame: own.spriteFrame,
      sizeMode: own.sizeMode,
      additive: own.additive,
      enabled: own.enabled,
    }).toEqual({ spriteFrame: frame, sizeMode: 'raw', additive: true, enabled: false });
    // A copy comes without a parent; whoever asks for it has to add it to the scene.
    expect([copy.parent, own.material!.name]).toEqual([null, 'grey']);

    // Changing the copy must leave the original as it was: its material has no strength set, and
    // its glow stays hidden.
    own.material!.set('strength', 1);
    copy.find('glow')!.active = true;
    expect([sprite.material!.get('strength'), heart.find('glow')!.active]).toEqual([undefined, false]);
  });

  test('works by itself: references into the tree lead to its own parts, all others to the same nodes', async () => {
    // A sibling of the list, not part of it, so a reference to it has no counterpart in the copy
    // and must stay as it is.
    const outside = canvas.addChild(new Node('outside'));
    const list = build({
      ...{ width: 100, height: 100 },
      components: [{ type: 'ScrollView', content: 'node:content' }],
      children: [
        { name: 'content', width: 100, height: 300, components: [{ type: 'Widget' }] },
        {
          ...{ name: 'track', width: 100, height: 10 },
          components: [{ type: 'Slider', handle: 'node:handle', progress: 0.25 }],
          children: [{ name: 'handle' }],
        },
      ],
    });
    list.find('content')!.getComponent(Widget)!.target = outside;
    const copy = canvas.addChild(copyNode(list));
    expect(copy.find('content')!.getComponent(Widget)!.target).toBe(outside);
    // The copy lies exactly over the list and was added later, so the finger is meant to move the
    // copy's content alone. The check asks for more than 30 of the 60 dragged, not for an exact
    // offset.
    await drag({ x: 288, y: 480 }, { x: 288, y: 540 });
    expect(copy.getComponent(ScrollView)!.offset.y).toBeGreaterThan(30);
    expect(list.getComponent(ScrollView)!.offset.y).toBe(0);
    copy.find('track')!.getComponent(Slider)!.progress = 1;
    // On a track 100 wide the handle runs from -50 to 50: progress 1 puts it at 50, while the
    // original's 0.25 keeps it at -50 + 25 = -25.
    expect([copy, list].map((node) => node.find('track/handle')!.x)).toEqual([50, -25]);
  });

  test('takes over no listeners, actions or callbacks that code has put on the original', async () => {
    // Unlike `Press` it is never registered, and the copy is expected to come without it.
    class Watch extends Component {}
    // Three kinds of field: a callback that must be null again in the copy, a plain value that
    // must be carried over, and an object that each instance has to make for itself.
    class Press extends Component {
      fOnPress: (() => void) | null = null;
      gap = 0.5;
      readonly events = new Emitter();
    }
    registerComponents({ Press });
    const onTouch = vi.fn();
    const button = build({
      ...{ name: 'back', width: 80, height: 40 },
      components: [{ type: 'Label', string: 'Back', overflow: 'shrink' }],
    });
    button.on('touch-end', onTouch);
    button.addComponent(Watch);
    const press = button.addComponent(Press);
    Object.assign(press, { fOnPress: onTouch, gap: 2 });
    button.runAction(fadeOut(1));
    // Destroyed just before the copy is made, with no frame in between; it must not turn up among
    // the copy's children.
    const gone = button.addChild(new Node('gone'));
    gone.destroy();
    const copy = canvas.addChild(copyNode(button));
    // Half of the one-second fade: had the action come along, the copy's opacity would by now be
    // below 255.
    await advance(0.5);
    expect({
      opacity: copy.opacity,
      actions: copy.getNumberOfRunningActions(),
      children: copy.childrenCount,
    }).toEqual({ opacity: 255, actions: 0, children: 0 });
    expect([copy.hasListener('touch-end'), copy.getComponent(Watch)]).toEqual([false, null]);
    const own = copy.getComponent(Press)!;
    // The emitters are compared by identity, since toEqual could take two separate empty ones for
    // the same.
    expect({ fOnPress: own.fOnPress, gap: own.gap, bSameEvents: own.events === press.events }).toEqual({
      fOnPress: null,
      gap: 2,
      bSameEvents: false,
    });
    expect([copy.getComponent(Label)!.string, copy.width]).toEqual(['Back', 80]);
    button.destroy();
    // Wrapped in a function so that expect can catch the error. This comes last because the checks
    // above need the button alive.
    expect(() => copyNode(button)).toThrow('destroyed');
  });

  test('of a view is a plain node that looks like it', () => {
    // The constructor needs a context and adds a child itself. Running it again for the copy, and
    // then copying the children too, would give two eyes; the count of 1 rules that out.
    class vFace extends Node {
      constructor(readonly context: object) {
        super('face');
        this.addChild(new Node('eye')).color = Color.BLACK;
      }
    }
    const copy = copyNode(canvas.addChild(new vFace({})));
    expect([copy.constructor, copy.childrenCount, copy.find('eye')!.color]).toEqual([Node, 1, Color.BLACK]);
  });
});
