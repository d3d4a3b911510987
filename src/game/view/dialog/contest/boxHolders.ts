import type { Node } from '#engine/scene/Node';

type Holder = 'nodeBox1' | 'nodeBox2' | 'nodeBox3' | 'nodeBox4' | 'nodeBox5' | 'nodeBox6';

/** The places of the six rooms, in their order. */
export const boxHolders = (view: Record<Holder, Node>): Node[] => [
  view.nodeBox1,
  view.nodeBox2,
  view.nodeBox3,
  view.nodeBox4,
  view.nodeBox5,
  view.nodeBox6,
];
