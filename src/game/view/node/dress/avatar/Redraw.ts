import { Timer } from '#zuframework/utils/Timer';

/** The doll, as a `Redraw` sees it. */
export interface Redrawn {
  /** Whether its prefab has loaded. */
  isOpen(): boolean;
  /** Loads everything that is worn, and says whether all of it is there. */
  preload(): boolean;
  build(): void;
}

type Callback = (() => void) | null;

/**
 * rest -> loading -> delayed -> building -> rest. The delay lets several quick changes end in one build. What is asked for
 * during a build follows in the next frame.
 */
type State = 'rest' | 'loading' | 'delayed' | 'building';

/** Decides when the doll is built: in one step, as soon as everything she wears has loaded. */
export class Redraw {
  static readonly DELAY_REFRESH_ALL_TIME = 0.2;

  bEnabledPreload = true;
  bEnablePreloadDelayRefresh = false;
  /** The number of builds so far. */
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

  /** Asks for a build. The callback replaces one that still waits. */
  request(callback: Callback = null): void {
    this.#refreshedAllCallback = callback;
    if (this.#state === 'building') this.#askedAgain = true;
    else if (this.#isReady()) this.#build();
    else if (this.#state === 'rest') this.#state = 'loading';
  }

  /** Runs the command now, or right after the first build. */
  afterFirstBuild(command: () => void): void {
    if (this.bRefreshedAll) command();
    else this.#commands.push(command);
  }

  /** Called every frame. */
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
