import { assets } from '../assets/assets';
import type { Texture } from '../assets/types';
import { type Drawer, type DrawMaterial, type DrawNode, type DrawSprite, drawer } from '../draw';
import { Component } from '../scene/Component';
import { Material } from './material';

type Content = Pick<DrawSprite, 'box' | 'tint' | 'visible' | 'material' | 'free'>;

/** A visible component. Its drawing object is created when the node first enters the scene. */
export abstract class Painted<T extends Content> extends Component {
  #drawing: T | null = null;
  #material: Material | null = null;
  #textures: readonly Texture[] = [];
  #holds = false;
  readonly #repaint = () =>
    this.#drawing?.material(this.#material?.name === 'normal' ? null : this.#material);

  /** null: the normal look. */
  get material(): Material | null {
    return this.#material;
  }
  set material(next: DrawMaterial | null) {
    this.#material?.leave(this.#repaint);
    this.#material = !next || next instanceof Material ? next : new Material(next);
    this.#material?.join(this.#repaint);
    this.#repaint();
  }

  /** There is only material 0. */
  setMaterial(_index: 0, material: DrawMaterial | null): void {
    this.material = material;
  }

  /** null when headless, and before the node first enters the scene. */
  protected get drawing(): T | null {
    return this.#drawing;
  }

  /** Says what it shows: that stays in memory while the component is in the scene. */
  protected showing(textures: readonly Texture[]): void {
    const before = this.#textures;
    this.#textures = textures;
    if (!this.#holds) return;
    for (const texture of textures) assets.hold(texture);
    for (const texture of before) assets.letGo(texture);
  }

  protected abstract make(drawer: Drawer, on: DrawNode): T;
  /** Passes everything the component shows to its new drawing object. */
  protected abstract paint(drawing: T): void;

  protected placed(): void {
    this.#drawing?.box(this.node.box);
  }

  protected tinted(): void {
    this.#drawing?.tint(this.node.color);
  }

  override onEnable(): void {
    const { node } = this;
    this.#holds = true;
    for (const texture of this.#textures) assets.hold(texture);
    if (!this.#drawing && drawer && node.drawNode) {
      const drawing = this.make(drawer, node.drawNode);
      this.#drawing = drawing;
      node.on('size-changed', this.placed, this);
      node.on('anchor-changed', this.placed, this);
      node.on('color-changed', this.tinted, this);
      this.placed();
      this.tinted();
      this.paint(drawing);
      if (this.#material) this.#repaint();
    }
    this.#drawing?.visible(true);
  }

  override onDisable(): void {
    this.#holds = false;
    for (const texture of this.#textures) assets.letGo(texture);
    this.#drawing?.visible(false);
  }

  override onDestroy(): void {
    this.#material?.leave(this.#repaint);
    for (const event of ['size-changed', 'anchor-changed', 'color-changed'])
      this.node.off(event, undefined, this);
    this.#drawing?.free();
    this.#drawing = null;
  }
}
