import { call, delay, fadeIn, fadeOut, hide, moveTo, scaleTo, sequence } from '#engine/action';
import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/ui/Sprite';
import { Const } from '#game/Const';
import type { StageCameraNode } from '#game/manager/core/director/stageCamera';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrPool } from '#game/manager/core/mgrPool';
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
/** The seconds of auto merge go up with the button that they cover. */
const REMAIN_TIME_LIFT = 27;

const onStage = (name: string): Node | null => Const.globalStageContent3D?.getChildByName(name) ?? null;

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

/** One after the other. */
const change = (from: Node, to: Node): void => {
  goOut(from);
  comeIn(to, TIME, TIME);
};

/** The party: another room behind her, neon cells, and a wheel in place of the buttons. */
export class CrazyLayout {
  bOn = false;
  readonly #contentHome: Point;
  readonly #remainTimeHome: Point;
  #flare: AnimNode | null = null;
  #wheel: AnimNode | null;

  constructor(readonly view: vMergeDialog) {
    const { nodeAutoMergeRemainTime: time, nodeItemContent: content } = view;
    this.#contentHome = { x: content.x, y: content.y };
    this.#remainTimeHome = { x: time.x, y: time.y };
    this.#wheel = mgrPool.get('animNode', WHEEL.id);
    if (this.#wheel) view.nodeButtonBuyCrazyContent.addChild(this.#wheel).play();
  }

  // ---- the room behind her ----

  showRoom(): void {
    const room = onStage('CC_nodeMergeBg');
    if (!room || (room.active && room.opacity === 255)) return;
    room.getChildByName('CC_spriteMergeBg')?.getComponent(Sprite)?.loadSpriteFrame(PICTURE);
    comeIn(room);
  }

  hideRoom(): void {
    const room = onStage('CC_nodeMergeBg');
    if (room?.active) goOut(room);
  }

  /** It stays in sight wherever the camera looks. */
  followCamera(): void {
    const room = onStage('CC_nodeMergeBg');
    const camera: StageCameraNode | null = Const.globalCamera3D;
    if (!room?.active || !camera?._originPos) return;
    const { x, y, z } = camera._originPos;
    room.position = { x: camera.x - x, y: camera.y - y, z: camera.z - z };
  }

  #light(): void {
    const room = onStage('CC_nodeMergeBg');
    if (!this.#flare && room) {
      this.#flare = mgrPool.get('animNode', FLARE.id);
      if (this.#flare) room.addChild(this.#flare).y = FLARE.y;
    }
    if (!this.#flare) return;
    this.#flare.active = true;
    this.#flare.play();
  }

  // ---- the board ----

  enter(): void {
    if (this.bOn) return;
    this.bOn = true;
    const { view } = this;
    mgrEffect.rotateForever(view.nodeButtonBuyCrazyContent, WHEEL.period, WHEEL.degrees);
    this.showRoom();
    // her own room is to be seen until the other one has come
    const map = onStage('CC_nodeHudMap');
    onStage('CC_nodeMergeBg')?.runAction(
      sequence(
        delay(TIME),
        call(() => map && (map.active = false)),
      ),
    );
    this.#light();
    this.#show(true);
    view.sendMsg('MSG_ENTER_IN_CRAZY_MODE');
    this.#move({ x: 0, y: this.#contentHome.y }, REMAIN_TIME_LIFT);
    change(view.nodeNormalModeControlPanel, view.nodeCrazyModeControlPanel);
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
    const map = onStage('CC_nodeHudMap');
    if (map) map.active = true;
    this.hideRoom();
    this.#move(this.#contentHome, 0);
    change(view.nodeCrazyModeControlPanel, view.nodeNormalModeControlPanel);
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

  /** What it has taken for the time of the visit. */
  clear(): void {
    const map = onStage('CC_nodeHudMap');
    if (map && this.bOn) map.active = true;
    const room = onStage('CC_nodeMergeBg');
    room?.stopAllActions();
    if (room) room.active = false;
    for (const effect of [this.#flare, this.#wheel]) {
      effect?.removeFromParent();
      mgrPool.put(effect);
    }
    this.#flare = this.#wheel = null;
  }
}
