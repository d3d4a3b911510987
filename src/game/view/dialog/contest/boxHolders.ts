import { Node } from '../../../../engine/scene/Node';

/** The places of the six live rooms, for the prefabs that have them. */
export const BOX_HOLDERS = {
  CC_nodeBox1: Node,
  CC_nodeBox2: Node,
  CC_nodeBox3: Node,
  CC_nodeBox4: Node,
  CC_nodeBox5: Node,
  CC_nodeBox6: Node,
} as const;

type Holder = 'nodeBox1' | 'nodeBox2' | 'nodeBox3' | 'nodeBox4' | 'nodeBox5' | 'nodeBox6';

/** In the order of the rooms. */
export const boxHolders = (view: Record<Holder, Node>): Node[] => [
  view.nodeBox1,
  view.nodeBox2,
  view.nodeBox3,
  view.nodeBox4,
  view.nodeBox5,
  view.nodeBox6,
];
