import type { Node } from '#engine/scene/Node';
import type { BoundDoor } from './bindDoors';

/** A door with a dot is larger than the quiet ones around it. */
const SCALE = { waiting: 1.1, quiet: 0.85 };
const HEIGHT = 92;
/** With a dot; where more of them wait the column is a little tighter. */
const USUALLY_WAITING = 2;
const WIDEST_GAP = 14;

export const scaleOf = ({ bWaiting }: BoundDoor): number => (bWaiting ? SCALE.waiting : SCALE.quiet);

/** Whatever waits at the moment, so that no door comes and goes with the dots. */
const placesIn = (room: number): number =>
  Math.floor((room / HEIGHT - USUALLY_WAITING * (SCALE.waiting - SCALE.quiet)) / SCALE.quiet);

const heightOf = (doors: readonly BoundDoor[]): number =>
  doors.reduce((sum, door) => sum + HEIGHT * scaleOf(door), 0);

/** A side of the main screen: doors from its top down, others from its foot up. The free room stays between the two. */
export interface Column {
  node: Node;
  height: number;
  /** Taken by what stands above the doors, and between them. */
  top: number;
  between: number;
  doors: BoundDoor[];
  low: BoundDoor[];
}

const roomIn = ({ height, top, between }: Column): number => height - top - between;

/** The last ones of a full column, which it loses. */
export const takeSurplus = (column: Column): BoundDoor[] =>
  column.doors.splice(Math.max(0, placesIn(roomIn(column)) - column.low.length));

/** Gives back the middle of the free room. */
export const layColumn = (column: Column): number => {
  const { node, height, top, doors, low } = column;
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
  return (lay(doors, -top, -1) + lay(low, -height, 1)) / 2;
};
