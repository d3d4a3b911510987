import type { Bend, DrawMaterial, DrawPiece, DrawSkeleton } from '../draw';
import { Color, type Rect } from '../math';
import { placeRow, rowsOf } from './bend';
import type { NodeView } from './NodeView';
import { CORNERS, packColor, Quads } from './Quads';
import { textureOf } from './textures';

/** A piece's picture, seen from the piece's centre; y upwards. */
interface Cut {
  left: number;
  right: number;
  /** From the top edge to the bottom edge; between two rows lies one quad. */
  rows: number[];
  bend: Bend | undefined;
}

/** Neighbouring pieces on the same texture. */
interface Run {
  quads: Quads;
  pieces: DrawPiece[];
  cuts: Cut[];
}

const row = new Float32Array(4);

/** Pieces moved by matrices, drawn in their order. */
export class SkeletonContent implements DrawSkeleton {
  #runs: Run[] = [];
  #material: DrawMaterial | null = null;
  #color = Color.WHITE;
  #box: Rect = { x: 0, y: 0, width: 0, height: 0 };
  #shown = true;

  constructor(readonly view: NodeView) {}

  pieces(pieces: DrawPiece[]): void {
    this.free();
    let run: Run | null = null;
    for (const piece of pieces) {
      const texture = textureOf(piece.frame);
      if (run?.quads.texture !== texture) {
        run = { quads: new Quads(this.view, 0), pieces: [], cuts: [] };
        run.quads.texture = texture;
        this.#runs.push(run);
      }
      run!.pieces.push(piece);
      run!.cuts.push(cutOf(piece));
    }
    for (const { quads, pieces: own, cuts } of this.#runs) {
      const count = cuts.reduce((sum, { rows }) => sum + rows.length - 1, 0);
      quads.reserve(count);
      if (own.some((piece) => piece.color))
        quads.colors = Uint32Array.from(
          own.flatMap(({ color = Color.WHITE }, i) => cuts[i]!.rows.slice(1).map(() => packColor(color))),
        );
      let first = 0;
      for (const [i, piece] of own.entries()) first = place(quads, first, piece, cuts[i]!);
      quads.box = this.#box;
      quads.shown = this.#shown;
      quads.setTint(this.#color);
      quads.setMaterial(this.#material);
      this.view.add(quads);
    }
  }

  pose(matrices: Float32Array): void {
    let m = 0;
    for (const { quads, cuts } of this.#runs) {
      const { corners } = quads;
      let to = 0;
      for (const { left, right, rows, bend } of cuts) {
        for (let i = 0; i < rows.length; i++) {
          placeRow(row, matrices, m, rows[i]!, bend);
          const [x, y, across, rise] = row as unknown as [number, number, number, number];
          // the lower corners of one quad are the upper ones of the next
          if (i) {
            corners[to + 8] = x + across * right;
            corners[to + 9] = -(y + rise * right);
            corners[to + 12] = x + across * left;
            corners[to + 13] = -(y + rise * left);
            to += CORNERS;
          }
          if (i === rows.length - 1) break;
          corners[to] = x + across * left;
          corners[to + 1] = -(y + rise * left);
          corners[to + 4] = x + across * right;
          corners[to + 5] = -(y + rise * right);
        }
        m += bend ? 12 : 6;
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
}

/** The picture may have been trimmed. */
const cutOf = ({ frame: { rect, texture, size, trim }, width, height, bend }: DrawPiece): Cut => {
  const x = width / size.width;
  const y = height / size.height;
  const left = trim.x * x - width / 2;
  const top = height / 2 - trim.y * y;
  const bottom = top - (rect[3] / texture.scale) * y;
  return { left, right: left + (rect[2] / texture.scale) * x, rows: rowsOf(top, bottom, bend), bend };
};

/** Gives the piece's quads their places in the texture; returns the index of the next one. */
const place = (
  quads: Quads,
  first: number,
  { frame: { rect, texture } }: DrawPiece,
  { rows }: Cut,
): number => {
  const [u0, u1] = [rect[0] / texture.width, (rect[0] + rect[2]) / texture.width];
  const [top, bottom] = [rows[0]!, rows.at(-1)!];
  const at = (y: number) => (rect[1] + (rect[3] * (top - y)) / (top - bottom)) / texture.height;
  for (let i = 1; i < rows.length; i++)
    quads.put(first++, 0, 0, 0, 0, u0, at(rows[i - 1]!), u1, at(rows[i]!));
  return first;
};
