/*
 * Checks at run time that the nodes of a loaded prefab become fields and that its buttons reach
 * methods, and at compile time that wrong prefab or node names are refused. `Card` binds what two
 * prefabs share, and `vCard` narrows it to one of them. The test has to let the prefab arrive
 * before it reads fields or taps.
 */
import { expect, test } from 'vitest';
import type { PrefabNode } from '#engine/assets/types';
import { Node } from '#engine/scene/Node';
import { Label } from '#engine/ui/Label';
import { Sprite } from '#engine/ui/Sprite';
import { startFramework, tap } from '#harness/framework';
import { ScleableButton } from '../component/ScleableButton';
import { ViewBase } from './ViewBase';
import { withPrefab } from './withPrefab';

/**
 * Declaration merging adds these names to `Prefabs`; without them the calls below would not
 * type-check.
 */
declare module './withPrefab' {
  interface Prefabs {
    'test/vCard': 'CC_labelTitle' | 'CC_nodeRow' | 'CC_nodePicture' | Buttons;
    'test/vOtherCard': 'CC_labelTitle' | 'CC_nodeOther' | Buttons;
    'test/vPlainCard': 'CC_labelTitle';
  }
}
type Buttons = 'CC_buttonTake' | 'CC_buttonBack' | 'CC_buttonQuiet';

const BUTTONS = ['Take', 'Back', 'Quiet'];
/**
 * The buttons stand at x = -200, 0 and 200 and are 100 wide, so they don't overlap and a tap meets
 * just one.
 */
const CARD: PrefabNode = {
  name: 'vCard',
  children: [
    { name: 'CC_labelTitle', components: [{ type: 'Label' }] },
    { name: 'CC_nodeRow', children: [{ name: 'CC_nodePicture' }, { name: 'CC_nodeRow.on' }] },
    ...BUTTONS.map((name, i) => ({
      name: `CC_button${name}`,
      x: 200 * i - 200,
      width: 100,
      height: 100,
      components: [{ type: 'ScleableButton' }],
    })),
  ],
};

/**
 * Typed fields come only from nodes that both prefabs list, so `nodeRow` has to wait for the heir.
 */
abstract class Card extends withPrefab(ViewBase, ['test/vCard', 'test/vOtherCard'], {
  CC_buttonQuiet: ScleableButton,
}) {
  heard: string[] = [];

  onTouchButtonTake(): void {
    this.heard.push('take');
  }
  onTouchButtonQuiet(): void {
    this.heard.push('quiet');
  }
}

class vCard extends withPrefab(Card, 'test/vCard', {
  CC_nodePicture: Sprite,
  CC_buttonBack: 'onTouchButtonClose',
}) {
  onTouchButtonClose(): void {
    this.heard.push('close');
  }
}

test('a view has the nodes of its prefab as fields, and buttons call the methods named after them', async () => {
  const { canvas, asked, arrive } = startFramework();
  const view = new vCard();
  canvas.addChild(view);
  // `Card` passes an array, which names no single resource; the string given for `vCard` decides.
  expect(asked[0]!.path).toBe('test/vCard');
  arrive(CARD);
  expect([view.labelTitle, view.nodeRow, view.nodePicture, view.buttonQuiet]).toEqual([
    expect.any(Label),
    expect.any(Node),
    expect.any(Sprite),
    expect.any(ScleableButton),
  ]);
  for (const name of BUTTONS) await tap(`CC_button${name}`);
  // No 'quiet' is heard although `onTouchButtonQuiet` exists, because `CC_buttonQuiet` is bound to
  // a component instead. The Set drops repeats, so the number of calls per tap is not checked.
  expect([...new Set(view.heard)]).toEqual(['take', 'close']);
});

// what the types must refuse: `npm run types` tells when they don't
void ((card: Card, heir: vCard) => [
  // @ts-expect-error: no such prefab
  withPrefab(ViewBase, 'test/vNobody'),
  // @ts-expect-error: no such node
  withPrefab(ViewBase, 'test/vPlainCard', { CC_nodePicture: Sprite }),
  // @ts-expect-error: the base of the cards needs more
  withPrefab(Card, 'test/vPlainCard'),
  // @ts-expect-error: only one of its prefabs has it
  card.nodeOther,
  // @ts-expect-error: it is a Sprite
  heir.nodePicture.string,
]);
