import type { Node } from '#engine/scene/Node';
import { Timer } from '#zuframework/utils/Timer';

/** One contestant's time, from the exit of the one before. What was begun in it ends with it. */
export class Turn {
  isOver = false;

  constructor(readonly view: Node) {}

  /** For what answers later: does nothing once her time is over. */
  step(fn: () => void): () => void {
    return () => {
      if (!this.isOver) fn();
    };
  }

  later(seconds: number, fn: () => void): void {
    Timer.callLater(seconds, this.step(fn), this.view);
  }

  every(seconds: number, fn: () => void): void {
    Timer.callLoop(seconds, (timer) => (this.isOver ? timer.stop() : fn()), this.view);
  }
}
