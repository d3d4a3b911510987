/*
 * Turns lines and polygons into quads that add up until `clear`. `line` makes a quad for each
 * piece between two points, `polygon` one for each triangle; both hand them to `#quad`, which
 * takes the next free place and makes room when there is none.
 */
import { earcut, Texture } from 'pixi.js';
import type { DrawShapes } from '../draw';
import type { Color } from '../math';
import { Content } from './content';
import type { NodeView } from './NodeView';
import { CORNERS, packColor } from './Quads';

/** Lines and areas as white quads, each with its own colour. They keep their room when they are cleared and drawn anew. */
export class ShapeContent extends Content implements DrawShapes {
  #count = 0;

  constructor(view: NodeView) {
    super(view, 0);
    this.quads.colors = new Uint32Array(0);
    this.quads.texture = Texture.WHITE;
  }

  clear(): void {
    this.#count = 0;
    this.quads.corners.fill(0);
    this.quads.change();
  }

  line(points: number[], width: number, color: Color): void {
    const half = width / 2;
    for (let i = 2; i < points.length; i += 2) {
      const [x0, y0, x1, y1] = [points[i - 2]!, points[i - 1]!, points[i]!, points[i + 1]!];
      // Two equal points have length 0; dividing by 1 instead gives a quad without area, not NaN.
      const length = Math.hypot(x1 - x0, y1 - y0) || 1;
      // longer by half its width where another piece follows, so that the corner is closed
      const dx = ((x1 - x0) / length) * half;
      const dy = ((y1 - y0) / length) * half;
      const before = i > 2 ? 1 : 0;
      const after = i < points.length - 2 ? 1 : 0;
      const [ax, ay, bx, by] = [x0 - dx * before, y0 - dy * before, x1 + dx * after, y1 + dy * after];
      // From (0, 0) to (10, 0) with width 4, dx is 2 and dy 0: the corners lie at y 2 and -2.
      this.#quad([ax - dy, ay + dx, bx - dy, by + dx, bx + dy, by - dx, ax + dy, ay - dx], color);
    }
    this.quads.change();
  }

  polygon(points: number[], fill: Color): void {
    const corners = earcut(points);
    for (let i = 0; i < corners.length; i += 3) {
      // `earcut` gives point numbers, three for a triangle; doubled, they are places in the flat
      // list. The third corner is used twice, as a quad needs four.
      const [a, b, c] = [corners[i]! * 2, corners[i + 1]! * 2, corners[i + 2]! * 2];
      const last = [points[c]!, points[c + 1]!];
      this.#quad([points[a]!, points[a + 1]!, points[b]!, points[b + 1]!, ...last, ...last], fill);
    }
    this.quads.change();
  }

  protected override layOut(): void {}

  #quad(points: number[], color: Color): void {
    const { quads } = this;
    const i = this.#count++;
    if (i >= quads.capacity) {
      // `reserve` puts empty arrays in place of both when it grows, so the old ones are held here
      // and copied back.
      const { corners, colors } = quads;
      quads.reserve(i + 1);
      quads.corners.set(corners);
      quads.colors!.set(colors!);
    }
    for (let k = 0; k < 4; k++) {
      // The places in the texture stay 0, as white looks the same everywhere.
      quads.corners[i * CORNERS + k * 4] = points[k * 2]!;
      quads.corners[i * CORNERS + k * 4 + 1] = -points[k * 2 + 1]!;
    }
    quads.colors![i] = packColor(color);
  }
}
