/*
 * Shows an item for a few seconds and judges the tap on it. The item appears once its icon has
 * loaded, and its countdown starts then too. It ends in one of two ways, by a tap or by the time
 * running out, and `#bDone` makes sure that just one of them counts. Both go through `#leave`,
 * which fades out, destroys the node and tells the owner whether it was tapped.
 */
import { call, delay, fadeIn, fadeOut, scaleTo, sequence } from '#engine/action';
import { isBomb } from '#game/manager/activity/BoxHunt';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import type { ItemId } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

export interface GameItemContext extends Context {
  /** The number of its box; 0 in the tutorial. */
  index: number;
  itemId: ItemId;
  /** Seconds until it leaves by itself; with `WAITS` it stays. */
  displayTime: number;
  /** Meanwhile its time stands still. */
  isCovered?: () => boolean;
  /**
   * Called once the item has faded out. True means any counted tap, also one on a bomb or a wrong
   * item.
   */
  onDestroyCallFuc?: (bTapped: boolean) => void;
}

/**
 * A marker compared for equality, not a long time: 998 would count down.
 */
export const WAITS = 999;
const FADE = 0.5;
const SOUND = { right: 2051, bomb: 2052 };

/** What looks out of a pumpkin box for a while. */
export class vOpHallowmasGameItem extends withPrefab(ViewBase, 'node/vOpHallowmasGameItem') {
  static override waits = ['clickItem'];
  declare context: GameItemContext;

  /** Its picture has loaded; before that a tap doesn't count. */
  #bSeen = false;
  /** It was tapped, or its time is up. */
  #bDone = false;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.nodeCorrect.active = false;
    this.nodeIncorrect.active = false;
    this.nodeResource!.opacity = 0;
    const icon = mgrCfg.get('item_template_db', this.context.itemId, 'icon');
    // Waiting for the picture keeps loading time from eating into the display time.
    this.spriteIcon.loadSpriteFrameAndKeepSize(icon, () => this.#lookOut());
  }

  #lookOut(): void {
    this.#bSeen = true;
    this.nodeResource!.runAction(fadeIn(FADE));
    const { displayTime } = this.context;
    if (displayTime === WAITS) this.labelTime.node.parent!.active = false;
    else this.#countDown(displayTime);
  }

  getItemId(): ItemId {
    return this.context.itemId ?? 0;
  }

  #countDown(seconds: number): void {
    this.labelTime.string = `${seconds}`;
    if (seconds <= 0) {
      this.#bDone = true;
      this.#leave(false);
    } else {
      // A covered second is repeated instead of counted. With 3 seconds and no cover the label
      // shows 3, 2, 1, 0, and the item starts to leave 3 seconds after it appeared.
      const next = call(() => this.#countDown(this.context.isCovered?.() ? seconds : seconds - 1));
      // Runs on the label's node, so `clickItem` can stop the countdown without touching other
      // actions.
      this.labelTime.node.runAction(sequence(delay(1), next));
    }
  }

  clickItem(curItemId: ItemId): void {
    if (!this.#bSeen || this.#bDone) return;
    this.#bDone = true;
    // Otherwise the time could run out while the mark is still showing and start a second
    // `#leave`, reporting false.
    this.labelTime.node.stopAllActions();
    // A bomb goes off whatever item is wanted, so it is tested before the comparison with
    // `curItemId`.
    if (isBomb(this.getItemId())) {
      mgrTip.playAnimNodeIn(this.parent!, 'zhadan', { y: 20 });
      mgrSound.play(SOUND.bomb);
      this.#leave(true);
      return;
    }
    mgrTip.playParticleIn(this.spriteIcon.node, 'click_xingxing1');
    const bRight = this.getItemId() === curItemId;
    if (bRight) mgrSound.play(SOUND.right);
    const mark = bRight ? this.nodeCorrect : this.nodeIncorrect;
    mark.active = true;
    // The mark grows from nothing to 1.3, holds for half a second and shrinks to 1; the item
    // leaves after that, about a second after the tap.
    mark.scale = 0;
    mark.runAction(
      sequence(
        scaleTo(0.3, 1.3),
        delay(0.5),
        scaleTo(0.2, 1),
        call(() => this.#leave(true)),
      ),
    );
  }

  #leave(bTapped: boolean): void {
    const end = () => {
      // The node is destroyed before the owner is told.
      this.destroy();
      this.context.onDestroyCallFuc?.(bTapped);
    };
    this.runAction(sequence(fadeOut(FADE), call(end)));
  }
}
