import { Component } from '#engine/scene/Component';
import { mgrConcert } from '#game/manager/activity/mgrConcert';
import { mgrSound, type SoundId } from '#game/manager/core/mgrSound';

/** The music of one screen. However the screen ends, the player's own comes back, unless there is other music by then. */
export class ActivityMusic extends Component {
  /** A screen that is opened anew ends the old one only when its own music plays already. */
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
