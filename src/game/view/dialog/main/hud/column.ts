import type { Node } from '#engine/scene/Node';
import type { BoundDoor } from './bindDoors';

/** A door with a dot is larger than the quiet ones around it. */
const SCALE = { waiting: 1, quiet: 0.85 };
const HEIGHT = 92;
/** Doors with a dot that a column has room for. With more of them all its doors get a little smaller. */
const USUALLY_WAITING = 2;
const WIDEST_GAP = 14;
/** The shelf goes on above and below its doors. */
const SHELF = { width: 92, edge: 12 };

export const scaleOf = ({ bWaiting }: BoundDoor): number => (bWaiting ? SCALE.waiting : SCALE.quiet);

/** How many doors fit. It doesn't depend on the present dots, so no door comes or goes with them. */
const placesIn = (room: number): number =>
  Math.floor((room / HEIGHT - USUALLY_WAITING * (SCALE.waiting - SCALE.quiet)) / SCALE.quiet);

const heightOf = (doors: readonly BoundDoor[]): number =>
  doors.reduce((sum, door) => sum + HEIGHT * scaleOf(door), 0);

/** A side of the main screen: some doors stand at its top, others at its foot, and the free room between them. */
export interface Column {
  node: Node;
  height: number;
  /** Height taken by other things: above the doors, and between the two groups. */
  top: number;
  between: number;
  doors: BoundDoor[];
  low: BoundDoor[];
  /** Lies behind those at its foot. */
  shelf: Node;
}

const edgesOf = ({ low }: Column): number => (low.length ? 2 * SHELF.edge : 0);

const roomIn = (column: Column): number => column.height - column.top - column.between - edgesOf(column);

/** Removes the doors that don't fit into the column, and returns them. */
export const takeSurplus = (column: Column): BoundDoor[] =>
  column.doors.splice(Math.max(0, placesIn(roomIn(column)) - column.low.length));

/** Places the doors, and returns the middle of the free room between the groups. */
export const layColumn = (column: Column): number => {
  const { node, height, top, doors, low, shelf } = column;
  const all = [...doors, ...low];
  const room = roomIn(column);
  const fit = Math.min(1, room / heightOf(all));
  const gap = Math.min(WIDEST_GAP, (room - fit * heightOf(all)) / all.length);
  const lay = (group: BoundDoor[], from: number, way: 1 | -1): number =>
    group.reduce((edge, door) => {
      const { slot } = door;
      const high = fit * heightOf([door]);
      slot.parent = node;
      slot.scale = fit * scaleOf(door);
      slot.setPosition(0, edge + (way * high) / 2);
      return edge + way * (high + gap);
    }, from);
  const foot = lay(low, -height + SHELF.edge, 1) - gap + SHELF.edge;
  shelf.active = low.length > 0;
  shelf.setContentSize(SHELF.width, height + foot);
  shelf.y = (foot - height) / 2;
  return (lay(doors, -top, -1) + (low.length ? foot : -height)) / 2;
};
