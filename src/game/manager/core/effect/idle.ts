/*
 * Sets a node moving as long as it waits, or for one short show. Floating and shining keep the
 * node's resting place or size in fields on the node itself, and their stop functions put it back
 * from there. The other motions start through one helper, which passes over a node that is gone
 * and stops whatever ran before.
 */
import {
  type Action,
  call,
  delay,
  ease,
  fadeIn,
  fadeOut,
  moveBy,
  parallel,
  repeatForever,
  rotateBy,
  scaleTo,
  sequence,
} from '#engine/action';
import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { pulse } from './pulse';

/** What a node was before it began to float or shine. */
interface Restless extends Node {
  __bFloating?: boolean;
  /**
   * The place to return to. The moves are relative, so nothing else remembers it.
   */
  __floatPos?: Point;
  __bShining?: boolean;
  __shineScale?: number;
}

const SHINE_SCALE = { high: 1.1, low: 0.9 };
const ROKE_ANGLE = 5;

/** Sways in a small figure of eight. */
export const floatNode = (
  node: Restless,
  distance = 4,
  period = 0.5,
  bStopFirst = true,
  bForce = true,
): void => {
  // By default a floating node starts anew from its place; with `bForce` false a second call
  // changes nothing.
  if (node.__bFloating && !bForce) return;
  if (bStopFirst) node.stopAllActions();
  // if it floats already, it is not at its place now
  if (!node.__bFloating) node.__floatPos = { x: node.x, y: node.y };
  else node.setPosition(node.__floatPos!.x, node.__floatPos!.y);
  node.__bFloating = true;
  const d = distance;
  // With d = 4 it passes (4, 4), (4, -4), (-4, 4) and (-4, -4) and returns to (0, 0). The moves
  // must add up to zero, or the node would drift a little each round. A round takes 8 periods, 4
  // seconds by default.
  node.runAction(
    repeatForever(
      sequence(
        moveBy(period, { x: d, y: d }),
        moveBy(2 * period, { x: 0, y: -2 * d }),
        moveBy(2 * period, { x: -2 * d, y: 2 * d }),
        moveBy(2 * period, { x: 0, y: -2 * d }),
        moveBy(period, { x: d, y: d }),
      ),
    ),
  );
};

export const stopFloatNode = (node: Restless): void => {
  node.stopAllActions();
  if (node.__bFloating) node.setPosition(node.__floatPos!.x, node.__floatPos!.y);
  node.__bFloating = false;
};

export const isFloatingNode = (node: Restless): boolean => !!node.__bFloating;

/** Grows and shrinks, so that the player notices it. */
export const shineNode = (node: Restless): void => {
  if (node.__bShining) return;
  node.stopAllActions();
  // Read before the pulse starts, as its steps set absolute scales around 1.
  node.__shineScale = node.scale;
  node.__bShining = true;
  node.runAction(pulse(0.5, SHINE_SCALE.high, SHINE_SCALE.low));
};

export const stopShineNode = (node: Restless): void => {
  node.stopAllActions();
  // The pulse may have been cut at any size. A node that didn't shine keeps its scale, though its
  // actions are stopped too.
  if (node.__bShining) node.scale = node.__shineScale!;
  node.__bShining = false;
};

const begin = (node: Node | null | undefined, action: Action): Action | null => {
  if (!node?.isValid) return null;
  node.stopAllActions();
  return node.runAction(action);
};

/** Fades in, rises, and fades out. */
export const easeUpFlutter = (
  node: Node,
  onDone?: (() => void) | null,
  duration = 1,
  height = 40,
): Action | null => {
  if (node?.isValid) node.opacity = 0;
  // The parts 0.2, 0.5 and 0.3 fill the whole duration, so the node has faded just as it stops
  // rising. It stays up there, transparent, until `onDone` or the caller resets it.
  const look = sequence(fadeIn(0.2 * duration), delay(0.5 * duration), fadeOut(0.3 * duration));
  const rise = moveBy(duration, { x: 0, y: height }).easing(ease.sineOut());
  return begin(
    node,
    sequence(
      parallel(rise, look),
      call(() => onDone?.()),
    ),
  );
};

/**
 * The second move undoes the first, so the node doesn't wander. `onTurn` runs once a round, at the
 * far end.
 */
const thereAndBack = (
  node: Node,
  { x, y }: Point,
  period: number,
  onTurn?: (() => void) | null,
): Action | null =>
  begin(
    node,
    repeatForever(
      sequence(
        moveBy(period / 2, { x, y }).easing(ease.sineIn()),
        call(() => onTurn?.()),
        moveBy(period / 2, { x: -x, y: -y }).easing(ease.sineOut()),
      ),
    ),
  );

export const easeUpDownFlutter = (
  node: Node,
  onTurn?: (() => void) | null,
  period = 3,
  distance = 30,
): Action | null => thereAndBack(node, { x: 0, y: distance }, period, onTurn);

export const easeLeftRightFlutter = (
  node: Node,
  onTurn?: (() => void) | null,
  period = 3,
  distance = 30,
): Action | null => thereAndBack(node, { x: distance, y: 0 }, period, onTurn);

/** Shakes its head now and then. */
export const roke = (node: Node, pause = 1, tag = 1): void => {
  const action = begin(
    node,
    repeatForever(
      sequence(
        rotateBy(0.1, ROKE_ANGLE),
        rotateBy(0.2, -2 * ROKE_ANGLE),
        rotateBy(0.1, ROKE_ANGLE),
        delay(pause),
        call((shaken) => {
          // The turns already add up to zero (5 - 10 + 5); this keeps rounding errors from piling
          // up. A node that was tilted before stands straight after the first round.
          shaken.angle = 0;
        }),
      ),
    ),
  );
  if (action) action.tag = tag;
};

export const scalePop = (node: Node, duration = 0.25, onDone?: (() => void) | null): void => {
  // Unlike `easeUpFlutter`, it reports the end even without a node, so a caller that waits for it
  // goes on.
  if (!node?.isValid) {
    onDone?.();
    return;
  }
  node.scale = 0;
  begin(
    node,
    sequence(
      scaleTo(duration, 1).easing(ease.backOut()),
      call(() => onDone?.()),
    ),
  );
};

export const rotateForever = (node: Node, period = 6, degrees = 360): void =>
  void begin(node, repeatForever(rotateBy(period, degrees)));

export const scaleForever = (node: Node, period = 0.5, amplitude = 0.05): void =>
  void begin(node, repeatForever(sequence(scaleTo(period, 1 + amplitude), scaleTo(period, 1 - amplitude))));
