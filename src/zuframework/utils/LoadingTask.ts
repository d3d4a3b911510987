import { messageOf } from './messageOf';
import { Tools } from './Tools';

enum State {
  pending = 1,
  running = 2,
  completed = 3,
}

/** One step of the start-up; it must call `triggerCompleted` when it is done, at once or later. */
export class LoadingTask {
  bMultithreading = false;
  state = State.pending;
  beginTime = 0;
  fCompletedCallback: ((seconds: number) => void) | null = null;

  constructor(
    readonly name = 'no name',
    readonly fRunCallback: (task: LoadingTask) => void,
  ) {}

  /** May run beside others. */
  enableMultithreading(): void {
    this.bMultithreading = true;
  }

  setCompletedCallback(callback: (seconds: number) => void): void {
    this.fCompletedCallback = callback;
  }

  run(): void {
    this.beginTime = Tools.time();
    this.state = State.running;
    try {
      this.fRunCallback(this);
    } catch (error) {
      console.error('LoadingTask has error!', this.name, messageOf(error), error);
      this.triggerCompleted();
    }
  }

  triggerCompleted(): void {
    // a step that completes and then throws has completed once
    if (this.isCompleted()) return;
    this.state = State.completed;
    this.fCompletedCallback?.(Tools.time() - this.beginTime);
  }

  isPending(): boolean {
    return this.state === State.pending;
  }
  isRunning(): boolean {
    return this.state === State.running;
  }
  isCompleted(): boolean {
    return this.state === State.completed;
  }
}
