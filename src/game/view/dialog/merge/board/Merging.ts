import { call, delay, ease, moveBy, parallel, scaleTo, sequence } from '#engine/action';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { mergeRow, type vMergeItem } from '#game/view/node/merge/vMergeItem';
import type { vMergeDialog } from '../vMergeDialog';

const SOUND = 110;
/** In crazy time each merge sounds higher than the one before, up to the last of these sounds. */
const SOUNDS_CRAZY = [2031, 2032, 2033, 2034, 2035, 2036, 2037, 2038];
const ORDER = 100;
/** The two items meet a little above the cell, and the new one settles into it. */
const LIFT = 8;
const SHAKE = { width: 44, time: 0.25 };
const POP = { scale: 1.1, time: 0.2, rest: 0.1 };
/** Below this level new parts come too fast to show a card for each. */
const CARD_LEVEL = 3;

/** Merges two equal items into one of the next level. */
export class Merging {
  /** The number of merges in this crazy time. */
  crazyMergedItemNum = 0;
  /**
   * New parts that the player has not been told of yet. Each gets the function that shows its card, once the merge is over.
   */
  readonly #untold = new Map<number, (() => void) | null>();

  constructor(readonly view: vMergeDialog) {}

  /** The board changes at once, and the pictures follow. Auto merge shows them `speed` times as fast. */
  __mergeItem(source: vMergeItem, target: vMergeItem, speed = 1): void {
    const { view } = this;
    const { board, cells, crazy, items } = view;
    const [from, to] = [source.index, target.index];
    const { type } = board;
    const enable = board.disable(from, to);
    const endMerge = board.beginMerge();
    const bNewPart = mgrMerge.mergeItem(type, from, to);
    const { level, partId } = mergeRow(type, board.levelAt(to));
    const bCard = bNewPart && level >= CARD_LEVEL;
    if (bCard) this.#untold.set(partId, null);
    view.refresh();

    items.take(source, target);
    const merged = items.add(to, crazy.isCrazyModing);
    items.add(from, crazy.isCrazyModing);
    mgrGuide.registerGuideNode('vMergeDialog.itemMerge', cells.node(to));
    // guides wait for a merge by hand
    view.guidePoint('mergeItem.success', { bByHand: !view.autoMerge.isOn });

    const finish = (): void => {
      enable();
      endMerge();
    };
    this.#fuse(source, target, merged, speed, () => {
      if (bCard) this.#untold.set(partId, () => this.#showCard(merged, partId, finish));
      else finish();
    });
  }

  /** Both old items disappear in one point, from which the new one springs up. */
  #fuse(source: vMergeItem, target: vMergeItem, merged: vMergeItem, speed: number, onDone: () => void): void {
    merged.scale = 0;
    merged.y += LIFT;
    this.#shake(source, merged, SHAKE.width, speed);
    this.#shake(target, merged, -SHAKE.width, speed, () => this.#burst(merged));
    merged.runAction(
      sequence(
        delay((2 * SHAKE.time) / speed),
        scaleTo(POP.time / speed, POP.scale).easing(ease.backOut()),
        parallel(scaleTo(POP.rest / speed, 1), moveBy(POP.rest / speed, { x: 0, y: -LIFT })),
        call(onDone),
      ),
    );
  }

  /** An old item swings out and back to the point where the two meet, and disappears. */
  #shake(old: vMergeItem, { x, y }: vMergeItem, width: number, speed: number, onMet?: () => void): void {
    const time = SHAKE.time / speed;
    old.stopAllActions();
    old.zIndex = ORDER;
    old.setPosition(x, y);
    old.runAction(
      sequence(
        moveBy(time, { x: width, y: 0 }).easing(ease.sineOut()),
        moveBy(time, { x: -width, y: 0 }).easing(ease.sineIn()),
        call(() => {
          old.destroy();
          onMet?.();
        }),
      ),
    );
  }

  #burst({ x, y, parent }: vMergeItem): void {
    if (!parent) return;
    if (this.view.crazy.isCrazyModing) {
      mgrTip.playAnimNodeIn(parent, '47_hecheng', { x, y: y - 4 });
      this.#count();
      mgrSound.play(SOUNDS_CRAZY[this.crazyMergedItemNum - 1] ?? SOUNDS_CRAZY.at(-1)!);
    } else {
      mgrTip.playParticleIn(parent, 'result_bao1', { x, y, scale: 0.6 });
      mgrSound.play(SOUND);
    }
  }

  #count(): void {
    const { labelCombo, nodeCombo } = this.view;
    this.crazyMergedItemNum++;
    labelCombo.string = `${this.crazyMergedItemNum}`;
    nodeCombo.stopAllActions();
    nodeCombo.runAction(
      sequence(scaleTo(0.1, this.crazyMergedItemNum === 1 ? 1 : 1.2), delay(0.1), scaleTo(0.1, 1)),
    );
  }

  /** Shows cards of new parts, but not while a prompt lies over the board. */
  update(): void {
    for (const [partId, showCard] of this.#untold) {
      if (!showCard || this.view.context.bFadingout || !mgrDirector.isOnTop(this.view)) continue;
      this.#untold.delete(partId);
      showCard();
    }
  }

  /** The board closes, so the remaining new parts are shown without a card. */
  tellRest(): void {
    for (const partId of this.#untold.keys()) mgrTip.addGotItemTip(partId, 1);
    this.#untold.clear();
  }

  #showCard(merged: vMergeItem, partId: number, finish: () => void): void {
    const { view } = this;
    const goOn = view.pause();
    let bSeen = false;
    mgrTip.addGotItemTip(partId, 1, null, {
      startWorldPos: merged.toWorld(),
      customTipDialogViewName: 'vGotMergedItemDialog',
      // the card may have been closed before this runs
      fOnStartEffect: () => {
        merged.opacity = bSeen ? 255 : 0;
      },
      fOnDialogClose: () => {
        bSeen = true;
        merged.opacity = 255;
        if (view.isValid && view.autoMerge.isOn) view.sendMsg('MSG_MERGE_DIALOG_WEAR', partId);
        goOn();
        finish();
      },
    });
  }
}
