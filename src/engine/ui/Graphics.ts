import type { Drawer, DrawNode, DrawShapes } from '../draw';
import type { Point, Rect } from '../math';
import { type Paint, toColor } from './color';
import { Painted } from './Painted';

interface Shape {
  /** x and y in turn. */
  points: number[];
  color: Paint;
  /** Width of the line, or null to fill the area. */
  width: number | null;
}

export interface Pen {
  color?: Paint;
  /** Width of lines and outlines. */
  width?: number;
  /** Fills the area in place of drawing its outline. */
  fill?: boolean;
}

/** Number of corners that keeps a polygon within a tenth of a unit of its circle. */
const cornersOf = (radius: number): number => Math.max(12, Math.ceil(7 * Math.sqrt(radius)));

/**
 * Lines and areas drawn by code, measured from the node's anchor. They stay until `clear`; what is drawn later lies
 * above. `color` and `lineWidth` hold for all that says nothing else.
 */
export class Graphics extends Painted<DrawShapes> {
  color: Paint = '#ffffff';
  lineWidth = 2;
  #shapes: Shape[] = [];

  line(from: Point, to: Point, pen?: Pen): void {
    this.lines([from, to], pen);
  }

  /** Draws a line from point to point; it isn't closed. */
  lines(points: readonly Point[], { color = this.color, width = this.lineWidth }: Pen = {}): void {
    this.#add({ points: points.flatMap(({ x, y }) => [x, y]), color, width });
  }

  polygon(points: readonly Point[], { fill, ...pen }: Pen = {}): void {
    const [first, second] = points;
    if (!first || !second) return;
    if (fill) {
      const { color = this.color } = pen;
      this.#add({ points: points.flatMap(({ x, y }) => [x, y]), color, width: null });
      return;
    }
    // it begins on an edge: two ends that meet at a corner would leave a notch there
    const begin = { x: (first.x + second.x) / 2, y: (first.y + second.y) / 2 };
    this.lines([begin, ...points.slice(1), first, begin], pen);
  }

  /** x and y are its lower left corner. */
  rect({ x, y, width, height }: Rect, pen?: Pen): void {
    const [right, top] = [x + width, y + height];
    this.polygon(
      [
        { x, y },
        { x: right, y },
        { x: right, y: top },
        { x, y: top },
      ],
      pen,
    );
  }

  circle(middle: Point, radius: number, pen?: Pen): void {
    const count = cornersOf(radius);
    const at = (i: number): Point => {
      const angle = (i / count) * 2 * Math.PI;
      return { x: middle.x + radius * Math.cos(angle), y: middle.y + radius * Math.sin(angle) };
    };
    this.polygon(
      Array.from({ length: count }, (_, i) => at(i)),
      pen,
    );
  }

  clear(): void {
    this.#shapes = [];
    this.drawing?.clear();
  }

  protected make(drawer: Drawer, on: DrawNode): DrawShapes {
    return drawer.shapes(on);
  }

  protected paint(drawing: DrawShapes): void {
    for (const shape of this.#shapes) this.#draw(drawing, shape);
  }

  #add(shape: Shape): void {
    this.#shapes.push(shape);
    if (this.drawing) this.#draw(this.drawing, shape);
  }

  #draw(drawing: DrawShapes, { points, color, width }: Shape): void {
    if (width === null) drawing.polygon(points, toColor(color));
    else drawing.line(points, width, toColor(color));
  }
}
