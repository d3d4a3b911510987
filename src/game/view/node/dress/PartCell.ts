import { call, delay, sequence } from '#engine/action';
import type { Point } from '#engine/math';
import { Sprite } from '#engine/ui/Sprite';
import { Widget } from '#engine/ui/Widget';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrTip } from '#game/manager/core/mgrTip';
import { Timer } from '#zuframework/utils/Timer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

interface PartCellContext extends Context {
  fOnClick(partId: number, iconPos: Point): void;
  /** Opens the details of the part, for as long as the cell is held. */
  fOnOpenHover(partId: number): void;
  fOnCloseHover(): void;
  /** The tags that the stage asks for. */
  wantedTagIds?: readonly number[];
}

/** With some hosts a badge takes the place of the lock on parts that can be tried on. */
interface TrialBadge {
  size: readonly [width: number, height: number];
  /** From the cell's edges. */
  right: number;
  bottom: number;
}

const BADGE_PICTURE = '2d/ui/room/icon_trial_head_line';
const BADGE_ICON_X = -15;

/** Seconds, counted by the frames: while the page stands still, nobody holds a cell. */
const HOLD_TIME = 0.5;
const HOLDING = 1;
const CLICK_DELAY = 0.1;
const MOVE_DISTANCE = 20;

const hasMoved = ({ location, startLocation }: TouchLike): boolean =>
  Tools.pDistance(location, startLocation) >= MOVE_DISTANCE;

/** A part to choose: a tap takes it, and holding the cell shows the details. */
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

  protected showTrialBadge({ size, right, bottom }: TrialBadge): void {
    mgrChannel.changeAdIcon(this.spriteAdFlag.node);
    this.spriteAdFlag.node.setPosition(BADGE_ICON_X, 0);
    this.nodeLockFlag.getComponent(Sprite)!.loadSpriteFrame(BADGE_PICTURE);
    this.nodeLockFlag.setContentSize(...size);
    const widget = this.nodeLockFlag.getComponent(Widget)!;
    Object.assign(widget, { left: null, top: null, right, bottom });
    widget.updateAlignment();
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
      // a tap: the finger has neither stayed too long nor moved away
      const bTap = event.name === 'ended' && !!this.getActionByTag(HOLDING);
      this.#endHold();
      // the cell may show another part when the delay is over
      const { partId } = this;
      if (bTap) Timer.callLater(CLICK_DELAY, () => this.#click(partId), this);
    } else if (hasMoved(event)) this.#endHold();
  }

  #click(partId: number): void {
    this.context.fOnClick(partId, this.nodeIcon.toWorld({ x: 0, y: 0 }));
    mgrTip.sparkle(this);
  }

  #openHover(): void {
    // the list may have gone from under the finger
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
