import { nodesNamed } from '#engine/input/reach';
import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/ui/Label';
import type { DialogName, View } from '#game/registry';
import { DialogBase } from '#zuframework/view/DialogBase';

/** The topmost node of that name; one that shows goes before hidden ones. */
export const find = (name: string): Node | undefined => {
  const nodes = nodesNamed(name);
  return nodes.find((node) => node.activeInScene) ?? nodes[0];
};

/** The topmost dialog of that name. When there is none it is undefined, which few tests need to ask. */
export const dialogNamed = <K extends DialogName>(name: K): View<K, DialogBase> =>
  nodesNamed(name).find((node) => node instanceof DialogBase) as View<K, DialogBase>;

export const isShown = (name: string): boolean => !!find(name)?.activeInScene;

/** What a label says. */
export const textOf = (name: string): string => find(name)!.getComponent(Label)!.string;
