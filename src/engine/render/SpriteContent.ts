/*
 * Lays a sprite frame out as quads within the node's box: stretched, sliced by insets, continued
 * beyond chosen sides or partly filled. The setters store what they are given and lay everything
 * out again from the stored state, so their order does not matter. The picture is cut into columns
 * and rows, and each crossing becomes one quad. Heights in the box count upwards, those of the
 * quads downwards.
 */
import type { SpriteFrame } from '../assets/types';
import type { DrawSprite, Side } from '../draw';
import { Content } from './content';
import { type FilledArea, radialPieces, straightPiece } from './filled';
import type { NodeView } from './NodeView';
import { BEYOND, mirror, repeat, strips } from './strips';
import { textureOf } from './textures';

type Insets = Parameters<DrawSprite['slice']>[0];
type Fill = Parameters<DrawSprite['fill']>[0];

export class SpriteContent extends Content implements DrawSprite {
  #frame: SpriteFrame | null = null;
  #insets: Insets = null;
  #fill: Fill = null;
  #beyond: readonly Side[] = [];

  constructor(view: NodeView) {
    super(view, 1);
  }

  frame(frame: SpriteFrame | null): void {
    this.#frame = frame;
    this.quads.texture = textureOf(frame);
    this.#update();
  }

  slice(insets: Insets): void {
    // From none to none nothing changes, so the layout is spared; insets that are given are laid
    // out anew even if equal to the last.
    if (!insets && !this.#insets) return;
    this.#insets = insets;
    this.#update();
  }

  fill(fill: Fill): void {
    if (!fill && !this.#fill) return;
    this.#fill = fill;
    this.#update();
  }

  beyond(sides: readonly Side[]): void {
    this.#beyond = sides;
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

  /**
   * Without a frame the quads stay as they were; insets, fill and sides are kept and take effect
   * with the next frame.
   */
  protected override layOut(): void {
    const frame = this.#frame;
    if (!frame) return;
    const { quads } = this;
    const { size, trim, texture, rect } = frame;
    const { x, y, width, height } = quads.box;
    const [top, right, bottom, left] = this.#insets ?? [0, 0, 0, 0];
    const reach = (side: Side) => (this.#beyond.includes(side) ? BEYOND : 0);
    // The second argument is the part of the untrimmed picture that the texture really holds, in
    // design lengths: a rect 80 wide at scale 2 covers 40 from the trim on.
    const columns = strips(
      { size: size.width, edges: [left, right], room: width },
      { from: trim.x, to: trim.x + rect[2] / texture.scale },
      { before: reach('left'), after: reach('right'), goOn: mirror },
    );
    const rows = strips(
      { size: size.height, edges: [top, bottom], room: height },
      { from: trim.y, to: trim.y + rect[3] / texture.scale },
      { before: reach('top'), after: reach('bottom'), goOn: repeat(0.5 / texture.scale) },
    );
    // From a place in the untrimmed picture to a texture coordinate. With rect x 100, trim 4,
    // scale 2 and a texture 1000 wide, place 10 gives (100 + 12) / 1000 = 0.112.
    const u = (from: number) => (rect[0] + (from - trim.x) * texture.scale) / texture.width;
    const v = (from: number) => (rect[1] + (from - trim.y) * texture.scale) / texture.height;
    // The box's top edge in the quads' downward count: y 10 and height 40 give -50, and rows go
    // down from there.
    const above = -y - height;

    // A fill works on one undivided picture; as soon as there are more columns or rows, the quads
    // below are laid out without it.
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
