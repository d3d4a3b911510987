import { onReset } from '#engine/boot/reset';
import { clock } from '#engine/time/clock';
import { ZuTimer } from '../utils/ZuTimer';
import { ZuAdvLifeCycle } from './adv/types';
import { ZuAdvManager } from './ZuAdvManager';
import { ZuSdkManager } from './ZuSdkManager';

/** Milliseconds after which the game no longer waits for an answer. */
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

  /** The kind of ad that is shown for it, and the name of the provider. */
  showAdvType: string | null = null;
  showChannelName = '';

  /** The game has no answer yet. */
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

  /** False after a while even without an answer: some providers never give one, and other ads must be possible. */
  get isAwaited(): boolean {
    return this.bRequesting && clock.elapsed() - this.#began < LONGEST_WAIT;
  }

  /** Does nothing while the timer runs: `seconds` are for all providers together. */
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

  /** Marks every stage as logged, so that whatever the present provider still reports is ignored. */
  setLifeCycleLogAllCycle(): void {
    const { ready, show, clicked, close, failed, timeout } = ZuAdvLifeCycle;
    this.lifeCycleLog = new Set([ready, show, clicked, close, failed, timeout]);
  }
}

onReset(() => {
  ZuAdvItem.SERIAL_ID = 0;
});
