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
  /** Of the last pose. */
  #matrices = new Float32Array(0);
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
    this.#matrices = new Float32Array(pieces.reduce((sum, { bend }) => sum + (bend ? 12 : 6), 0));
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

  /** Only what has moved is placed and drawn anew: at ease, legs stand still. */
  pose(matrices: Float32Array): void {
    const before = this.#matrices;
    let m = 0;
    for (const { quads, cuts } of this.#runs) {
      let at = 0;
      let moved = false;
      for (const cut of cuts) {
        const end = m + (cut.bend ? 12 : 6);
        let i = m;
        while (i < end && matrices[i] === before[i]) i++;
        if (i < end) {
          moved = true;
          placeCut(quads.corners, at, cut, matrices, m);
        }
        at += (cut.rows.length - 1) * CORNERS;
        m = end;
      }
      if (moved) quads.change();
    }
    before.set(matrices);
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

/** Puts the corners of a picture's quads where the matrices at `m` say. */
const placeCut = (
  corners: Float32Array,
  at: number,
  { left, right, rows, bend }: Cut,
  matrices: Float32Array,
  m: number,
): void => {
  const last = rows.length - 1;
  for (let i = 0; i <= last; i++) {
    placeRow(row, matrices, m, rows[i]!, bend);
    // by index: taking the array apart makes an iterator for each row
    const x0 = row[0]! + row[2]! * left;
    const y0 = -(row[1]! + row[3]! * left);
    const x1 = row[0]! + row[2]! * right;
    const y1 = -(row[1]! + row[3]! * right);
    // the lower corners of one quad are the upper ones of the next
    if (i) {
      corners[at + 8] = x1;
      corners[at + 9] = y1;
      corners[at + 12] = x0;
      corners[at + 13] = y0;
      at += CORNERS;
    }
    if (i === last) return;
    corners[at] = x0;
    corners[at + 1] = y0;
    corners[at + 4] = x1;
    corners[at + 5] = y1;
  }
};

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
