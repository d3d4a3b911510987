import type { Node } from '../scene/Node';

/** Something a node does over time. An action runs on one node at a time; use `clone` for another one. */
export interface Action {
  tag: number;
  /** Seconds; Infinity for what repeats for ever. */
  readonly duration: number;
  /** Starts from the node as it is now; also when the action is repeated. */
  begin(node: Node): void;
  /** Takes dt seconds further; returns the part of dt that was left over when it ended, or -1 while it runs. */
  step(dt: number): number;
  /** Nothing of it happens any more, pending calls included. */
  stop(): void;
  clone(): Action;
}

/** The tag of an action that was given none. */
export const NO_TAG = -1;
