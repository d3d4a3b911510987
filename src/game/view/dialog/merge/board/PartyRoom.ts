/*
 * Fades a party picture in and out on the 3D stage and switches the main screen's room to match.
 * beginParty and endParty frame a party, while show and hide deal with the picture alone. The node
 * is looked up anew each time and may be missing, in which case the picture is skipped.
 */
import { call, delay, fadeIn, fadeOut, hide, sequence } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/ui/Sprite';
import { Const } from '#game/Const';
import type { StageCameraNode } from '#game/manager/core/director/stageCamera';
import { onStage, showRoom } from '#game/view/dialog/main/hud/Room';
import type { Borrowed } from '#game/view/node/core/Borrowed';
import type { AnimNode } from '#zuframework/view/node/AnimNode';

const TIME = 0.3;
const PICTURE = '2d/bg/bg_merge_crazy';
const FLARE = { id: '47_fksk_flare', y: 680 };

const partyRoom = (): Node | null => onStage('CC_nodeMergeBg');

/**
 * Stopping the old actions keeps an unfinished goOut from hiding the node later. The node is
 * active but invisible during the wait.
 */
export const comeIn = (node: Node, time = TIME, wait = 0): void => {
  node.stopAllActions();
  node.active = true;
  node.opacity = 0;
  node.runAction(sequence(delay(wait), fadeIn(time)));
};

export const goOut = (node: Node): void => {
  node.stopAllActions();
  node.runAction(sequence(fadeOut(TIME), hide()));
};

/** The party's room: a picture on the 3D stage that covers the main screen's room behind the heroine. */
export class PartyRoom {
  #bParty = false;
  #flare: AnimNode | null = null;

  constructor(readonly borrowed: Borrowed) {}

  show(): void {
    const room = partyRoom();
    // A room in full sight is left alone, but one caught halfway through a fade starts again from
    // 0.
    if (!room || (room.active && room.opacity === 255)) return;
    room.getChildByName('CC_spriteMergeBg')?.getComponent(Sprite)?.loadSpriteFrame(PICTURE);
    comeIn(room);
  }

  hide(): void {
    const room = partyRoom();
    if (room?.active) goOut(room);
  }

  beginParty(): void {
    this.#bParty = true;
    this.show();
    // the main screen's room stays until the party's has faded in over it
    partyRoom()?.runAction(
      sequence(
        delay(TIME),
        call(() => showRoom(false)),
      ),
    );
    this.#light();
  }

  endParty(): void {
    this.#bParty = false;
    if (this.#flare) this.#flare.active = false;
    showRoom(true);
    // Fading out also cancels a showRoom(false) still waiting from beginParty, so a party shorter
    // than TIME can't hide the main room afterwards.
    this.hide();
  }

  /** Keeps the room in sight wherever the camera looks. */
  followCamera(): void {
    const room = partyRoom();
    const camera: StageCameraNode | null = Const.globalCamera3D;
    if (!room?.active || !camera?._originPos) return;
    const { x, y, z } = camera._originPos;
    // Moves by the camera's offset from its origin: from x 2 to x 5 gives 3.
    room.position = { x: camera.x - x, y: camera.y - y, z: camera.z - z };
  }

  /** Leaves the 3D stage as it was. */
  clear(): void {
    if (this.#bParty) showRoom(true);
    const room = partyRoom();
    room?.stopAllActions();
    if (room) room.active = false;
  }

  #light(): void {
    const room = partyRoom();
    // Borrowed once, then used again by later parties.
    if (room) this.#flare ??= this.borrowed.take('animNode', FLARE.id, room);
    if (!this.#flare) return;
    this.#flare.y = FLARE.y;
    this.#flare.active = true;
    this.#flare.play();
  }
}
