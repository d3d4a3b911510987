import { Texture } from 'pixi.js';
import type { DrawMaterial, DrawPiece, DrawSkeleton } from '../draw';
import { Color, type Rect } from '../math';
import type { NodeView } from './NodeView';
import { CORNERS, packColor, Quads } from './Quads';
import { textureOf } from './textures';

/** Neighbouring pieces on the same texture. */
interface Run {
  quads: Quads;
  first: number;
  count: number;
}

/** Pieces moved by matrices, drawn in their order. */
export class SkeletonContent implements DrawSkeleton {
  #runs: Run[] = [];
  /** Left, top, right and bottom edge of each piece, seen from its centre; y upwards. */
  #edges = new Float32Array();
  #material: DrawMaterial | null = null;
  #color = Color.WHITE;
  #box: Rect = { x: 0, y: 0, width: 0, height: 0 };
  #shown = true;

  constructor(readonly view: NodeView) {}

  pieces(pieces: DrawPiece[]): void {
    this.free();
    this.#edges = new Float32Array(pieces.length * 4);
    let run: Run | null = null;
    pieces.forEach((piece, i) => {
      const texture = textureOf(piece.frame);
      if (run?.quads.texture !== texture) {
        run = { quads: new Quads(this.view, 0), first: i, count: 0 };
        run.quads.texture = texture;
        this.#runs.push(run);
      }
      run!.count++;
    });
    for (const { quads, first, count } of this.#runs) {
      quads.reserve(count);
      const own = pieces.slice(first, first + count);
      if (own.some((piece) => piece.color))
        quads.colors = Uint32Array.from(own, ({ color = Color.WHITE }) => packColor(color));
      for (const [i, piece] of own.entries()) this.#prepare(quads, i, first + i, piece);
      quads.box = this.#box;
      quads.shown = this.#shown;
      quads.setTint(this.#color);
      quads.setMaterial(this.#material);
      this.view.add(quads);
    }
  }

  pose(matrices: Float32Array): void {
    const edges = this.#edges;
    for (const { quads, first, count } of this.#runs) {
      const { corners } = quads;
      let to = 0;
      for (let i = first; i < first + count; i++) {
        const m = i * 6;
        const e = i * 4;
        const [a, b, c, d] = [matrices[m]!, matrices[m + 1]!, matrices[m + 2]!, matrices[m + 3]!];
        const [x, y] = [matrices[m + 4]!, matrices[m + 5]!];
        const [left, top, right, bottom] = [edges[e]!, edges[e + 1]!, edges[e + 2]!, edges[e + 3]!];
        corners[to] = a * left + c * top + x;
        corners[to + 1] = -(b * left + d * top + y);
        corners[to + 4] = a * right + c * top + x;
        corners[to + 5] = -(b * right + d * top + y);
        corners[to + 8] = a * right + c * bottom + x;
        corners[to + 9] = -(b * right + d * bottom + y);
        corners[to + 12] = a * left + c * bottom + x;
        corners[to + 13] = -(b * left + d * bottom + y);
        to += CORNERS;
      }
      quads.change();
    }
  }

  box(rect: Rect): void {
    this.#box = rect;
    for (const { quads } of this.#runs) quads.box = rect;
  }

  tint(color: Color): void {
    this.#color = color;
    for (const { quads } of this.#runs) quads.setTint(color);
  }

  visible(on: boolean): void {
    this.#shown = on;
    for (const { quads } of this.#runs) {
      quads.shown = on;
      quads.change();
    }
  }

  material(material: DrawMaterial | null): void {
    this.#material = material;
    for (const { quads } of this.#runs) quads.setMaterial(material);
  }

  free(): void {
    for (const { quads } of this.#runs) this.view.drop(quads);
    this.#runs = [];
  }

  /** Notes the edges of the piece's picture, which may have been trimmed, and its place in the texture. */
  #prepare(quads: Quads, i: number, at: number, { frame, width, height }: DrawPiece): void {
    if (quads.texture === Texture.EMPTY) return;
    const { rect, texture, size, trim } = frame;
    const x = width / size.width;
    const y = height / size.height;
    const left = trim.x * x - width / 2;
    const top = height / 2 - trim.y * y;
    this.#edges.set(
      [left, top, left + (rect[2] / texture.scale) * x, top - (rect[3] / texture.scale) * y],
      at * 4,
    );
    const u = rect[0] / texture.width;
    const v = rect[1] / texture.height;
    quads.put(i, 0, 0, 0, 0, u, v, u + rect[2] / texture.width, v + rect[3] / texture.height);
  }
}
