/*
 * Lays doors out as a grid in a panel that pops open and shuts again. `fill` moves the slots into
 * the panel, fits its size to them and updates the button named `Box`, while `open`, `close` and a
 * tap on the mask work on `bOpen`.
 */
import { ease, scaleTo } from '#engine/action';
import { ScleableButton } from '#zuframework/component/ScleableButton';
import type { vHudDialog } from '../vHudDialog';
import { type BoundDoor, showDoor } from './bindDoors';

const CELL = { width: 90, height: 104 };
const ACROSS = 4;
const PADDING = 14;
const POP = { from: 0.7, time: 0.25 };

/** The box for doors that are seldom needed. Its dot shows while one of them has a dot. */
export class PresentBox {
  bOpen = false;

  constructor(readonly hud: vHudDialog) {
    const mask = hud.nodePresentsMask.addComponent(ScleableButton);
    mask.setActionEnable(false);
    mask.registerOnTouchCallback((event) => event.isClick() && this.close());
  }

  /** Puts the doors into the box. An empty box doesn't show. */
  fill(doors: readonly BoundDoor[]): void {
    const { nodePresentsPanel: panel, nodeLeftToRightTopContent: content } = this.hud;
    for (const [i, { slot }] of doors.entries()) {
      // Rows fill from the left and grow downwards: the sixth door (i = 5) gets column 1, row 1
      // and stands at x = 149, y = -170.
      const [column, row] = [i % ACROSS, Math.floor(i / ACROSS)];
      slot.parent = content;
      slot.scale = 1;
      slot.setPosition(PADDING + (column + 0.5) * CELL.width, -PADDING - (row + 0.5) * CELL.height);
    }
    // Six doors make 2 rows of 4 columns, so the panel measures 388 by 236.
    const rows = Math.ceil(doors.length / ACROSS);
    const columns = Math.min(doors.length, ACROSS);
    panel.setContentSize(2 * PADDING + columns * CELL.width, 2 * PADDING + rows * CELL.height);
    const mine = this.hud.doors.find(({ name }) => name === 'Box')!;
    showDoor(
      mine,
      doors.length > 0,
      doors.some(({ bWaiting }) => bWaiting),
    );
    // Otherwise an open panel would stay behind with nothing in it.
    if (!doors.length) this.close();
  }

  open(): void {
    this.bOpen = true;
    const { nodePresents, nodePresentsPanel: panel } = this.hud;
    nodePresents.active = true;
    // A pop still running would go on changing the scale beside the new one.
    panel.stopAllActions();
    panel.scale = POP.from;
    panel.runAction(scaleTo(POP.time, 1).easing(ease.backOut()));
  }

  close(): void {
    if (!this.bOpen) return;
    this.bOpen = false;
    this.hud.nodePresents.active = false;
  }
}
