/*
 * Holds one place of the jigsaw and draws its piece through a `vJigsawItem` of its own. The slot
 * keeps the fragment id and passes it on, along with the mark for a wrong place. `type` and
 * `oriScale` are public for the owner to set, and steer how `pop` moves.
 */
import { scaleTo, sequence } from '#engine/action';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { vJigsawItem } from './vJigsawItem';

export enum JigsawSlotType {
  board = 1,
  tray = 2,
}

const POP_SCALE = 1.2;

/** A place for a piece, on the board or in the tray. */
export class vJigsawSlot extends withPrefab(ViewBase, 'node/vJigsawSlot') {
  static override waits = ['setFragmentId', 'hideItem', 'showItem', 'setFlaseMask'];
  declare context: Context & { index: number };

  oriScale = 1;
  type = JigsawSlotType.board;
  fragmentId = 0;
  #item!: vJigsawItem;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // The slot takes the size of its prefab's root.
    this.setContentSize(this.nodeResource!.width, this.nodeResource!.height);
    this.#item = this.nodeItem.addChild(new vJigsawItem());
  }

  setFragmentId(fragmentId: number): void {
    this.fragmentId = fragmentId;
    this.#item.setFragmentId(fragmentId);
  }

  getFragmentId(): number {
    return this.fragmentId;
  }

  /**
   * Hides the picture alone; `fragmentId` stays, so `showItem` brings the same piece back.
   */
  hideItem(): void {
    this.nodeItem.active = false;
  }

  showItem(): void {
    this.nodeItem.active = true;
  }

  setFlaseMask(bWrong: boolean): void {
    this.#item.setFlaseMask(bWrong);
  }

  /** A short jump in size, for a piece that has landed here. */
  pop(): void {
    // On the board the slot swells to 1.2 and settles at `oriScale`. In the tray both targets are
    // `oriScale`, so a slot already at that scale doesn't move.
    const high = this.type === JigsawSlotType.board ? POP_SCALE : this.oriScale;
    // A pop that is still running would compete for the scale with the new one.
    this.stopAllActions();
    this.runAction(sequence(scaleTo(0.2, high), scaleTo(0.1, this.oriScale)));
  }
}
