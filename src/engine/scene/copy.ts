import { Emitter } from '../events';
import { Material } from '../ui/material';
import { Component } from './Component';
import { Node } from './Node';
import { isRegistered } from './registry';

type Copies = Map<unknown, unknown>;

const copyBare = (node: Node): Node => {
  const copy = new Node(node.name);
  copy.setContentSize(node.width, node.height);
  copy.setAnchorPoint(node.anchorX, node.anchorY);
  copy.position = node.position;
  copy.setScale(node.scaleX, node.scaleY, node.scaleZ);
  copy.eulerAngles = node.eulerAngles;
  copy.skewX = node.skewX;
  copy.skewY = node.skewY;
  copy.opacity = node.opacity;
  copy.color = node.color;
  copy.zIndex = node.zIndex;
  copy.group = node.group;
  copy.is3D = node.is3D;
  copy.isSpace = node.isSpace;
  copy.swallowsTouches = node.swallowsTouches;
  copy.active = node.active;
  return copy;
};

const copyTree = (node: Node, copies: Copies): Node => {
  const copy = copyBare(node);
  copies.set(node, copy);
  for (const child of node.children) if (child.isValid) copy.addChild(copyTree(child, copies));
  return copy;
};

/** Names of all properties that can be read and set from outside. */
const propertiesOf = (component: Component): Set<string> => {
  const names = new Set(Object.keys(component));
  let type = Object.getPrototypeOf(component);
  for (; type !== Component.prototype; type = Object.getPrototypeOf(type)) {
    for (const [name, { get, set }] of Object.entries(Object.getOwnPropertyDescriptors(type)))
      if (get && set) names.add(name);
  }
  return names.add('enabled');
};

const copyValue = (value: unknown, copies: Copies): unknown => {
  if (Array.isArray(value)) return value.map((one) => copyValue(one, copies));
  // otherwise a change to the look of one would show on the other
  if (value instanceof Material) return new Material(value);
  return copies.get(value) ?? value;
};

const copyProperties = (from: Component, to: Component, copies: Copies): void => {
  const source = from as unknown as Record<string, unknown>;
  const target = to as unknown as Record<string, unknown>;
  for (const name of propertiesOf(from)) {
    const value = source[name];
    // callbacks and listeners belong to the original
    if (typeof value === 'function' || value instanceof Emitter) continue;
    const own = copyValue(value, copies);
    // many properties follow from others until they are set
    if (!Object.is(target[name], own)) target[name] = own;
  }
};

/**
 * A second node like this one with all that is below it, outside the scene. It gets the components that prefabs may name;
 * where their properties refer to something in the tree, the copy's refer to its own. Listeners, actions and components
 * attached by code stay behind, so a view becomes a plain node that only looks like it.
 */
export const copyNode = (node: Node): Node => {
  if (!node.isValid) throw new Error(`${node.name || 'a node'} was destroyed and can't be copied`);
  const copies: Copies = new Map();
  const copy = copyTree(node, copies);
  const made: [Component, Component][] = [];
  for (const [one, its] of [...copies] as [Node, Node][]) {
    for (const component of one.components) {
      if (!isRegistered(component)) continue;
      const twin = its.addComponent(component.constructor as new () => Component);
      copies.set(component, twin);
      made.push([component, twin]);
    }
  }
  for (const [from, to] of made) copyProperties(from, to, copies);
  return copy;
};
