import { Timer } from '#zuframework/utils/Timer';

/** What is drawn anew. */
export interface Redrawn {
  /** Its prefab is there. */
  isOpen(): boolean;
  /** Starts the loading of all that is worn, and says whether everything is at hand. */
  preload(): boolean;
  build(): void;
}

type Callback = (() => void) | null;

/**
 * rest -> loading -> (resting a little longer, so that several quick changes end in one build) -> building -> rest.
 * What is asked for during a build comes with the next frame.
 */
type State = 'rest' | 'loading' | 'delayed' | 'building';

/** When the doll is built: as soon as everything she wears is at hand, in one step. */
export class Redraw {
  static readonly DELAY_REFRESH_ALL_TIME = 0.2;

  bEnabledPreload = true;
  bEnablePreloadDelayRefresh = false;
  /** Builds so far. */
  refreshAllVersion = 0;

  #state: State = 'rest';
  #askedAgain = false;
  #currDelayRefreshTime = 0;
  #refreshedAllCallback: Callback = null;
  #commands: (() => void)[] = [];

  constructor(private readonly doll: Redrawn) {}

  get bRefreshedAll(): boolean {
    return this.refreshAllVersion > 0;
  }

  get isPending(): boolean {
    return this.#state !== 'rest';
  }

  /** The callback takes the place of one that still waits. */
  request(callback: Callback = null): void {
    this.#refreshedAllCallback = callback;
    if (this.#state === 'building') this.#askedAgain = true;
    else if (this.#isReady()) this.#build();
    else if (this.#state === 'rest') this.#state = 'loading';
  }

  /** Commands that come before the first build run after it, in their order. */
  afterFirstBuild(command: () => void): void {
    if (this.bRefreshedAll) command();
    else this.#commands.push(command);
  }

  /** Every frame. */
  step(): void {
    if (this.#state === 'loading' && this.#isReady()) {
      this.#state = 'delayed';
      this.#currDelayRefreshTime =
        Timer.now + (this.bEnablePreloadDelayRefresh ? Redraw.DELAY_REFRESH_ALL_TIME : 0);
    }
    if (this.#state !== 'delayed' || Timer.now < this.#currDelayRefreshTime) return;
    // something else may have been put on meanwhile
    if (this.#isReady()) this.#build();
    else this.#state = 'loading';
  }

  #isReady(): boolean {
    return this.doll.isOpen() && (!this.bEnabledPreload || this.doll.preload());
  }

  #build(): void {
    this.#state = 'building';
    this.refreshAllVersion++;
    try {
      const callback = this.#refreshedAllCallback;
      this.#refreshedAllCallback = null;
      this.doll.build();
      callback?.();
      for (const command of this.#commands.splice(0)) command();
    } finally {
      this.#state = this.#askedAgain ? 'loading' : 'rest';
      this.#askedAgain = false;
    }
  }
}
