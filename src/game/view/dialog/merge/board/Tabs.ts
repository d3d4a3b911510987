/*
 * Switches the merge dialog from one board to another. A tap passes through choose to selectTag,
 * which fades the item layer out, swaps the board while nothing of it can be seen, and fades the
 * new one in. Auto merge is held from the first step to the last. The places the tabs have at
 * construction are kept, so that they can shrink and move aside and later return.
 */
import { call, fadeIn, fadeOut, moveTo, parallel, scaleTo, sequence } from '#engine/action';
import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { CPartType } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { ScleableButton } from '#zuframework/component/ScleableButton';
import type { vMergeDialog } from '../vMergeDialog';

const CHANGE_TIME = 0.2;
const FADE_IN_TIME = 0.3;

/** On a short screen the tabs would hide the heroine's shoes. They get smaller there, and leave a gap where she stands. */
const ASIDE = { below: 1120, scale: 0.74, y: -9, xs: [-238, -158, 78, 158, 238], time: 0.2 };

/** The tabs, one for each board. */
export class Tabs {
  /** The former board is fading out. */
  isLeaving = false;
  /**
   * Iterates in the order of the constructor's list. #homes and ASIDE.xs are read by the same
   * index, so the three must keep one order and length.
   */
  readonly #buttons: ReadonlyMap<CPartType, Node>;
  readonly #homes: readonly Point[];

  constructor(readonly view: vMergeDialog) {
    const buttons: [CPartType, ScleableButton][] = [
      [CPartType.SHOE, view.buttonHair],
      [CPartType.DRESS, view.buttonDress],
      [CPartType.HAND_DECO, view.buttonHandDeco],
      [CPartType.HAIR_DECO, view.buttonHairDeco],
      [CPartType.WING, view.buttonWing],
    ];
    this.#buttons = new Map(buttons.map(([type, { node }]) => [type, node]));
    this.#homes = buttons.map(([, { node }]) => ({ x: node.x, y: node.y }));
    for (const [type, button] of buttons)
      button.registerOnTouchCallback((event) => event.isClick() && this.#onTap(type));
  }

  has(type: CPartType): boolean {
    return this.#buttons.has(type);
  }

  #onTap(type: CPartType): void {
    this.choose(type);
    if (type === CPartType.SHOE) this.view.guidePoint('buttonHair.click');
  }

  /** Selects a board, with a few stars on its tab. */
  choose(type: CPartType): void {
    mgrTip.sparkle(this.#buttons.get(type)!);
    this.selectTag(type);
  }

  selectTag(type: CPartType, bForce = false): void {
    const { autoMerge, board, crazy, hand, layoutItems, nodeBuyPart } = this.view;
    // A change under way runs on layoutItems too, so a second tap during the fades selects
    // nothing, even with bForce.
    if (crazy.isCrazyModing || board.isMerging || layoutItems.getNumberOfRunningActions()) return;
    if (type === board.type && !bForce) return;
    hand.putBack();
    this.isLeaving = true;
    const goOn = autoMerge.pauses.hold();
    // Reaches size 0 after 0.2 s, just when #show swaps the board.
    nodeBuyPart.runAction(sequence(scaleTo(CHANGE_TIME, 0), scaleTo(CHANGE_TIME, 1)));
    layoutItems.runAction(
      sequence(
        fadeOut(CHANGE_TIME),
        call(() => this.#show(type)),
        fadeIn(FADE_IN_TIME),
        call(goOn),
      ),
    );
  }

  #show(type: CPartType): void {
    const { board, cells, context, items } = this.view;
    // Cleared before the early return below, or it would stay set when the dialog closes during
    // the fade.
    this.isLeaving = false;
    if (context.bFadingout) return;
    if (board.type) context.fMoveHudMapToType?.(type);
    // Must come before stepAside and the refreshes, which work on the board now shown.
    board.show(type);
    for (const [each, button] of this.#buttons) button.getChildByName('bg')!.active = each === type;
    this.stepAside();
    cells.refreshCells();
    items.build();
    this.view.refresh();
  }

  /** Moves the tabs aside for the shoes, where the screen is short. */
  stepAside(): void {
    const bAside = this.view.board.type === CPartType.SHOE && mgrDirector.height < ASIDE.below;
    for (const [i, button] of [...this.#buttons.values()].entries()) {
      const { x, y } = this.#homes[i]!;
      const place = bAside ? { x: ASIDE.xs[i]!, y: y + ASIDE.y } : { x, y };
      // Ends a move still running from an earlier change, so that two moves don't pull at one tab.
      button.stopAllActions();
      button.runAction(parallel(moveTo(ASIDE.time, place), scaleTo(ASIDE.time, bAside ? ASIDE.scale : 1)));
    }
  }
}
