import { clock } from './clock';

/** Calls back every `span` seconds, `repeatCount` times or until stopped (-1), also while no frames come. */
export abstract class Interval<Self> {
  _intervalId: number | null = null;
  _count = 0;
  /** Seconds on the clock that nobody can change; -1 before the first start. */
  _beginTime = -1;
  _usedTime = 0;

  constructor(
    readonly _span = 1,
    readonly _repeatCount = -1,
    readonly _callback?: ((timer: Self) => void) | null,
  ) {}

  get span(): number {
    return this._span;
  }
  /** Calls made since the last start. */
  get count(): number {
    return this._count;
  }
  /** Seconds from the last start to the latest call. */
  get usedTime(): number {
    return this._usedTime;
  }

  isRunning(): boolean {
    return this._intervalId !== null;
  }

  /** From the beginning. */
  start(): this {
    this.halt();
    if (!this._callback) return this;
    this._count = 0;
    this._usedTime = 0;
    this._beginTime = clock.elapsed() / 1000;
    this._intervalId = clock.setInterval(() => this.tick(), this._span * 1000);
    return this;
  }

  stop(): this {
    this.halt();
    return this;
  }

  protected halt(): void {
    if (this._intervalId !== null) clock.clearInterval(this._intervalId);
    this._intervalId = null;
  }

  protected tick(): void {
    this._count++;
    this._usedTime = clock.elapsed() / 1000 - this._beginTime;
    try {
      this._callback!(this as unknown as Self);
    } catch (error) {
      this.complain(error);
    }
    if (this._repeatCount >= 0 && this._count >= this._repeatCount) this.stop();
  }

  protected abstract complain(error: unknown): void;
}
