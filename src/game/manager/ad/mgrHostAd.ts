import { world } from '#engine/scene/world';
import { Manager } from '#zuframework/manager/Manager';
import { Timer } from '#zuframework/utils/Timer';
import { mgrCfg } from '../core/mgrCfg';
import { mgrSound } from '../core/mgrSound';
import { corePorts } from '../core/ports';
import { readUserData } from '../core/sdk/answers';
import { LONGEST_WAIT } from './events/AdSilence';
import { ADV_ID, type AdEventUserData, mgrAd } from './mgrAd';
import { mgrAdNative } from './mgrAdNative';

interface Answer {
  code?: unknown;
  advId?: unknown;
  userData?: unknown;
}

const isYes = ({ code }: Answer): boolean => Number(code) === 1;
const requestOf = ({ userData }: Answer): Partial<AdEventUserData> => readUserData(userData) ?? {};

/** Not every host names the kind of the ad, but each one repeats the request. */
const kindOf = (answer: Answer): unknown =>
  answer.advId ?? mgrCfg.get('ad_event_db', requestOf(answer).adEventId ?? '')?.advId;
const isFullScreen = (kind: unknown): boolean => String(kind) === ADV_ID.intert;

/**
 * Full-screen ads that the host lays over the game without hiding the page. Meanwhile clocks and sounds stand still. Hosts
 * needn't tell when such an ad has gone: once the player touches the game, it has. That touch works like any other.
 */
export class mgrHostAd extends Manager {
  /** Runs while an ad lies there. */
  static #limit: Timer | null = null;
  /** Some hosts answer a request again and again. */
  static #answered = new Set<string>();

  static {
    corePorts.isUnderAd = () => !!this.#limit;
  }

  static override onLoad(): void {
    super.onLoad();
    this.#limit = null;
    this.#answered.clear();
    this.registerListeners({
      MSG_SDK_OPEN_ADV_RESULT: this.#onOpened,
      MSG_SDK_ADV_CLOSE_RESULT: this.#onGone,
      // the game draws it itself
      MSG_SDK_OPEN_NATIVE_ADV_RESULT: (answer) => isYes(answer) && this.#onGone(answer),
    });
  }

  static #onOpened(answer: Answer): void {
    if (!isYes(answer) || !isFullScreen(kindOf(answer))) return;
    const request = requestOf(answer);
    if (this.#isRepeated(request)) return;
    if (mgrAdNative.isTooLate(request)) mgrAd.closeAdvByType('intert');
    else this.#begin();
  }

  /** An answer that names no ad means the one that lies there. */
  static #onGone(answer: Answer): void {
    if (isFullScreen(kindOf(answer) ?? ADV_ID.intert)) this.#end();
  }

  static #isRepeated({ pageTime, serialNumber }: Partial<AdEventUserData>): boolean {
    if (serialNumber === undefined) return false;
    const request = `${pageTime} ${serialNumber}`;
    const bRepeated = this.#answered.has(request);
    this.#answered.add(request);
    return bRepeated;
  }

  static #begin(): void {
    this.#end();
    this.#limit = Timer.callLater(LONGEST_WAIT, () => this.#end());
    mgrSound.pauseSound(mgrSound.SOUND_OPERATION_TAG_HOST_AD);
    world.scene!.on('touch-start', this.#end, this, true);
  }

  static #end(): void {
    if (!this.#limit) return;
    this.#limit.stop();
    this.#limit = null;
    mgrSound.resumeSound(mgrSound.SOUND_OPERATION_TAG_HOST_AD);
    world.scene!.off('touch-start', this.#end, this, true);
  }
}
