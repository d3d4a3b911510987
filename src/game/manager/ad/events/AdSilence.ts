import { mgrSound } from '#game/manager/core/mgrSound';
import { Timer } from '#zuframework/utils/Timer';

/** Seconds to wait for the host's answer. */
export const LONGEST_WAIT = 120;

/** Silences the game while an ad may be playing. */
export class AdSilence {
  #timer: Timer | null = null;

  begin(): void {
    mgrSound.pauseSound(mgrSound.SOUND_OPERATION_TAG_AD);
    this.#timer?.stop();
    this.#timer = Timer.callLater(LONGEST_WAIT, () => this.end());
  }

  end(): void {
    this.#timer?.stop();
    mgrSound.resumeSound(mgrSound.SOUND_OPERATION_TAG_AD);
  }
}
