import { nodesNamed } from '#engine/input/reach';
import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/ui/Label';

/** The topmost node of that name; one that shows goes before hidden ones. */
export const find = (name: string): Node | undefined => {
  const nodes = nodesNamed(name);
  return nodes.find((node) => node.activeInScene) ?? nodes[0];
};

export const isShown = (name: string): boolean => !!find(name)?.activeInScene;

/** What a label says. */
export const textOf = (name: string): string => find(name)!.getComponent(Label)!.string;
