import type { Component } from '../../engine/scene/Component';
import { Node } from '../../engine/scene/Node';

/** What a prefab node is bound as: the node itself or one of its components. */
export type BindingType = typeof Node | (new () => Component);

/** Prefab node name -> [type, name of the view's touch handler]. */
export type BindingConfig = Record<string, [type: BindingType, handler?: string]>;

interface Touchable {
  registerOnTouchCallback?(fn: (event: unknown) => void): void;
}

const isNodeType = (type: BindingType): boolean => type === Node;

/** "CC_labelTitle" is bound to the field `labelTitle`. */
const fieldName = (nodeName: string): string => nodeName.slice(nodeName.indexOf('_') + 1);

export const bindPrefab = (view: object, instance: Node, config: BindingConfig): void => {
  const nodes = new Map<string, Node>();
  for (const node of [instance, ...instance.descendants()])
    if (!nodes.has(node.name)) nodes.set(node.name, node);
  const fields = view as Record<string, unknown>;
  for (const [name, [type, handler]] of Object.entries(config)) {
    const node = nodes.get(name);
    if (!node) continue;
    if (isNodeType(type)) {
      fields[fieldName(name)] = node;
      continue;
    }
    const Type = type as new () => Component;
    const component = node.getComponent(Type) ?? node.addComponent(Type);
    const method = handler ? fields[handler] : undefined;
    if (typeof method === 'function') {
      (component as Touchable).registerOnTouchCallback?.((event) => method.call(view, event));
    }
    fields[fieldName(name)] = component;
  }
};
