/*
 * Turns the plain data of a prefab into live nodes in three passes. `build` creates the whole
 * tree, noting named nodes in `named` and wanted components in `parts`; `instantiate` then
 * attaches the components, and last sets their properties through `resolve`. The result has no
 * parent yet, so the caller can still change it before adding it to the scene.
 */
import { assets } from '../assets/assets';
import { readReference } from '../assets/loaders';
import type { PrefabComponent, PrefabNode } from '../assets/types';
import { Color } from '../math';
import { guard } from '../report';
import type { Component } from './Component';
import { Node } from './Node';

/** Looks up the assets and nodes that a property refers to. An asset that failed to load becomes null. */
const resolve = (value: unknown, named: Map<string, Node>): unknown => {
  if (typeof value === 'string') {
    const reference = readReference(value);
    if (!reference) return value;
    const [kind, path] = reference;
    if (kind !== 'node') return assets.get(path, kind) ?? null;
    const node = named.get(path);
    if (!node) throw new Error(`there is no node "${path}" in the prefab`);
    return node;
  }
  // Arrays and plain objects are rebuilt at every level, so instances don't share them with the
  // prefab's data or with each other.
  if (Array.isArray(value)) return value.map((v) => resolve(v, named));
  if (value && typeof value === 'object')
    return Object.fromEntries(Object.entries(value).map(([key, v]) => [key, resolve(v, named)]));
  return value;
};

const build = (data: PrefabNode, named: Map<string, Node>, parts: [Node, PrefabComponent][]): Node => {
  const { name = '', x = 0, y = 0, z = 0, width = 0, height = 0, scaleX = 1, scaleY = 1, scaleZ = 1 } = data;
  const { anchorX = 0.5, anchorY = 0.5, angle = 0, euler, opacity = 255, color, active = true } = data;
  const node = new Node(name);
  // The first node of a name keeps it, counting parents before their children: if the root and a
  // child are both "a", "node:a" means the root.
  if (name && !named.has(name)) named.set(name, node);
  node.setContentSize(width, height);
  node.setAnchorPoint(anchorX, anchorY);
  node.setPosition(x, y, z);
  node.setScale(scaleX, scaleY, scaleZ);
  // With `euler` given, `angle` is ignored.
  if (euler) node.eulerAngles = { x: euler[0], y: euler[1], z: euler[2] };
  else if (angle) node.angle = angle;
  if (opacity !== 255) node.opacity = opacity;
  if (color) node.color = Color.hex(color);
  node.zIndex = data.zIndex ?? 0;
  node.is3D = data.is3D ?? false;
  node.active = active;
  for (const component of data.components ?? []) parts.push([node, component]);
  for (const child of data.children ?? []) node.addChild(build(child, named, parts));
  return node;
};

/** Creates an instance of a loaded prefab; its components load when it enters the scene. */
export const instantiate = (prefab: PrefabNode): Node => {
  const named = new Map<string, Node>();
  const parts: [Node, PrefabComponent][] = [];
  const root = build(prefab, named, parts);
  // properties may refer to any node and its components, so they are set after all of them exist
  const made = parts.map(([node, { type, ...properties }]) => {
    let component: Component | null = null;
    guard(`prefab ${root.name}, ${type} on ${node.name}`, () => {
      component = node.addComponent(type);
    });
    return [component as Record<string, unknown> | null, properties, `${type} on ${node.name}`] as const;
  });
  for (const [component, properties, where] of made) {
    if (!component) continue;
    // An error ends the work on this component only. Properties set before it keep their values,
    // those after it keep their defaults.
    guard(`prefab ${root.name}, ${where}`, () => {
      for (const [key, given] of Object.entries(properties)) {
        // `in` also finds accessors on the prototype, so a property with a getter and setter
        // passes.
        if (!(key in component)) throw new Error(`there is no property "${key}"`);
        const value = resolve(given, named);
        // The present value tells whether text means a colour, so a colour property needs a Color
        // as its default; one that starts as null would receive the bare text.
        component[key] =
          component[key] instanceof Color && typeof value === 'string' ? Color.hex(value) : value;
      }
    });
  }
  return root;
};
