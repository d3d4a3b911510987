import type { Point } from '../../../../engine/math';
import { Timer } from '../../../../zuframework/utils/Timer';
import { Tools, type TouchLike } from '../../../../zuframework/utils/Tools';
import type { Context } from '../../../../zuframework/view/Context';
import { ViewBase } from '../../../../zuframework/view/ViewBase';
import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { mgrTip } from '../../../manager/core/mgrTip';

interface PartCellContext extends Context {
  fOnClick(partId: number, iconPos: Point): void;
  /** While it is held, the room tells more of the part. */
  fOnOpenHover(partId: number): void;
  fOnCloseHover(): void;
}

const HOLD_TIME = 0.5;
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
  timer: Timer | null = null;

  setUsed(bUsed: boolean): void {
    this.spriteUsed.node.active = bUsed;
  }

  onTouchButtonBg(event: TouchLike): void {
    if (event.name === 'began') {
      this.#endHold();
      this.timer = Timer.callLater(HOLD_TIME, () => this.#openHover(), this);
    } else if (event.name !== 'moved') {
      // neither held nor moved away in between
      const bTap = event.name === 'ended' && !!this.timer?.isRunning();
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
    this.bHover = true;
    this.context.fOnOpenHover(this.partId);
  }

  #endHold(): void {
    this.timer?.stop();
    this.timer = null;
    if (!this.bHover) return;
    this.bHover = false;
    this.context.fOnCloseHover();
  }
}
