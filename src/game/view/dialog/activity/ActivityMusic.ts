import { Component } from '#engine/scene/Component';
import { mgrConcert } from '#game/manager/activity/mgrConcert';
import { mgrSound, type SoundId } from '#game/manager/core/mgrSound';

/** Plays the music of a screen. When the screen goes, the player's own comes back, unless something else plays by then. */
export class ActivityMusic extends Component {
  /** A screen that is opened again begins its music before the old one has gone, which must not end it. */
  static #latest: ActivityMusic | null = null;

  soundId: SoundId = 0;

  override onLoad(): void {
    ActivityMusic.#latest = this;
    mgrSound.play(this.soundId);
  }

  override onDestroy(): void {
    if (ActivityMusic.#latest !== this) return;
    ActivityMusic.#latest = null;
    if (mgrSound.getPlayingMusicSoundId() === this.soundId) mgrConcert.playBgSound();
  }
}
