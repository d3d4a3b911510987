/*
 * Shows the skeletons of `spine_db` in a gallery and lets the chosen one play its movements in the
 * preview. Cells and preview get separate spines from `#create`, so a button changes the preview
 * and leaves the cell alone. `bShowPart` decides which rows are listed, and toggling it loads the
 * list again. One more button tries out `AsyncMonitor` and has nothing to do with spines.
 */
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPool } from '#game/manager/core/mgrPool';
import type { DebugMenuEntry } from '#game/view/dialog/dev/DebugMenu';
import { AsyncMonitor } from '#zuframework/utils/Monitors';
import { Timer } from '#zuframework/utils/Timer';
import type { Spine } from '#zuframework/view/node/Spine';
import { withPrefab } from '#zuframework/view/withPrefab';
import { isSpineOfPart } from '../editor/parts';
import { openGallery } from './gallery';
import { addTools, PreviewScene } from './PreviewScene';
import { rowsOf } from './rows';

declare module '#content' {
  interface spine_db {
    /**
     * false makes the movement buttons play once; a row without the field loops.
     */
    _bDebugLoop?: boolean;
  }
}

/**
 * Gives `mov_1` to `mov_10`, whether or not the chosen skeleton has them all.
 */
const MOVS = Array.from({ length: 10 }, (_, i) => `mov_${i + 1}`);

/**
 * Three waits are registered before the value exists, and a timer sets it later. They are numbered
 * 1, 3, 2, so the log tells the order of registration from the order of the numbers.
 */
const testAsyncMonitor = (scene: TestSpine): void => {
  console.log('开始');
  const monitor = new AsyncMonitor({});
  for (const n of [1, 3, 2]) void monitor.getAsyncValue('name').then(() => console.log(`name监听${n}`));
  console.log('结束');
  const set = () => {
    console.log('赋值：');
    monitor.registerAsyncValue('name', 'jack');
  };
  Timer.callLater(1, set, scene);
};

/** All skeletons, side by side, and their movements. */
export class TestSpine extends withPrefab(PreviewScene, '_devtest/TestSpine') {
  selectedSpineId: string | number | null = null;
  bShowPart = true;
  #gallery: ReturnType<typeof openGallery> = null!;

  get #spine(): Spine | null {
    // The cast holds because this scene hands nothing but spines from `#create` to the preview.
    return this.preview as Spine | null;
  }

  buildUi(): void {
    this.#gallery = openGallery(this.nodeContent, {
      create: ({ id }) => this.#create(id),
      isSelected: ({ id }) => id === this.selectedSpineId,
      onSelect: ({ id }) => this.onSelectSpineId(id),
    });
    this.loadGallery();
    addTools(this, [
      ['show/hide b', () => (this.nodeFrontBalck.active = !this.nodeFrontBalck.active)],
      ['show/hide 部件', () => this.#togglePart()],
      ['resetZoom', () => this.nodeUIRoot.backToStart()],
      ['dispose', () => this.dropPreview()],
      ...MOVS.map((mov): DebugMenuEntry => [mov, () => this.#play(mov)]),
      ['playAllMovLoopMov1', () => this.#playAll()],
      ['TestAsyncMonitor', () => testAsyncMonitor(this)],
    ]);
  }

  loadGallery(): void {
    // With `bShowPart` on, the first test is true and no row is dropped; with it off, spines that
    // belong to parts are left out.
    this.#gallery.list.setDatas(
      rowsOf('spine_db').filter((row) => this.bShowPart || !isSpineOfPart(String(row.id))),
    );
  }

  onSelectSpineId(id: string | number): void {
    this.selectedSpineId = id;
    this.#gallery.list.refreshActiveCells();
    // A spine of its own for the preview, apart from the one that plays in the cell.
    const spine = this.#create(id);
    this.showPreview({ ...mgrCfg.get('spine_db', id), id }, spine);
    spine?.registerEventCallback(({ name, movName }) => console.log('spine', id, name, movName));
  }

  override onDestroy(): void {
    super.onDestroy();
    // The field is null until `buildUi` has run, whatever its type says, hence the `?.`.
    this.#gallery?.clear();
  }

  #create(id: string | number): Spine | null {
    const spine = mgrPool.get('spine', String(id));
    // The gallery expects nodes that are already playing.
    spine?.play('mov_1');
    return spine;
  }

  #togglePart(): void {
    this.bShowPart = !this.bShowPart;
    this.loadGallery();
  }

  #play(mov: string): void {
    // `??` replaces just a missing value, so an explicit false in the row is kept.
    const bLoop = mgrCfg.get('spine_db', this.selectedSpineId ?? '')?._bDebugLoop ?? true;
    this.#spine?.play(mov, bLoop);
  }

  #playAll(): void {
    for (let i = 0; i < 8; i++) this.#spine?.play(['mov_3', 'mov_1']);
  }
}
