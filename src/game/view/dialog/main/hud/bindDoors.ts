import { copyNode } from '#engine/scene/copy';
import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/ui/Label';
import { Sprite } from '#engine/ui/Sprite';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrTip } from '#game/manager/core/mgrTip';
import { ScleableButton } from '#zuframework/component/ScleableButton';
import type { vHudDialog } from '../vHudDialog';
import { allDoors, type Door } from './Door';

/** A door with its button on the main screen. */
export interface BoundDoor {
  name: string;
  door: Door;
  button: Node;
  /** Placed and scaled by the layout. The button in it is free to move by itself. */
  slot: Node;
  bWaiting: boolean;
  /** It has been shown before. */
  bArrived: boolean;
}

const make = (hud: vHudDialog, name: string, door: Door): BoundDoor => {
  const bound = { name, door, bWaiting: false, bArrived: false };
  if (!door.place) {
    const { node } = (hud as unknown as Record<string, ScleableButton>)[`button${name}`]!;
    return { ...bound, slot: node, button: node };
  }
  const slot = copyNode(door.place === 'dock' ? hud.nodePlay : hud.nodeDoor);
  hud.nodeLeftToRightTopContent.addChild(slot);
  const button = slot.getChildByName('door')!;
  slot.name = `CC_node${name}`;
  button.name = `CC_button${name}`;
  button.getComponentInChildren(Sprite)!.loadSpriteFrame(door.icon);
  button.getComponentInChildren(Label)!.string = door.text;
  return { ...bound, slot, button };
};

/** Makes the buttons of all doors. `layoutGroups` puts them into their places. */
export const bindDoors = (hud: vHudDialog): readonly BoundDoor[] =>
  allDoors().map(([name, door]) => {
    const bound = make(hud, name, door);
    const { button } = bound;
    button.getComponent(ScleableButton)!.registerOnTouchCallback((event) => {
      // the merge board leaves them in sight for a moment
      if (!event.isClick() || !mgrDirector.isOnTop(hud)) return;
      hud.presentBox.close();
      door.open(hud, button);
    });
    door.bind?.(hud, button);
    return bound;
  });

export const showDoor = (bound: BoundDoor, bShown: boolean, bWaiting: boolean): void => {
  const { button, door } = bound;
  button.active = bShown;
  bound.bWaiting = bWaiting;
  mgrTip.setBadgeEnabled(button, bWaiting);
  if (!bShown || bound.bArrived) return;
  bound.bArrived = true;
  door.arrive?.(button);
};

/** Stars lead to the first doors where something waits. With more of them they would lead nowhere. */
const SPARKLING = 2;

export const letSparkle = (doors: readonly BoundDoor[]): void => {
  const calling = doors.filter(({ door, button, bWaiting }) => bWaiting && button.active && !door.bQuiet);
  const first = calling.slice(0, SPARKLING);
  for (const bound of doors) mgrTip.setBadgeParticleEnabled(bound.button, first.includes(bound));
};

/** Whether a dot is out of date. Some rewards become ready by the clock, and no message says so. */
export const areDotsLate = (doors: readonly BoundDoor[]): boolean =>
  doors.some(({ door, bWaiting }) => door.dot && door.dot() !== bWaiting);

/** Shows or hides each door and its dot. `PresentBox.fill` decides this for the box. */
export const refreshDoors = (doors: readonly BoundDoor[]): void => {
  for (const bound of doors) {
    const { door, button, bWaiting } = bound;
    const bShown = door.isShown?.() ?? true;
    if (bShown) door.refresh?.(button);
    showDoor(bound, bShown, door.dot?.() ?? bWaiting);
  }
};
