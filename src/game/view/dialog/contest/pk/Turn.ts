import type { Node } from '#engine/scene/Node';
import { Timer } from '#zuframework/utils/Timer';

/** One contestant's turn, which begins when the one before leaves. Whatever was started in it ends with it. */
export class Turn {
  isOver = false;

  constructor(readonly view: Node) {}

  /** Wraps a function that is called later, so that it does nothing once the turn is over. */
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
