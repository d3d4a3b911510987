/*
 * Decides which groups of the main screen show and puts the doors into their places.
 * `layoutGroups` reads the active flags and heights of groups that `showGroups` switches, so
 * `showGroups` has to run first. The doors are sorted by place, what is surplus in the side
 * columns goes into the present box, and then the columns and the dock are laid out.
 */
import type { Node } from '#engine/scene/Node';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { vHudDialog } from '../vHudDialog';
import { type BoundDoor, letSparkle } from './bindDoors';
import { type Column, layColumn, scaleOf, takeSurplus } from './column';
import type { DoorPlace } from './Door';
import { SideDrawer } from './SideDrawer';

/** The ways to play share the width of the dock. */
const spreadOverDock = (dock: Node, doors: readonly BoundDoor[], width: number): void => {
  // Each door stands in the middle of an equal share: three doors on a width of 600 stand at 100,
  // 300 and 500.
  for (const [n, door] of doors.entries()) {
    const { slot } = door;
    slot.parent = dock;
    slot.scale = scaleOf(door);
    slot.setPosition(dock.toLocal({ x: ((n + 0.5) / doors.length) * width, y: 0 }).x, 0);
  }
};

/** Shows the groups that have something in them. The drawer and the other game are built when they are first needed. */
export const showGroups = (hud: vHudDialog): void => {
  const bOneGame = mgrChannel.canGameInterPush1();
  hud.nodeJumpGame1.active = bOneGame;
  // The count of children keeps a repeated call from adding a second view.
  if (bOneGame && !hud.nodeJumpGame1.childrenCount)
    hud.nodeJumpGame1.addChild(mgrDirector.createView('vHudJumpGameNode')!);
  if (hud.buttonJumpOtherGame2.node.active) hud.sideDrawer ??= new SideDrawer(hud);
  hud.nodeChannelRecommend.active = mgrChannel._isSupportRecommendationBtn;
  hud.nodeChannelRecommendAndJumpGame1.active = bOneGame || mgrChannel._isSupportRecommendationBtn;
};

export const layoutGroups = (hud: vHudDialog): void => {
  // The flags are read at the moment of the call, so a door switched on later needs a new layout.
  const shownAt = (place: DoorPlace) =>
    hud.doors.filter(({ door, button }) => door.place === place && button.active);
  const { nodeChannelRecommendAndJumpGame1: games, buttonJumpOtherGame2 } = hud;
  const handle = buttonJumpOtherGame2.node;
  const room = hud.nodeLeftToRightTop2ContentRoom;
  const left: Column = {
    node: hud.nodeLeftToRightTop2Content,
    height: room.height,
    top: 0,
    between: handle.active ? handle.height : 0,
    doors: shownAt('left'),
    low: shownAt('leftLow'),
    shelf: hud.nodeLeftShelf,
  };
  const right: Column = {
    node: hud.nodeRightTopContent,
    height: hud.nodeRightTopContentRoom.height,
    top: games.active ? games.height : 0,
    between: 0,
    doors: shownAt('right'),
    low: shownAt('rightLow'),
    shelf: hud.nodeRightShelf,
  };
  // The surplus is taken from both columns before either is laid out, as the box has to know all
  // its doors at once.
  hud.presentBox.fill([...shownAt('box'), ...takeSurplus(left), ...takeSurplus(right)]);
  // the box may be empty
  left.doors = left.doors.filter(({ button }) => button.active);
  // The result places the drawer's handle, for whose height `between` has kept space if it is
  // active.
  const middle = layColumn(left);
  // measured by the room, as the column itself may still be sliding in
  handle.y = handle.parent!.toLocal(room.toWorld({ x: 0, y: room.height / 2 + middle })).y;
  layColumn(right);
  spreadOverDock(hud.nodeDock, shownAt('dock'), hud.width);
  const box = hud.nodeLeftToRightTopContent;
  // Slots get their parents during the layout, so this choice comes last; doors inside this node
  // are left out.
  letSparkle(hud.doors.filter(({ slot }) => slot.parent !== box));
};
