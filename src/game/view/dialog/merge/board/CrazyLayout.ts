import { call, delay, fadeIn, fadeOut, hide, moveTo, scaleTo, sequence } from '#engine/action';
import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/ui/Sprite';
import { Const } from '#game/Const';
import type { StageCameraNode } from '#game/manager/core/director/stageCamera';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { onStage, showRoom } from '#game/view/dialog/main/hud/Room';
import { Borrowed } from '#game/view/node/core/Borrowed';
import type { AnimNode } from '#zuframework/view/node/AnimNode';
import type { vMergeDialog } from '../vMergeDialog';

declare global {
  interface Messages {
    MSG_ENTER_IN_CRAZY_MODE: void;
    MSG_QUIT_OUT_CRAZY_MODE: void;
  }
}

const TIME = 0.3;
const TABS_TIME = 0.1;
const PICTURE = '2d/bg/bg_merge_crazy';
const FLARE = { id: '47_fksk_flare', y: 680 };
const WHEEL = { id: '47_fksk_anniu', period: 1.8, degrees: 180 };
/** The remaining seconds of auto merge lie on its button, and have to move up with it. */
const REMAIN_TIME_LIFT = 27;

/** The party's room: a picture on the 3D stage that covers the main screen's room behind the heroine. */
const partyRoom = (): Node | null => onStage('CC_nodeMergeBg');

const comeIn = (node: Node, time = TIME, wait = 0): void => {
  node.stopAllActions();
  node.active = true;
  node.opacity = 0;
  node.runAction(sequence(delay(wait), fadeIn(time)));
};

const goOut = (node: Node): void => {
  node.stopAllActions();
  node.runAction(sequence(fadeOut(TIME), hide()));
};

const replace = (from: Node, to: Node): void => {
  goOut(from);
  comeIn(to, TIME, TIME);
};

/** How the merge screen looks in crazy time: a party room, neon cells, and a wheel in place of the buttons. */
export class CrazyLayout {
  bOn = false;
  readonly #contentHome: Point;
  readonly #remainTimeHome: Point;
  readonly #borrowed = new Borrowed();
  #flare: AnimNode | null = null;

  constructor(readonly view: vMergeDialog) {
    const { nodeAutoMergeRemainTime: time, nodeItemContent: content } = view;
    this.#contentHome = { x: content.x, y: content.y };
    this.#remainTimeHome = { x: time.x, y: time.y };
    this.#borrowed.take('animNode', WHEEL.id, view.nodeButtonBuyCrazyContent)?.play();
  }

  // ---- the party's room ----

  showPartyRoom(): void {
    const room = partyRoom();
    if (!room || (room.active && room.opacity === 255)) return;
    room.getChildByName('CC_spriteMergeBg')?.getComponent(Sprite)?.loadSpriteFrame(PICTURE);
    comeIn(room);
  }

  hidePartyRoom(): void {
    const room = partyRoom();
    if (room?.active) goOut(room);
  }

  /** Keeps the room in sight wherever the camera looks. */
  followCamera(): void {
    const room = partyRoom();
    const camera: StageCameraNode | null = Const.globalCamera3D;
    if (!room?.active || !camera?._originPos) return;
    const { x, y, z } = camera._originPos;
    room.position = { x: camera.x - x, y: camera.y - y, z: camera.z - z };
  }

  #light(): void {
    const room = partyRoom();
    if (room) this.#flare ??= this.#borrowed.take('animNode', FLARE.id, room);
    if (!this.#flare) return;
    this.#flare.y = FLARE.y;
    this.#flare.active = true;
    this.#flare.play();
  }

  // ---- the board ----

  enter(): void {
    if (this.bOn) return;
    this.bOn = true;
    const { view } = this;
    mgrEffect.rotateForever(view.nodeButtonBuyCrazyContent, WHEEL.period, WHEEL.degrees);
    this.showPartyRoom();
    // the main screen's room stays until the party's has faded in over it
    partyRoom()?.runAction(
      sequence(
        delay(TIME),
        call(() => showRoom(false)),
      ),
    );
    this.#light();
    this.#show(true);
    view.sendMsg('MSG_ENTER_IN_CRAZY_MODE');
    this.#move({ x: 0, y: this.#contentHome.y }, REMAIN_TIME_LIFT);
    replace(view.nodeNormalModeControlPanel, view.nodeCrazyModeControlPanel);
    view.autoMerge.dressMark(true);
    goOut(view.nodeNormalModeBg);
    view.nodeTypeButtons.stopAllActions();
    view.nodeTypeButtons.runAction(sequence(fadeOut(TABS_TIME), scaleTo(0, 0)));
  }

  quit(): void {
    if (!this.bOn) return;
    this.bOn = false;
    const { view } = this;
    view.sendMsg('MSG_QUIT_OUT_CRAZY_MODE');
    this.#show(false);
    if (this.#flare) this.#flare.active = false;
    showRoom(true);
    this.hidePartyRoom();
    this.#move(this.#contentHome, 0);
    replace(view.nodeCrazyModeControlPanel, view.nodeNormalModeControlPanel);
    comeIn(view.nodeNormalModeBg);
    view.nodeTypeButtons.scale = 1;
    comeIn(view.nodeTypeButtons, TABS_TIME);
  }

  #show(bOn: boolean): void {
    const { cells, nodeCombo, nodeCrazyLineLeft, nodeCrazyLineRight } = this.view;
    for (const node of [nodeCombo, nodeCrazyLineLeft, nodeCrazyLineRight]) node.active = bOn;
    cells.refreshCells(bOn);
  }

  #move(content: Point, lift: number): void {
    const { nodeAutoMergeRemainTime: time, nodeItemContent } = this.view;
    nodeItemContent.runAction(moveTo(TIME, content));
    const to = { x: this.#remainTimeHome.x, y: this.#remainTimeHome.y + lift };
    if (time.active) time.runAction(moveTo(TIME, to));
    else time.setPosition(to.x, to.y);
  }

  /** Leaves the 3D stage as it was. */
  clear(): void {
    if (this.bOn) showRoom(true);
    const room = partyRoom();
    room?.stopAllActions();
    if (room) room.active = false;
    this.#borrowed.giveAllBack();
  }
}
