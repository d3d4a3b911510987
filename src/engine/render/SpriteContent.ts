import type { SpriteFrame } from '../assets/types';
import type { DrawSprite } from '../draw';
import { Content } from './content';
import { type FilledArea, radialPieces, straightPiece } from './filled';
import type { NodeView } from './NodeView';
import { textureOf } from './textures';

type Insets = Parameters<DrawSprite['slice']>[0];
type Fill = Parameters<DrawSprite['fill']>[0];

/** Where a column or row of a picture lies on its node; all from the upper left corner. */
interface Strip {
  from: number;
  to: number;
  start: number;
  end: number;
}

export class SpriteContent extends Content implements DrawSprite {
  #frame: SpriteFrame | null = null;
  #insets: Insets = null;
  #fill: Fill = null;

  constructor(view: NodeView) {
    super(view, 1);
  }

  frame(frame: SpriteFrame | null): void {
    this.#frame = frame;
    this.quads.texture = textureOf(frame);
    this.#update();
  }

  slice(insets: Insets): void {
    if (!insets && !this.#insets) return;
    this.#insets = insets;
    this.#update();
  }

  fill(fill: Fill): void {
    if (!fill && !this.#fill) return;
    this.#fill = fill;
    this.#update();
  }

  blend(additive: boolean): void {
    this.quads.additive = additive;
    this.quads.change();
  }

  #update(): void {
    this.layOut();
    this.quads.change();
  }

  protected override layOut(): void {
    const frame = this.#frame;
    if (!frame) return;
    const { quads } = this;
    const { size, trim, texture, rect } = frame;
    const { x, y, width, height } = quads.box;
    const [top, right, bottom, left] = this.#insets ?? [0, 0, 0, 0];
    const columns = strips(size.width, left, right, width, trim.x, trim.x + rect[2] / texture.scale);
    const rows = strips(size.height, top, bottom, height, trim.y, trim.y + rect[3] / texture.scale);
    const u = (from: number) => (rect[0] + (from - trim.x) * texture.scale) / texture.width;
    const v = (from: number) => (rect[1] + (from - trim.y) * texture.scale) / texture.height;
    const above = -y - height;

    if (this.#fill && columns.length === 1 && rows.length === 1) {
      const [column, row] = [columns[0]!, rows[0]!];
      const picture: FilledArea = {
        x: column.start + x,
        y: row.start + above,
        width: column.end - column.start,
        height: row.end - row.start,
        u: u(column.from),
        v: v(row.from),
        uWidth: u(column.to) - u(column.from),
        vHeight: v(row.to) - v(row.from),
        node: { x, y: above, width, height },
      };
      if (this.#fill.type === 'radial') radialPieces(quads, picture, this.#fill);
      else straightPiece(quads, picture, this.#fill);
      return;
    }
    quads.reserve(columns.length * rows.length);
    let i = 0;
    for (const row of rows) {
      for (const c of columns) {
        quads.put(
          i++,
          x + c.start,
          above + row.start,
          x + c.end,
          above + row.end,
          u(c.from),
          v(row.from),
          u(c.to),
          v(row.to),
        );
      }
    }
  }
}

/**
 * One axis of a picture, cut into its inner part and its edges, and then down to what was left after trimming. Edges keep
 * their size; they shrink together when there is no room for both. Two edges of 0: never cut that way.
 */
const strips = (
  size: number,
  first: number,
  last: number,
  room: number,
  seenFrom: number,
  seenTo: number,
): Strip[] => {
  const edges = first + last;
  const shrink = edges ? Math.min(1, room / edges) : 1;
  const all: Strip[] = [
    { from: 0, to: first, start: 0, end: first * shrink },
    { from: first, to: size - last, start: first * shrink, end: room - last * shrink },
    { from: size - last, to: size, start: room - last * shrink, end: room },
  ];
  const seen: Strip[] = [];
  for (const { from, to, start, end } of all) {
    const a = Math.max(from, seenFrom);
    const b = Math.min(to, seenTo);
    if (b - a < 1e-3 || end - start < 1e-3) continue;
    const step = (end - start) / (to - from);
    seen.push({ from: a, to: b, start: start + (a - from) * step, end: start + (b - from) * step });
  }
  return seen;
};
