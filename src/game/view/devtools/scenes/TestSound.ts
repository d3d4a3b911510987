/*
 * Lists the rows of `sound_db`, plays the one that is clicked, and ties two sliders to the volumes
 * of music and effects. The music that played when the scene was created is remembered and started
 * again at the end, since choosing a sound stops everything.
 */
import type { Slider } from '#engine/ui/Slider';
import { mgrSound, type SoundId } from '#game/manager/core/mgrSound';
import { DialogBase } from '#zuframework/view/DialogBase';
import type { ReuseList } from '#zuframework/view/list/ReuseList';
import { withPrefab } from '#zuframework/view/withPrefab';
import { newRowList } from '../editor/rowList';
import { ROW_HEIGHT, rowsOf, rowText, type TestRow } from './rows';

/** All sounds, and how loud they are. */
export class TestSound extends withPrefab(DialogBase, '_devtest/TestSound') {
  selectedSoundId: SoundId | null = null;
  /** It goes on when the scene ends. */
  readonly lastPlayingMusicSoundId = mgrSound.getPlayingMusicSoundId();
  #list: ReuseList<TestRow> = null!;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    // The remark takes the place of the name, because `rowText` shows nothing but id and name.
    const rows = rowsOf('sound_db').map((row) => ({ ...row, name: row.remark }));
    this.#list = newRowList(this.layoutList, {
      width: this.layoutList.width,
      height: ROW_HEIGHT,
      text: rowText,
      isChosen: ({ id }) => id === this.selectedSoundId,
      choose: ({ id }) => this.onSelectSound(id),
    }).setDatas(rows);
    this.#bindSlider(this.sliderMusic, mgrSound.getMusicVolmue(), (v) => mgrSound.setMusicVomue(v));
    this.#bindSlider(this.sliderEffect, mgrSound.getEffectVolume(), (v) => mgrSound.setEffectVolume(v));
  }

  onSelectSound(id: SoundId): void {
    this.selectedSoundId = id;
    this.#list.refreshActiveCells();
    // Music is stopped too, so the chosen sound is heard by itself.
    mgrSound.stopAll();
    mgrSound.play(id);
  }

  override onDestroy(): void {
    super.onDestroy();
    // null means that no music was playing when the scene was created, so none is started.
    if (this.lastPlayingMusicSoundId !== null) mgrSound.play(this.lastPlayingMusicSoundId);
  }

  /** Only when the finger lets go, as the music starts again with each new volume. */
  #bindSlider(slider: Slider, volume: number, set: (volume: number) => void): void {
    // The slider starts at the present volume; `set` is not called before the first release.
    slider.progress = volume;
    slider.node.on('touch-end', () => set(slider.progress));
  }
}
