/*
 * Keeps one avatar on the stage and dresses it for whoever is there. The first fillByPlayer() with
 * a uid makes the doll; later ones refill the same sAvatar and have the doll refresh. Movements go
 * to the doll, and the effects for a like play on this node whether or not there is one.
 */
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { showAvatar } from '../dress/showAvatar';
import type { vAvatar } from '../dress/vAvatar';

interface HolderContext extends Context {
  bAvatar3D?: boolean;
  fOnLoaded?: () => void;
}

const VOICES = [318, 319, 329, 331];

/** The contestant on the stage of the live room. */
export class vPvpPkItemLeft extends withPrefab(ViewBase, 'node/vPvpPkItemLeft') {
  static override waits = ['fillByPlayer', 'playMovs'];
  declare context: HolderContext;

  /** The contestant; null when nobody is there. */
  palyerUid: string | null = null;
  structAvatar: sAvatar | null = null;
  viewAvatar: vAvatar | null = null;

  override onResourceLoaded(): void {
    // Tells the owner that the prefab is ready. There is no doll yet; that takes a fillByPlayer()
    // with a uid.
    this.context.fOnLoaded?.();
  }

  fillByPlayer(uid: string | null, partIds: readonly number[] | null, whose?: string): void {
    this.palyerUid = uid;
    // Without a uid the doll is hidden but kept, so that the next contestant can use it.
    this.nodeAvatar.active = !!uid;
    if (!uid) return;
    // One sAvatar serves all contestants. refreshAll() below isn't given an outfit, so this object
    // has to be refilled and not replaced.
    this.structAvatar ??= new sAvatar();
    this.structAvatar.fillByPartIds(partIds ?? []);
    if (this.viewAvatar) {
      this.viewAvatar.context.whose = whose;
      this.viewAvatar.refreshAll();
      return;
    }
    // Read only when the doll is made; a later change in the context has no effect on it.
    const { bAvatar3D } = this.context;
    this.viewAvatar = showAvatar(this.nodeAvatar, this.structAvatar, { bAvatar3D, whose });
    this.viewAvatar.setPreloadDelayRefresh(true);
  }

  /** Plays the movements one after the other. The last one goes on. */
  playMovs(movs: string | readonly string[], callback?: () => void): void {
    if (this.viewAvatar) this.viewAvatar.playMovs(movs, callback);
    else callback?.();
  }

  // ---- only testers ask for these ----

  happy(): void {
    this.viewAvatar?.onCmd('CMD_AVATAR_HAPPY');
  }
  sad(): void {
    this.viewAvatar?.onCmd('CMD_AVATAR_SAD');
  }
  jump(bJoy: boolean): void {
    this.playMovs(bJoy ? 'mov_7' : 'mov_8');
  }

  playLikeEffect(): void {
    mgrTip.playAnimNodeIn(this, '47_gift_heart', { y: 250, scale: 1.5 });
    const [first, second] = Tools.randomGotArrayDatas(VOICES, 2);
    mgrSound.play(first!);
    // The second voice follows two seconds after the first, so that they don't start together.
    Timer.callLater(2, () => mgrSound.play(second!), this);
  }
}
