/*
 * Builds an avatar from the serialized look in the player's data, puts it on the board and writes
 * the name below. Once loaded, smile and sad pass commands on to that avatar, while the name can
 * be changed or faded out separately.
 */
import { fadeOut } from '#engine/action';
import type { Point } from '#engine/math';
import type { PvpData } from '#game/manager/contest/OfflineWeeklyRank';
import { sAvatar } from '#game/manager/dress/sAvatar';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { showAvatar } from '../dress/showAvatar';
import type { vAvatar } from '../dress/vAvatar';

interface PkItemContext extends Context {
  player: PvpData;
  /** The opponent looks the other way. */
  bEnemy?: boolean;
  nameOffsetPos?: Point;
}

/** A duellist of the board with her name below. */
export class vPkMirrorPkItem extends withPrefab(ViewBase, 'node/vPkMirrorPkItem') {
  static override waits = ['smile', 'sad', 'setPlayerName', 'hideName'];
  declare context: PkItemContext;
  /**
   * Null until onResourceLoaded has run, so smile and sad must not reach it earlier.
   */
  viewAvatar: vAvatar = null!;

  override onResourceLoaded(): void {
    const { player, bEnemy, nameOffsetPos } = this.context;
    const avatar = new sAvatar();
    avatar.fillBySerializeText(player.data, player.faceId);
    // The name is handed over only for the opponent; for the player's own side whose stays
    // undefined.
    this.viewAvatar = showAvatar(this.nodeAvatar, avatar, { whose: bEnemy ? player.name : undefined });
    // The holder is mirrored, not the whole item, so the name stays readable.
    if (bEnemy) this.nodeAvatar.scaleX *= -1;
    // The offset is added to the place in the prefab; without one the name stays there.
    this.nodeName.x += nameOffsetPos?.x ?? 0;
    this.nodeName.y += nameOffsetPos?.y ?? 0;
    this.labelName.string = player.name;
  }

  smile(): void {
    this.viewAvatar.onCmd('CMD_AVATAR_HAPPY');
  }
  sad(): void {
    this.viewAvatar.onCmd('CMD_AVATAR_SAD');
  }

  setPlayerName(name: string): void {
    // Makes a new object, so the player record that the caller passed in keeps its old name.
    this.context.player = { ...this.context.player, name };
    this.labelName.string = name;
  }
  hideName(): void {
    this.nodeName.runAction(fadeOut(0.1));
  }
  levelItemActionIn(): void {}
}
