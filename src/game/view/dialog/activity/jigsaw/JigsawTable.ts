/*
 * Lets one finger drag jigsaw pieces between a board and a tray, and animates their way. A touch
 * lifts a piece, carries it and drops it; the drop changes `board` at once, and then one or two
 * items fly to their slots, which show the new content only on landing. When the last has landed,
 * `onLanded` is called. `start` must come before `deal`, because it makes the tray slots, and
 * `stop` ends the touches and lands what is in the air. The number of a slot means the same in
 * `board.slots` and `allSlots`.
 */
import { call, delay, ease, moveTo, parallel, scaleTo, sequence } from '#engine/action';
import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { BOARD_SLOTS, JigsawBoard, TRAY_SLOTS } from '#game/manager/activity/JigsawBoard';
import { mgrJigsaw } from '#game/manager/activity/mgrJigsaw';
import { mgrSound } from '#game/manager/core/mgrSound';
import { vJigsawItem } from '#game/view/node/activity/vJigsawItem';
import { JigsawSlotType, vJigsawSlot } from '#game/view/node/activity/vJigsawSlot';
import { OneFinger } from '#zuframework/component/OneFinger';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';

const TRAY_SCALE = 0.7;
const FLIGHT = 0.5;
const LIFT = { time: 0.1, scale: 1.1 };
/**
 * The fourth slot starts after 4 × 0.05 = 0.2 seconds and is full size at 0.7.
 */
const ARRIVAL = { next: 0.05, time: 0.5 };
const SOUND_LANDED = 2041;

/**
 * The slots of a play, and the finger that carries pieces between them. `board` is ahead of what is seen: it already has a
 * flying piece where it will land.
 */
export class JigsawTable {
  readonly board = new JigsawBoard(mgrJigsaw.getAllRightFragmentIds());
  readonly jigsawSlots: vJigsawSlot[];
  listSlots: vJigsawSlot[] = [];
  /**
   * Keeps its value after the drag, so it means something only while `touchCursorItem` is set.
   */
  touchSourceSlot = -1;
  /** From the beginning of a drag until its piece has landed. */
  touchCursorItem: vJigsawItem | null = null;

  readonly #finger = new OneFinger();
  /** The finger still carries the piece. */
  #bHeld = false;
  /** Pieces in the air, by the slot where they will land. */
  readonly #flights = new Map<number, vJigsawItem>();

  constructor(
    readonly area: Node,
    layoutJigsaw: Node,
    readonly layoutList: Node,
    readonly onLanded: () => void,
  ) {
    this.jigsawSlots = this.#fill(layoutJigsaw, BOARD_SLOTS, JigsawSlotType.board, 1);
  }

  /** In the order of `board.slots`. */
  get allSlots(): vJigsawSlot[] {
    return [...this.jigsawSlots, ...this.listSlots];
  }

  start(): void {
    this.listSlots = this.#fill(this.layoutList, TRAY_SLOTS, JigsawSlotType.tray, TRAY_SCALE);
    this.deal();
    Tools.registerTouchHandler(this.area, (event) => this.#onTouch(event));
  }

  /** Puts the next four pieces into the tray, where they grow one after another. */
  deal(): void {
    this.board.fillTray(mgrJigsaw.get4FragmentIds());
    for (const [i, slot] of this.listSlots.entries()) {
      this.#show(BOARD_SLOTS + i);
      slot.setFlaseMask(false);
      // Growth from an earlier deal may still run and would fight over the scale.
      slot.stopAllActions();
      slot.scale = 0;
      slot.runAction(
        sequence(delay(ARRIVAL.next * (i + 1)), scaleTo(ARRIVAL.time, slot.oriScale).easing(ease.backOut())),
      );
    }
  }

  /** Ends every movement at once: pieces in the air land, and one that the finger carries goes back. */
  settle(): void {
    // A held piece hasn't been swapped on the board yet, so its source is still its place.
    // `onLanded` isn't called from here.
    if (this.#bHeld) this.#land(this.touchSourceSlot, this.touchCursorItem!);
    // `#land` deletes from the map, hence the copy.
    for (const [slot, item] of [...this.#flights]) this.#land(slot, item);
    this.#bHeld = false;
    this.touchCursorItem = null;
  }

  stop(): void {
    Tools.unregisterTouchHandler(this.area);
    this.settle();
  }

  markWrong(): void {
    // Also takes the mark off slots that are right.
    for (const [i, slot] of this.jigsawSlots.entries()) slot.setFlaseMask(this.board.isWrong(i));
  }

  #fill(layout: Node, count: number, type: JigsawSlotType, oriScale: number): vJigsawSlot[] {
    for (const old of [...layout.children]) old.destroy();
    return Array.from({ length: count }, (_, index) => {
      const slot = vJigsawSlot.with({ index });
      slot.name = `slot${index}`;
      slot.type = type;
      slot.oriScale = oriScale;
      slot.scale = oriScale;
      slot.setFragmentId(0);
      return layout.addChild(slot);
    });
  }

  #onTouch(event: TouchLike): void {
    if (!this.#finger.hears(event)) return;
    // Once `settle` has taken the piece away, later moves of the same finger find `#bHeld` false
    // and do nothing. Any event other than `began` and `moved` counts as a drop.
    if (event.name === 'began') this.#lift(event.location);
    else if (!this.#bHeld) return;
    else if (event.name === 'moved') this.#carry(event.location);
    else this.#drop(event.location);
  }

  #slotAt(point: Point): number {
    return this.allSlots.findIndex((slot) => Tools.isWorldLocaInNode(slot, point));
  }

  #lift(point: Point): void {
    // No new drag until all flights are over, so two pieces at most are in the air.
    if (this.touchCursorItem) return;
    const source = this.#slotAt(point);
    const piece = this.board.slots[source];
    // Covers both an empty slot, 0, and a point outside, where index -1 gives undefined.
    if (!piece) return;
    const slot = this.allSlots[source]!;
    slot.hideItem();
    this.#bHeld = true;
    this.touchSourceSlot = source;
    this.touchCursorItem = this.#addItem(piece, point, slot.scale);
    this.touchCursorItem.runAction(scaleTo(LIFT.time, LIFT.scale));
  }

  #carry(point: Point): void {
    const { x, y } = this.area.toLocal(point);
    this.touchCursorItem!.setPosition(x, y);
  }

  #drop(point: Point): void {
    this.#bHeld = false;
    this.#carry(point);
    const source = this.touchSourceSlot;
    const cursor = this.touchCursorItem!;
    const target = this.#slotAt(point);
    if (target < 0 || target === source) {
      this.#fly(cursor, source);
      return;
    }
    // Read before the swap, which puts the dragged piece here. With 7 in the source and 3 in the
    // target, 3 flies to the source and 7 to the target.
    const met = this.board.slots[target]!;
    this.board.swap(source, target);
    if (met) {
      const slot = this.allSlots[target]!;
      slot.hideItem();
      this.#fly(this.#addItem(met, point, slot.oriScale), source);
    } else {
      this.#show(source);
    }
    this.#fly(cursor, target);
  }

  #addItem(piece: number, point: Point, scale: number): vJigsawItem {
    const item = this.area.addChild(new vJigsawItem());
    item.setFragmentId(piece);
    const { x, y } = this.area.toLocal(point);
    item.setPosition(x, y);
    item.scale = scale;
    return item;
  }

  #fly(item: vJigsawItem, to: number): void {
    const slot = this.allSlots[to]!;
    const place = this.area.toLocal(slot.toWorld({ x: 0, y: 0 }));
    this.#flights.set(to, item);
    // Stops the scaling from `#lift`, which a quick drop would leave running.
    item.stopAllActions();
    item.runAction(
      sequence(
        parallel(moveTo(FLIGHT, place).easing(ease.sineOut()), scaleTo(FLIGHT, slot.oriScale)),
        call(() => {
          this.#land(to, item);
          slot.pop();
          // when two pieces change places, one sound is enough
          if (item === this.touchCursorItem) mgrSound.play(SOUND_LANDED);
          // After a swap, the first landing finds the other flight still in the map and stops
          // here, so `onLanded` is called once for both.
          if (this.#flights.size) return;
          this.touchCursorItem = null;
          this.onLanded();
        }),
      ),
    );
  }

  #land(at: number, item: vJigsawItem): void {
    this.#flights.delete(at);
    this.#show(at);
    item.destroy();
  }

  #show(at: number): void {
    const slot = this.allSlots[at]!;
    slot.setFragmentId(this.board.slots[at]!);
    slot.showItem();
  }
}
