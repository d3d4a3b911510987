import { runner } from '../action/runner';
import type { Action } from '../action/types';
import { Emitter } from '../events';
import { bounds, Color, invert, type Matrix, multiply, type Point, type Rect, transform } from '../math';
import type { Component } from './Component';
import { componentClass } from './registry';
import { Transform } from './Transform';
import { doomed } from './teardown';

export type ComponentType<T extends Component = Component> = new () => T;

/** Above everything; several nodes may share it. */
export const HIGHEST_Z = 2 ** 31 - 1;

/** Where figures on the 3D stage appear on the canvas; the stage puts its camera's answer here. */
export const stageView: { figure: (node: Node) => Matrix } = { figure: (node) => node.localMatrix() };

/**
 * A node of the scene: its place, looks that pass on to its children, components, events and actions. Constructors make
 * no virtual calls, so subclasses may freely use class fields and override `setContentSize`, `setAnchorPoint`, `color`,
 * `eulerAngles` and `tearDown`.
 */
export class Node extends Transform {
  name: string;
  /** Only stored for the game; where a node is drawn depends on its place in the tree. */
  is3D = false;
  /** Capture group of cameras, 0 to 31. */
  group = 0;
  /** Touches on this node are not passed on to its ancestors. */
  swallowsTouches = false;

  #parent: Node | null = null;
  #children: Node[] = [];
  #components: Component[] = [];
  #events: Emitter | null = null;
  #color = Color.WHITE;
  #opacity = 255;
  #zIndex = 0;
  #active = true;
  #inScene = false;
  #root = false;
  #space = false;
  #valid = true;

  constructor(name = '') {
    super();
    this.name = name;
  }

  // ---- looks ----

  /** Tints the node's own content, not its children. */
  get color(): Color {
    return this.#color;
  }
  set color(value: Color) {
    this.#color = value;
    this.#events?.emit('color-changed', this);
  }

  /** 0 to 255, fractions included; passes on to the children. */
  get opacity(): number {
    return this.#opacity;
  }
  set opacity(value: number) {
    this.#opacity = Math.min(255, Math.max(0, value));
    this.drawNode?.opacity(this.#opacity / 255);
  }

  get zIndex(): number {
    return this.#zIndex;
  }
  set zIndex(value: number) {
    if (value === this.#zIndex) return;
    this.#zIndex = value;
    if (this.#parent) this.#parent.#resort(this);
  }

  get active(): boolean {
    return this.#active;
  }
  set active(on: boolean) {
    if (on === this.#active) return;
    this.#active = on;
    this.drawNode?.visible(on);
    if (this.#parent ? this.#parent.#inScene : this.#root) this.#setInScene(on);
  }

  /** It is in the running scene, and neither it nor any ancestor is inactive. */
  get activeInScene(): boolean {
    return this.#inScene;
  }

  // ---- tree ----

  get parent(): Node | null {
    return this.#parent;
  }
  set parent(node: Node | null) {
    if (node) node.addChild(this);
    else this.removeFromParent();
  }

  /** In drawing order. Don't change the list. */
  get children(): readonly Node[] {
    return this.#children;
  }

  get childrenCount(): number {
    return this.#children.length;
  }

  /**
   * Moves the child here, above others with the same z-order, and gives it back. Its components, actions and timers keep
   * running.
   */
  addChild<T extends Node>(child: T, zIndex = child.zIndex, name = child.name): T {
    if (!child.#valid)
      throw new Error(`${name || 'a node'} was destroyed and can't be added to ${this.name}`);
    for (let up: Node | null = this; up; up = up.#parent) {
      if (up === child) throw new Error(`${name || 'a node'} can't be added below itself`);
    }
    const from = child.#parent;
    const stays = child.#inScene && this.#inScene;
    child.#detach(!stays);
    // a hook of its own has moved it meanwhile
    child.#detach(false);
    child.name = name;
    child.#zIndex = zIndex;
    child.#parent = this;
    this.#place(child);
    if (!stays) child.#setInScene(this.#inScene && child.#active);
    if (from && from !== this) from.emit('children-changed', from);
    this.emit('children-changed', this);
    return child;
  }

  removeFromParent(): void {
    const parent = this.#parent;
    this.#detach(true);
    parent?.emit('children-changed', parent);
  }

  removeAllChildren(): void {
    for (const child of [...this.#children]) child.removeFromParent();
  }

  destroyAllChildren(): void {
    for (const child of [...this.#children]) child.destroy();
  }

  getChildByName(name: string): Node | null {
    return this.#children.find((c) => c.name === name && c.#valid) ?? null;
  }

  /** By path from here, such as "Stage3DRoot/Stage3DRootContent". */
  find(path: string): Node | null {
    let node: Node | null = this;
    for (const name of path.split('/')) node = node?.getChildByName(name) ?? null;
    return node;
  }

  /** Everything below, parents before their children. */
  *descendants(): Generator<Node> {
    const left: Node[] = [];
    for (let node: Node | undefined = this; node; node = left.pop()) {
      if (node !== this) yield node;
      for (let i = node.#children.length; i--; ) left.push(node.#children[i]!);
    }
  }

  // ---- components ----

  get components(): readonly Component[] {
    return this.#components;
  }

  /** `setUp` runs before the component hears anything of its node. */
  addComponent<T extends Component>(type: ComponentType<T> | string, setUp?: (component: T) => void): T {
    const Type = (typeof type === 'string' ? componentClass(type) : type) as ComponentType<T> &
      typeof Component;
    const there = Type.unique && this.getComponent(Type as ComponentType<T>);
    if (there) return there;
    const component = new Type() as T;
    setUp?.(component);
    component.attach(this);
    this.#components.push(component);
    component.refresh();
    return component;
  }

  /** The first of the kind, subclasses included. */
  getComponent<T extends Component>(type: ComponentType<T> | string): T | null {
    const Type = typeof type === 'string' ? componentClass(type) : type;
    return (this.#components.find((c) => c instanceof Type) as T) ?? null;
  }

  getComponents<T extends Component>(type: ComponentType<T>): T[] {
    return this.#components.filter((c) => c instanceof type) as T[];
  }

  /** On this node or the first one below it that has one. */
  getComponentInChildren<T extends Component>(type: ComponentType<T>): T | null {
    const own = this.getComponent(type);
    if (own) return own;
    for (const node of this.descendants()) {
      const found = node.getComponent(type);
      if (found) return found;
    }
    return null;
  }

  getComponentsInChildren<T extends Component>(type: ComponentType<T>): T[] {
    return [this, ...this.descendants()].flatMap((node) => node.getComponents(type));
  }

  removeComponent(component: Component): void {
    const at = this.#components.indexOf(component);
    if (at < 0) return;
    this.#components = this.#components.filter((c) => c !== component);
    component.tearDown();
  }

  // ---- events ----

  /** A capture listener hears a touch before the node that takes it. */
  on(type: string, fn: (...args: any[]) => void, owner?: unknown, capture = false): void {
    this.#events ??= new Emitter();
    this.#events.on(capture ? `${type}:capture` : type, fn, owner);
  }

  once(type: string, fn: (...args: any[]) => void, owner?: unknown): void {
    this.#events ??= new Emitter();
    this.#events.once(type, fn, owner);
  }

  /** Without a function all listeners of the type go (of the owner, when one is given). */
  off(type: string, fn?: (...args: any[]) => void, owner?: unknown, capture = false): void {
    this.#events?.off(capture ? `${type}:capture` : type, fn, owner);
  }

  emit(type: string, ...args: unknown[]): void {
    this.#events?.emit(type, ...args);
  }

  hasListener(type: string): boolean {
    return this.#events?.has(type) ?? false;
  }

  // ---- actions ----

  runAction<T extends Action>(action: T): T {
    runner.run(this, action);
    return action;
  }
  stopAllActions(): void {
    runner.stopAll(this);
  }
  /** Stops all actions with the tag. */
  stopActionByTag(tag: number): void {
    runner.stopByTag(this, tag);
  }
  getActionByTag(tag: number): Action | null {
    return runner.byTag(this, tag);
  }
  getNumberOfRunningActions(): number {
    return runner.count(this);
  }
  pauseAllActions(): void {
    runner.pause(this);
  }
  resumeAllActions(): void {
    runner.resume(this);
  }

  // ---- coordinates: the world begins at the lower left of the canvas ----

  worldMatrix(): Matrix {
    if (this.#space || this.#parent?.isSpace) return stageView.figure(this);
    const local = this.localMatrix();
    return this.#parent ? multiply(this.#parent.worldMatrix(), local) : local;
  }

  /** The point in the world for one relative to the anchor. */
  toWorld(p: Point = { x: 0, y: 0 }): Point {
    return transform(this.worldMatrix(), p);
  }

  /** To a point relative to the anchor. */
  toLocal(world: Point): Point {
    return transform(invert(this.worldMatrix()), world);
  }

  /** To a point relative to the lower left corner of the content. */
  toCorner(world: Point): Point {
    const p = this.toLocal(world);
    const box = this.box;
    return { x: p.x - box.x, y: p.y - box.y };
  }

  /** The upright rectangle around the content. */
  worldBox(): Rect {
    return bounds(this.worldMatrix(), this.box);
  }

  worldRectToLocal(rect: Rect): Rect {
    return bounds(invert(this.worldMatrix()), rect);
  }

  /** Its children stand in 3D space; those that aren't a space themselves are flat figures facing the screen. */
  get isSpace(): boolean {
    return this.#space;
  }
  set isSpace(on: boolean) {
    this.#space = on;
    this.#stand();
    for (const child of this.#children) child.#stand();
  }

  // ---- end ----

  get isValid(): boolean {
    return this.#valid;
  }

  /** Invalid immediately; taken down at the end of the frame, so a node may be destroyed inside its own touch handler. */
  destroy(): void {
    if (!this.#valid) return;
    this.#valid = false;
    doomed.add(this);
  }

  /** Runs exactly once, when the node is actually taken down. Overrides must call it last. */
  tearDown(): void {
    this.#valid = false;
    doomed.delete(this);
    // components are disabled while the tree is still complete, so they can save a child for later use
    this.#setInScene(false);
    for (const child of [...this.#children]) if (child.#parent === this) child.tearDown();
    for (const component of [...this.#components]) component.tearDown();
    runner.stopAll(this);
    this.#detach(true);
    this.#components = [];
    this.#events?.clear();
    this.freeDrawing();
  }

  /** Called by the world only: the roots of the scene have no parent. */
  becomeRoot(on: boolean): void {
    this.#root = on;
    this.#setInScene(on && this.#active);
  }

  /** On the stage, flat nodes are drawn where the camera sees them, not where their parent would put them. */
  #stand(): void {
    const figure = !this.#space && !!this.#parent?.isSpace;
    this.drawNode?.figure(figure ? () => this.pressed(this.worldMatrix()) : null);
  }

  #place(child: Node): void {
    const list = this.#children;
    let at = list.length;
    while (at > 0 && list[at - 1]!.#zIndex > child.#zIndex) at--;
    if (at === list.length) list.push(child);
    else list.splice(at, 0, child);
    if (child.drawNode) this.drawNode?.insert(child.drawNode, at);
    if (this.#space) child.#stand();
  }

  #resort(child: Node): void {
    this.#children.splice(this.#children.indexOf(child), 1);
    child.drawNode?.remove();
    this.#place(child);
  }

  #detach(leaves: boolean): void {
    const parent = this.#parent;
    if (!parent) return;
    if (leaves) this.#setInScene(false);
    // a hook of its own has moved it: that holds
    if (this.#parent !== parent) return;
    parent.#children.splice(parent.#children.indexOf(this), 1);
    this.drawNode?.remove();
    this.#parent = null;
    if (parent.#space) this.#stand();
    if (leaves) this.#setInScene(false);
  }

  #setInScene(on: boolean): void {
    if (on === this.#inScene) return;
    this.#inScene = on;
    if (on) runner.wake(this);
    for (const component of [...this.#components]) {
      if (this.#inScene !== on) return;
      component.refresh();
    }
    for (const child of [...this.#children]) {
      if (this.#inScene !== on) return;
      // a hook may have hidden or moved it meanwhile
      if (child.#parent === this) child.#setInScene(on && child.#active);
    }
  }
}
