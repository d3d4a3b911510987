import { identity, multiply, type Point3, RAD } from '../math';
import type { Node } from '../scene/Node';
import { Transform } from '../scene/Transform';
import { compose, identity4, multiply4 } from './matrix4';

/** How the node itself is turned. Some override `eulerAngles` and turn what they hold instead, so it is asked past them. */
export const turnOf = Object.getOwnPropertyDescriptor(Transform.prototype, 'eulerAngles')!.get as (
  this: Node,
) => Point3;

const places = new WeakMap<Node, Place>();
/** Places compare themselves with their nodes once in a round. */
let round = 0;
/** No new round begins: nothing moves at the moment. */
let still = false;
let versions = 0;

/** How a node stands on the stage. It is worked out again only when the node or something above it has changed. */
export class Place {
  /** Leads from the node's anchor into the world. */
  readonly matrix = identity4();
  /** 0 to 1, with all that is above it. */
  opacity = 1;
  /** It stands somewhere below a node whose children stand in space. */
  onStage = false;
  /** Scale and turn on the canvas, for the flat figures on the stage. */
  flat = identity();
  /** Another number after each change; no two places have the same. */
  version = 0;

  readonly #own = identity4();
  #ownFlat = identity();
  #round = 0;
  // what it was worked out from
  #above = 0;
  #alpha = 255;
  #space = false;
  #x = 0;
  #y = 0;
  #z = 0;
  #turn: Point3 = { x: 0, y: 0, z: 0 };
  #scaleX = 1;
  #scaleY = 1;
  #scaleZ = 1;

  follow(node: Node): void {
    if (this.#round === round) return;
    this.#round = round;
    const { parent, opacity, isSpace } = node;
    const above = parent && placeOf(parent);
    const moved = this.#move(node);
    const stays = !moved && opacity === this.#alpha && isSpace === this.#space;
    if (stays && this.version && (above?.version ?? 0) === this.#above) return;
    this.#above = above?.version ?? 0;
    this.#alpha = opacity;
    this.#space = isSpace;
    this.version = ++versions;
    this.opacity = (opacity / 255) * (above?.opacity ?? 1);
    this.onStage = isSpace || !!above?.onStage;
    this.flat = above ? multiply(above.flat, this.#ownFlat) : this.#ownFlat;
    if (above) multiply4(this.matrix, above.matrix, this.#own);
    else this.matrix.set(this.#own);
  }

  #move(node: Node): boolean {
    const { x, y, z, scaleX, scaleY, scaleZ } = node;
    const turn = turnOf.call(node);
    const before = this.#turn;
    if (
      x === this.#x &&
      y === this.#y &&
      z === this.#z &&
      scaleX === this.#scaleX &&
      scaleY === this.#scaleY &&
      scaleZ === this.#scaleZ &&
      turn.x === before.x &&
      turn.y === before.y &&
      turn.z === before.z
    )
      return false;
    this.#x = x;
    this.#y = y;
    this.#z = z;
    this.#scaleX = scaleX;
    this.#scaleY = scaleY;
    this.#scaleZ = scaleZ;
    this.#turn = turn;
    compose(this.#own, { x, y, z }, turn, { x: scaleX, y: scaleY, z: scaleZ });
    const [cos, sin] = [Math.cos(turn.z * RAD), Math.sin(turn.z * RAD)];
    this.#ownFlat = { a: cos * scaleX, b: sin * scaleX, c: -sin * scaleY, d: cos * scaleY, tx: 0, ty: 0 };
    return true;
  }
}

/** True while a picture is drawn: nothing moves then, and it is enough to look at each node once. */
export const keepStill = (on: boolean): void => {
  round++;
  still = on;
};

/** To be called before `placeOf`, as nodes may have moved since the last call. */
export const lookAgain = (): void => {
  if (!still) round++;
};

export const placeOf = (node: Node): Place => {
  let place = places.get(node);
  if (!place) {
    place = new Place();
    places.set(node, place);
  }
  place.follow(node);
  return place;
};
