/*
 * Fills a gallery from `particle_db` and shows a chosen row in the preview. Cells and preview both
 * get their particles from `#create`, one call for each, so replaying means selecting the same row
 * again. Gallery and tools are built by a timer and do not exist before it has run.
 */
import { mgrPool } from '#game/manager/core/mgrPool';
import { Timer } from '#zuframework/utils/Timer';
import { withPrefab } from '#zuframework/view/withPrefab';
import { openGallery } from './gallery';
import { addTools, PreviewScene } from './PreviewScene';
import { rowsOf, type TestRow } from './rows';

const BUILD_TIME = 1;

/** All particles, side by side. */
export class TestParticle extends withPrefab(PreviewScene, '_devtest/TestParticle') {
  selected: TestRow | null = null;
  /**
   * Stays null until the delayed build, so a scene that closes earlier has nothing to clear.
   */
  #gallery: ReturnType<typeof openGallery> | null = null;

  buildUi(): void {
    Timer.callLater(BUILD_TIME, () => this.#build(), this);
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#gallery?.clear();
  }

  #build(): void {
    this.#gallery = openGallery(this.nodeContent, {
      create: (row) => this.#create(row),
      isSelected: ({ id }) => id === this.selected?.id,
      onSelect: (row) => this.#select(row),
    });
    this.#gallery.list.setDatas(rowsOf('particle_db'));
    addTools(this, [
      ['show/hide b', () => (this.nodeFrontBalck.active = !this.nodeFrontBalck.active)],
      ['resetZoom', () => this.nodeUIRoot.backToStart()],
      ['replay', () => this.selected && this.#select(this.selected)],
      ['dispose', () => this.dropPreview()],
    ]);
  }

  #select(row: TestRow): void {
    this.selected = row;
    // `selected` must be set by now, because `isSelected` reads it when the cells refresh.
    this.#gallery!.list.refreshActiveCells();
    this.showPreview(row, this.#create(row));
  }

  /** Effects that play only once stay, so that they can be played again. */
  #create({ id }: TestRow) {
    const particle = mgrPool.get('particle', String(id));
    particle?.setAutoRemoveOnFinish(false);
    return particle;
  }
}
