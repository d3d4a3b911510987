import { Component } from '#engine/scene/Component';
import { mgrConcert } from '#game/manager/activity/mgrConcert';
import { mgrSound, type SoundId } from '#game/manager/core/mgrSound';

/** The music of one screen. However the screen ends, the player's own comes back, unless there is other music by then. */
export class ActivityMusic extends Component {
  soundId: SoundId = 0;

  override onLoad(): void {
    mgrSound.play(this.soundId);
  }

  override onDestroy(): void {
    if (mgrSound.getPlayingMusicSoundId() === this.soundId) mgrSound.play(mgrConcert.getBgSoundId());
  }
}
