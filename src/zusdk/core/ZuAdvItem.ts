import { onReset } from '#engine/boot/reset';
import { clock } from '#engine/time/clock';
import { ZuTimer } from '../utils/ZuTimer';
import { ZuAdvLifeCycle } from './adv/types';
import { ZuAdvManager } from './ZuAdvManager';
import { ZuSdkManager } from './ZuSdkManager';

/** Milliseconds; the game waits no longer for an answer. */
const LONGEST_WAIT = 120_000;

/** One request for an ad. */
export class ZuAdvItem {
  /** Grows with each request. */
  static SERIAL_ID = 0;

  readonly serialId = ZuAdvItem.SERIAL_ID++;
  readonly advType: string | null;
  readonly advGroupId: string | number;
  /** All that the game sent, such as the place of an icon. */
  advData: Record<string, unknown> = {};

  /** The kind of ad that a provider took it for, and whose it is. */
  showAdvType: string | null = null;
  showChannelName = '';

  /** It waits for its answer. */
  bRequesting = true;
  bOpenAdvResultResponsed = false;
  bSucceeded = false;
  bClickAdvResultResponsed = false;
  /** What the present provider has told; each stage counts once. */
  lifeCycleLog = new Set<ZuAdvLifeCycle>();

  // what the statistics say about it
  statisChannelName = '';
  statisSdkAdvId = '';
  statisNativeAdTitle = '';

  readonly #began = clock.elapsed();
  #timeout: ZuTimer | null = null;

  constructor(
    readonly advId: string | number,
    readonly userData: string,
    readonly tag: string,
  ) {
    this.advType = ZuAdvManager.searchAdvTypeByAdvId(advId);
    this.advGroupId = ZuAdvManager.searchAdvGroupIdByAdvId(advId);
  }

  /** A provider may never tell of its end: then it gives way to the next one. */
  get isAwaited(): boolean {
    return this.bRequesting && clock.elapsed() - this.#began < LONGEST_WAIT;
  }

  /** One at a time; `seconds` for all providers together. */
  startimeoutTimer(seconds: number): void {
    this.#timeout ??= new ZuTimer(seconds, 1, () => {
      this.#timeout = null;
      ZuSdkManager.getInstance().advManager.onAdvTimeout(this);
    }).start();
  }

  stopTimeoutTimer(): void {
    this.#timeout?.stop();
    this.#timeout = null;
  }

  /** Nothing that the present provider still tells counts. */
  setLifeCycleLogAllCycle(): void {
    const { ready, show, clicked, close, failed, timeout } = ZuAdvLifeCycle;
    this.lifeCycleLog = new Set([ready, show, clicked, close, failed, timeout]);
  }
}

onReset(() => {
  ZuAdvItem.SERIAL_ID = 0;
});
