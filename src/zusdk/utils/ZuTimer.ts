import { clock } from '../../engine/time/clock';

type TimerCallback = (timer: ZuTimer) => void;

/** Ticks every `span` seconds, `repeatCount` times or until it is stopped (-1). */
export class ZuTimer {
  _intervalId: number | null = null;
  _count = 0;
  /** Seconds on the clock that nobody can change; -1 before the first start. */
  _beginTime = -1;
  _usedTime = 0;

  constructor(
    readonly _span = 1,
    readonly _repeatCount = -1,
    readonly _callback?: TimerCallback | null,
  ) {}

  static callLater(span: number, callback: TimerCallback): void {
    new ZuTimer(span, 1, callback).start();
  }

  static callLoop(span: number, callback: TimerCallback): void {
    new ZuTimer(span, -1, callback).start();
  }

  get count(): number {
    return this._count;
  }
  get span(): number {
    return this._span;
  }
  /** Seconds from the start to the latest tick. */
  get usedTime(): number {
    return this._usedTime;
  }

  start(): this {
    this.stop();
    if (!this._callback) {
      console.warn('ZuTimer.start: no callback');
      return this;
    }
    this._count = 0;
    this._usedTime = 0;
    this._beginTime = clock.elapsed() / 1000;
    this._intervalId = clock.setInterval(() => this.#tick(), this._span * 1000);
    return this;
  }

  stop(): this {
    if (this._intervalId !== null) clock.clearInterval(this._intervalId);
    this._intervalId = null;
    return this;
  }

  isRunning(): boolean {
    return this._intervalId !== null;
  }

  #tick(): void {
    this._count++;
    this._usedTime = clock.elapsed() / 1000 - this._beginTime;
    try {
      this._callback!(this);
    } catch (error) {
      console.warn('ZuTimer callback has exception!', error);
    }
    if (this._repeatCount >= 0 && this._count >= this._repeatCount) this.stop();
  }
}
