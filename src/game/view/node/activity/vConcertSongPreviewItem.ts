/*
 * Draws one song with its cover and name, or as locked with a grey disc. `fillData` does it all
 * from a table row and asks `mgrConcert` whether the song is unlocked. The setters can also be
 * called one by one, but the cover and the grey disc depend on each other's order.
 */
import type { Node } from '#engine/scene/Node';
import { mgrConcert } from '#game/manager/activity/mgrConcert';
import type { Row } from '#game/manager/core/mgrCfg';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

export type SongRow = Row<'songs_db'>;

/** A song in the list; one that was never sung is locked. */
export class vConcertSongPreviewItem extends withPrefab(ViewBase, 'node/vConcertSongPreviewItem') {
  static override waits = ['fillData', 'setCDTexture', 'setName', 'setLock', 'setGary'];

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.setLock(false);
  }

  fillData({ id, name, coverTexture }: SongRow): void {
    const bLocked = !mgrConcert.getUnlockSongIds().includes(id);
    // The cover comes before the grey disc: `setCDTexture` switches the cover on and `setGary`
    // switches it off for a locked song. The other way round, both would be active.
    this.setCDTexture(coverTexture);
    this.setName(name);
    this.setLock(bLocked);
    this.setGary(bLocked);
  }

  setCDTexture(url?: string): void {
    this.spriteCD.node.active = !!url;
    if (url) this.spriteCD.loadSpriteFrameAndKeepSize(url);
  }

  setName(name?: string): void {
    this.labelName.node.active = !!name;
    this.labelName.string = name ?? '';
  }

  setLock(bLocked = true): void {
    this.spriteCDLockMask.node.active = bLocked;
    this.spriteLockIcon.node.active = bLocked;
  }

  /** A grey disc in place of the cover. */
  setGary(bGrey = true): void {
    this.spriteCDGray.node.active = bGrey;
    // Passing false removes the disc but doesn't bring the cover back; that takes another
    // `setCDTexture`.
    if (bGrey) this.spriteCD.node.active = false;
  }

  getNameLabelNode(): Node {
    return this.labelName.node;
  }

  /**
   * These two do nothing when called.
   */
  updateLabel(): void {}
  disableTouch(): void {}
}
