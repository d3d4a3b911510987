import { type Batch, type BatchableElement, type Batcher, Texture } from 'pixi.js';
import type { DrawLight, DrawMaterial } from '../draw';
import type { Color, Rect } from '../math';
import type { NodeView } from './NodeView';

/** Numbers for one quad: of each corner its place (y downwards) and its place in the texture. */
export const CORNERS = 16;

/** A colour of `colors`: 0xaabbggrr. */
export const packColor = ({ r, g, b, a }: Color): number => ((a << 24) | (b << 16) | (g << 8) | r) >>> 0;

/** Shaders by material; all other materials look normal. */
const SHADERS: Record<string, 'grey' | 'sweep'> = {
  grey: 'grey',
  'em/material/sprite-flash-light': 'sweep',
};

/**
 * Whatever a node shows is a number of textured quads in batches that all nodes share. When the quads look different, only
 * their own numbers in the batch are written again; all batches are built anew when they need more room, another texture
 * that the batch doesn't have, or another shader.
 */
export class Quads implements BatchableElement {
  readonly topology = 'triangle-list';
  readonly blendMode = 'normal';
  readonly packAsQuad = false;
  batcherName = 'plain';
  texture = Texture.EMPTY;
  _textureId = 0;
  _attributeStart = 0;
  _indexStart = 0;
  _batcher: Batcher = null!;
  _batch: Batch = null!;

  /** CORNERS numbers for each quad; those that are not in use are all 0. */
  corners: Float32Array;
  /** A colour for each quad, made by `packColor`; null: all have the tint. */
  colors: Uint32Array | null = null;
  /** Colour of all quads, 0xbbggrr. */
  tint = 0xffffff;
  alpha = 1;
  additive = false;
  /** Drawn on whole pixels as long as its node is neither turned nor scaled. */
  crisp = false;
  shown = true;
  material: DrawMaterial | null = null;
  light: DrawLight | null = null;
  /** The node's rectangle, y upwards. */
  box: Rect = { x: 0, y: 0, width: 0, height: 0 };

  /** Whether it is part of the present batches. */
  listed = false;
  /** True when it has become too large for its place in the batch, or needs another shader. */
  #misfits = false;

  constructor(
    readonly view: NodeView,
    public capacity: number,
  ) {
    this.corners = new Float32Array(capacity * CORNERS);
  }

  get attributeSize(): number {
    return this.capacity * 4;
  }
  get indexSize(): number {
    return this.capacity * 6;
  }

  get visible(): boolean {
    return this.shown && this.capacity > 0 && this.texture !== Texture.EMPTY;
  }

  /** Makes room for this many quads and leaves them empty. */
  reserve(count: number): void {
    if (count > this.capacity) {
      this.capacity = this.capacity ? Math.max(count, Math.ceil(this.capacity * 1.5)) : count;
      this.corners = new Float32Array(this.capacity * CORNERS);
      if (this.colors) this.colors = new Uint32Array(this.capacity);
      this.#misfits = true;
    } else this.corners.fill(0, count * CORNERS);
  }

  put(
    i: number,
    x0: number,
    y0: number,
    x1: number,
    y1: number,
    u0: number,
    v0: number,
    u1: number,
    v1: number,
  ): void {
    const c = this.corners;
    let at = i * CORNERS;
    c[at++] = x0;
    c[at++] = y0;
    c[at++] = u0;
    c[at++] = v0;
    c[at++] = x1;
    c[at++] = y0;
    c[at++] = u1;
    c[at++] = v0;
    c[at++] = x1;
    c[at++] = y1;
    c[at++] = u1;
    c[at++] = v1;
    c[at++] = x0;
    c[at++] = y1;
    c[at++] = u0;
    c[at] = v1;
  }

  setTint(color: Color): void {
    this.tint = (color.b << 16) | (color.g << 8) | color.r;
    this.alpha = color.a / 255;
    this.change();
  }

  setMaterial(material: DrawMaterial | null): void {
    this.material = material;
    const name = (material && SHADERS[material.name]) ?? 'plain';
    if (name !== this.batcherName) {
      this.batcherName = name;
      this.#misfits = true;
    }
    this.change();
  }

  /** Must be called after every change of its looks. */
  change(): void {
    this.view.repaint();
  }

  /** Whether the present batches can't take the quads as they are now. */
  needsNewBatch(): boolean {
    if (this.visible !== this.listed) return true;
    if (!this.listed) return false;
    return this.#misfits || !this._batcher.checkAndUpdateTexture(this, this.texture);
  }

  /** The batches are being built: what is visible takes part in them. */
  join(light: DrawLight | null): void {
    this.listed = this.visible;
    this.light = light;
    this.#misfits = false;
  }
}
