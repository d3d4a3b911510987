import { call, delay, sequence } from '#engine/action';
import type { Point } from '#engine/math';
import { mgrTip } from '#game/manager/core/mgrTip';
import { Timer } from '#zuframework/utils/Timer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

interface PartCellContext extends Context {
  fOnClick(partId: number, iconPos: Point): void;
  /** While it is held, the room tells more of the part. */
  fOnOpenHover(partId: number): void;
  fOnCloseHover(): void;
}

/** In the time of the frames: while the page stands still, no finger is held. */
const HOLD_TIME = 0.5;
const HOLDING = 1;
const CLICK_DELAY = 0.1;
const MOVE_DISTANCE = 20;

const hasMoved = ({ location, startLocation }: TouchLike): boolean =>
  Tools.pDistance(location, startLocation) >= MOVE_DISTANCE;

/** A part to choose from: a tap takes it, holding it tells what it is. */
export abstract class PartCell extends withPrefab(ViewBase, [
  'node/vRoomListItemPart',
  'node/vPkMirrorRoomListItemPart',
]) {
  static override waits = ['setUsed'];

  declare context: PartCellContext;
  partId = 0;
  bHover = false;

  setUsed(bUsed: boolean): void {
    this.spriteUsed.node.active = bUsed;
  }

  onTouchButtonBg(event: TouchLike): void {
    if (event.name === 'began') {
      this.#endHold();
      const hold = sequence(
        delay(HOLD_TIME),
        call(() => this.#openHover()),
      );
      this.runAction(hold).tag = HOLDING;
    } else if (event.name !== 'moved') {
      // neither held nor moved away in between
      const bTap = event.name === 'ended' && !!this.getActionByTag(HOLDING);
      this.#endHold();
      // by then the cell may show another one
      const { partId } = this;
      if (bTap) Timer.callLater(CLICK_DELAY, () => this.#click(partId), this);
    } else if (hasMoved(event)) this.#endHold();
  }

  #click(partId: number): void {
    this.context.fOnClick(partId, this.nodeIcon.toWorld({ x: 0, y: 0 }));
    mgrTip.sparkle(this);
  }

  #openHover(): void {
    // the list was put away under her finger
    if (!this.buttonBg._bFocused) return;
    this.bHover = true;
    this.context.fOnOpenHover(this.partId);
  }

  #endHold(): void {
    this.stopActionByTag(HOLDING);
    if (!this.bHover) return;
    this.bHover = false;
    this.context.fOnCloseHover();
  }
}
