import type { Point } from '../math';
import { Component } from '../scene/Component';
import { registerComponents } from '../scene/registry';

/** Swallows every touch on its node: neither nodes beneath it nor its ancestors get them. */
export class TouchBlocker extends Component {
  static override unique = true;
  /** If set, only taps, and only those at the points of the canvas for which it says so. */
  taps: ((point: Point) => boolean) | null = null;
}

/** Touches pass through its node, and through all that is below it in the tree. */
export class Untouchable extends Component {}

registerComponents({ TouchBlocker });
