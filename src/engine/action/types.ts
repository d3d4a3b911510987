import type { Node } from '../scene/Node';

/** Something a node does over time. An action runs on one node at a time; use `clone` for another one. */
export interface Action {
  tag: number;
  /** Seconds; Infinity for what repeats for ever. */
  readonly duration: number;
  /** Starts from the node's current state; called again for every repetition. */
  begin(node: Node): void;
  /** Advances by dt seconds; returns the part of dt left over when it ended, or -1 while it runs. */
  step(dt: number): number;
  /** Cancels everything still to come, pending calls included. */
  stop(): void;
  clone(): Action;
}

/** Tag of an action without one. */
export const NO_TAG = -1;
