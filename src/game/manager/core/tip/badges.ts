import { delay, moveBy, parallel, repeatForever, rotateTo, sequence } from '#engine/action';
import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import type { vCountBadge } from '#game/view/node/core/vCountBadge';
import type { Particle } from '#zuframework/view/node/Particle';
import { mgrDirector } from '../mgrDirector';
import { mgrPool } from '../mgrPool';

/** A node with badges, which mark something to collect. A number and an icon badge share `__count_badge`. */
interface Badged extends Node {
  __sprite_badge?: Node | null;
  __count_badge?: Node | null;
  __particle_badge?: Particle | null;
}

interface CountBadge extends Node {
  /** Its place, around which it wobbles. */
  __badgeHome?: Point;
}

interface Look {
  scale: number;
  bNoShake: boolean;
}

const DOT = '2d/ui/dot';
const STARS = '47_star_loop_01';
const BADGE_ORDER = 30000;
/** Seconds of one step of the wobble, and until the next one. */
const DOT_STEP = 0.1;
const REST = 2;
const COUNT_STEP = 0.07;

/** null for a badge that no longer exists: clearing a node destroys its badges, too. */
const present = <T extends Node>(badge?: T | null): T | null => (badge?.isValid ? badge : null);

const wobble = (badge: Node, step: number): void => {
  const turns = [10, -10, 10, 0].map((angle) => rotateTo(step, angle));
  const moves = [
    [0, -2],
    [1, 0],
    [0, 2],
    [-1, 0],
  ].map(([x, y]) => moveBy(step, { x: x!, y: y! }));
  const once = parallel(sequence(...turns), sequence(...moves));
  badge.runAction(repeatForever(sequence(once, delay(REST))));
};

/** From the node's upper right corner, a little inside. */
const INSET = 8;
const cornerOf = (node: Node, x: number, y: number): Point => ({
  x: (1 - node.anchorX) * node.width - INSET + x,
  y: (1 - node.anchorY) * node.height - INSET + y,
});

const isCountBadge = (badge?: Node | null): badge is vCountBadge => badge?.name === 'vCountBadge';

/** Shows or removes the red dot. The offset only counts when the dot appears. */
export function setBadgeEnabled(node: Badged, bEnabled: boolean, x = 0, y = 0, bFlip = false): void {
  if (!bEnabled) {
    node.__sprite_badge?.destroy();
    node.__sprite_badge = null;
    return;
  }
  if (present(node.__sprite_badge)) return;
  const dot = mgrDirector.createSpriteNode(DOT);
  node.__sprite_badge = dot;
  node.addChild(dot, BADGE_ORDER);
  dot.position = cornerOf(node, x, y);
  dot.scaleX = bFlip ? -1 : 1;
  wobble(dot, DOT_STEP);
}

const showCountBadge = (node: Badged, create: () => Node | null, x: number, y: number, look: Look): void => {
  const shown = present(node.__count_badge);
  const badge: CountBadge | null = shown ?? create();
  node.__count_badge = badge;
  if (!badge) return;
  const home = cornerOf(node, x, y);
  const { __badgeHome: old } = badge;
  if (shown && old?.x === home.x && old.y === home.y) return;
  if (!shown) {
    node.addChild(badge, BADGE_ORDER);
    badge.scale = look.scale;
  }
  badge.__badgeHome = home;
  badge.stopAllActions();
  badge.position = home;
  if (!look.bNoShake) wobble(badge, COUNT_STEP);
};

const emptyCountSlot = (node: Badged): void => {
  const badge = node.__count_badge;
  node.__count_badge = null;
  badge?.stopAllActions();
  // an icon belongs to the caller
  if (isCountBadge(badge)) badge.destroy();
  else badge?.removeFromParent();
};

/** Shows a number on the node, or nothing for 0. */
export function setCountBadgeValue(
  node: Badged,
  count: number,
  x = 0,
  y = 0,
  scale = 1,
  bNoShake = false,
): void {
  if (!(count > 0)) {
    emptyCountSlot(node);
    return;
  }
  showCountBadge(node, () => mgrDirector.createView('vCountBadge'), x, y, { scale, bNoShake });
  if (isCountBadge(node.__count_badge)) node.__count_badge.setCount(count);
}

/** Shows the caller's own picture as a badge while the value is above 0. */
export function setIconBadgeValue(
  node: Badged,
  icon: Node,
  value: number,
  x = 0,
  y = 0,
  scale = 1,
  bNoShake = false,
): void {
  if (value > 0) showCountBadge(node, () => icon, x, y, { scale, bNoShake });
  else emptyCountSlot(node);
}

/** Stars around the node. */
export function setBadgeParticleEnabled(
  node: Badged,
  bEnabled: boolean,
  x = 0,
  y = 0,
  scale = 1,
  particleId = STARS,
): void {
  if (!bEnabled) {
    node.__particle_badge?.removeFromParent();
    mgrPool.put(node.__particle_badge);
    node.__particle_badge = null;
    return;
  }
  if (present(node.__particle_badge)) return;
  const particle = mgrPool.get('particle', particleId);
  if (!particle) return;
  node.__particle_badge = particle;
  node.addChild(particle, BADGE_ORDER);
  particle.scale = scale;
  particle.setPosition(x, y);
}
