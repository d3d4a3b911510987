/*
 * Lets the player choose the background music after a concert: the selected song, the sound
 * GAME_MUSIC, or no change. The first two go through `#setMusic`, which plays the sound and stores
 * it in mgrConcert; the close button stores nothing. Whichever is chosen, the start of closing
 * sends the message on which the concert dialog moves on to sharing or to the wheel.
 */
import { mgrConcert } from '#game/manager/activity/mgrConcert';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrSound, type SoundId } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import type { TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

declare global {
  interface Messages {
    MSG_CLOSE_CONCERT_BG_MUSIC_SETTING: void;
  }
}

/** Statistics: she keeps the game's music (0), takes the song (1) or changes nothing (2). */
const EVENT_CHOICE = 102008;
const EVENT_SONG = 7407;
const EVENT_GAME_MUSIC = 7408;
const SOUND = 1105;
const GAME_MUSIC = 1;

/** The song that was sung may become the game's music. */
export class vConcertBgMusicSetttingDialog extends withPrefab(
  DialogBase,
  'dialog/vConcertBgMusicSetttingDialog',
) {
  /**
   * Looked up anew at each read, so it follows the selection in mgrConcert. Its readers must cope
   * with undefined.
   */
  get #song(): Row<'songs_db'> | undefined {
    return mgrCfg.get('songs_db', mgrConcert.getSelectedSongId());
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Without a row the empty object leaves both values undefined, and cover and name stay as the
    // prefab has them.
    const { coverTexture, name } = this.#song ?? {};
    if (coverTexture) this.spriteCD.loadSpriteFrameAndKeepSize(coverTexture);
    if (name) this.labelName.string = name;
    mgrSound.play(SOUND);
  }

  /** Going back must change nothing, but "cancel" puts the game's own music back. */
  override getWayOut(): RegExp {
    return /^CC_buttonClose$/;
  }

  override onCloseDialogStart(): void {
    super.onCloseDialogStart();
    // Sent here and not in the three handlers, so that no way of closing can forget it. Without it
    // the concert dialog would stay in its SETTING state.
    this.sendMsg('MSG_CLOSE_CONCERT_BG_MUSIC_SETTING');
  }

  #setMusic(soundId: SoundId | undefined): void {
    // A song without a sound changes nothing: the music is neither played nor stored, yet the
    // dialog still closes.
    if (!soundId) return;
    mgrSound.play(soundId);
    mgrConcert.setBgSoundId(soundId);
  }

  onTouchButtonOk(event: TouchLike): void {
    if (!event.isClick() || this.bClosing) return;
    mgrStatics.statisCommonEvent(EVENT_CHOICE, [1]);
    this.#setMusic(this.#song?.bgSoundId);
    // Song ids are reported from zero: song 1 is sent as 0, song 3 as 2.
    mgrStatics.statisCommonEvent(EVENT_SONG, [mgrConcert.getSelectedSongId() - 1]);
    this.closeDialog();
  }

  onTouchButtonCancel(event: TouchLike): void {
    if (!event.isClick() || this.bClosing) return;
    mgrStatics.statisCommonEvent(EVENT_CHOICE, [0]);
    this.#setMusic(GAME_MUSIC);
    mgrStatics.statisCommonEvent(EVENT_GAME_MUSIC);
    this.closeDialog();
  }

  override onTouchButtonClose(event: TouchLike): void {
    if (!event.isClick() || this.bClosing) return;
    mgrStatics.statisCommonEvent(EVENT_CHOICE, [2]);
    // Starts the background sound without `setBgSoundId`, so the stored choice stays as it was.
    mgrConcert.playBgSound();
    this.closeDialog();
  }
}
