/*
 * Draws a cross from two coloured bars, for example 2048 by 2 and 2 by 2048.
 */
import type { Color } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { LayerColor } from '#zuframework/view/LayerColor';

/** Two lines that cross at the node's origin. */
export const addCross = (node: Node, color: Color, length: number, width: number, order?: number): void => {
  // The same two measures, swapped for the second bar.
  for (const [w, h] of [
    [length, width],
    [width, length],
  ] as const) {
    const line = new LayerColor(color);
    line.setContentSize(w, h);
    node.addChild(line, order);
  }
};
