import { bezierTo, call, delay, moveTo, parallel, removeSelf, scaleTo, sequence } from '#engine/action';
import type { Point } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { Const } from '#game/Const';
import { Tools } from '#zuframework/utils/Tools';
import type { Particle } from '#zuframework/view/node/Particle';
import { mgrDirector } from '../mgrDirector';
import { type ItemId, mgrPlayer } from '../mgrPlayer';
import { mgrPool } from '../mgrPool';
import { mgrSound, type SoundId } from '../mgrSound';

const TAIL = 'cursor';
const TAIL_SCALE = 1.3;
/** Seconds that its stars live. */
const TAIL_REST = 0.8;
const MAX_CURVE = 200;
/** Icons pop out small and grow on their way. */
const GROWTH = 2;
/** Seconds. */
const SCATTER_TIME = 0.3;
const SOUND_LANDED = 111;

const randomSign = (): number => (Tools.random(100) > 50 ? 1 : -1);

interface Flight {
  duration: number;
  onDone?: (() => void) | null;
  curveOffset?: number;
  growth?: number;
}

/** The node's way from where it is to a point of the canvas. At the end it is destroyed. */
const curveTo = (node: Node, to: Point, { duration, onDone, curveOffset, growth = GROWTH }: Flight) => {
  const { x, y, scale } = node;
  const end = node.parent!.toLocal(to);
  const offset = curveOffset || randomSign() * Tools.random(MAX_CURVE);
  const bend = { x: x - offset, y: y + (end.y - y) / 2 };
  return sequence(
    parallel(
      sequence(scaleTo(0.95 * duration, growth * scale), scaleTo(0.05 * duration, 0.2 * scale)),
      bezierTo(duration, { x, y }, bend, end),
    ),
    call(() => onDone?.()),
    removeSelf(),
  );
};

/** Flies the node between two points of the canvas, and destroys it at the end. */
export const flyNodeOnCanvas = (
  node: Node,
  startWorldPos: Point,
  endWorldPos: Point,
  duration = 1,
  wait = 0,
  onDone?: (() => void) | null,
  curveOffset?: number,
  /** It stays in its parent, or flies on the canvas. */
  bInParent?: boolean,
): void => {
  const space = (bInParent && node.parent) || mgrDirector.getRunningSceneCanvas();
  const start = space.toLocal(startWorldPos);
  const carrier = new Node('flight');
  carrier.setPosition(start.x, start.y);
  space.addChild(carrier, Const.GLOBAL_ORDER_DIALOG);
  carrier.addChild(node);
  node.setPosition(0, 0);
  // hidden while it waits; without a wait it must not blink
  node.active = !wait;
  const show = call(() => {
    node.active = true;
  });
  carrier.runAction(
    sequence(delay(wait), show, curveTo(carrier, endWorldPos, { duration, onDone, curveOffset })),
  );
};

/** Leaves the tail behind where the flight has ended, until its last stars have faded. */
const letTailFade = (tail: Particle, layer: Node, scale: number): void => {
  const at = layer.toLocal(tail.toWorld({ x: 0, y: 0 }));
  tail.stop();
  layer.addChild(tail, Const.GLOBAL_ORDER_DIALOG);
  tail.setPosition(at.x, at.y);
  // as large as on the way
  tail.scale = scale * TAIL_SCALE;
  const release = (): void => {
    tail.removeFromParent();
    mgrPool.put(tail);
  };
  tail.runAction(sequence(delay(TAIL_REST), call(release)));
};

export interface FlyGotItemOptions {
  /** By default the item's place in the title bar. */
  endWorldPos?: Point;
  /** The layer to fly in, by default the canvas. */
  pNode?: Node;
  /** Several icons scatter before they fly. */
  bOffsetPos?: boolean;
  startFlyOffScale?: number;
  /** The scale at the start. Above 0 for an icon that takes the place of a picture, so that it doesn't pop out. */
  startScale?: number;
  /** The scale on the way; below 1 the icon shrinks. */
  growth?: number;
  flyCount?: number;
  /** One icon, whatever `flyCount` says. */
  bForceFlyOne?: boolean;
  xGapDistance?: number;
  yGapDistance?: number;
  bDisableParticle?: boolean;
  /** Played as the icons come out. */
  popItemSoundId?: SoundId;
  /** Runs when the last icon has landed. */
  completedCallback?: () => void;
}

const createIcon = (itemId: ItemId, amount: number, bAlone: boolean): Node | null =>
  bAlone
    ? mgrDirector.createView('vItemAmountNode', { itemId, amount })
    : mgrDirector.createSpriteNode(mgrPlayer.getIcon(itemId));

/** Puts an icon on the layer, with or without a tail of stars. */
const putIcon = (layer: Node, icon: Node | null, at: Point, scale: number, bTail: boolean) => {
  const holder = new Node('got item');
  holder.setPosition(at.x, at.y);
  holder.scale = scale;
  layer.addChild(holder, Const.GLOBAL_ORDER_DIALOG);
  if (icon) holder.addChild(icon, 10);
  const tail = bTail ? mgrPool.get('particle', TAIL) : null;
  if (tail) {
    holder.addChild(tail, -1);
    tail.scale = TAIL_SCALE;
  }
  return { holder, tail };
};

/** Where one of several icons pops out to before it flies. */
const scatterFrom = ({ x, y }: Point, xGap: number, yGap: number): Point => ({
  x: x + randomSign() * Tools.random(1, xGap),
  y: y + randomSign() * Tools.random(1, yGap) + 80,
});

/** Icons of an item pop out and fly to the title bar. Does nothing for an item that has no place there. */
export const tryFlyGotItem = (
  itemId: ItemId,
  amount: number,
  startWorldPos: Point,
  options?: FlyGotItemOptions | null,
): void => {
  const {
    endWorldPos = mgrPlayer.getHudItemNodePos(itemId),
    pNode,
    bOffsetPos = !options,
    startFlyOffScale = 1,
    startScale = 0,
    growth,
    flyCount = 1,
    bForceFlyOne = false,
    xGapDistance = 80,
    yGapDistance = 30,
    bDisableParticle = false,
    popItemSoundId,
    completedCallback,
  } = options ?? {};
  if (!endWorldPos) return;
  const layer = pNode ?? mgrDirector.getRunningSceneCanvas();
  const start = layer.toLocal(startWorldPos);
  const count = bForceFlyOne ? 1 : flyCount;
  if (popItemSoundId) mgrSound.play(popItemSoundId);
  for (let i = 0; i < count; i++) {
    const icon = createIcon(itemId, amount, count === 1);
    const { holder, tail } = putIcon(layer, icon, start, startScale, !bDisableParticle);
    const popOutTo = bOffsetPos && count > 1 ? scatterFrom(start, xGapDistance, yGapDistance) : start;
    const land = (): void => {
      if (tail) letTailFade(tail, layer, startFlyOffScale);
      if (i === count - 1) completedCallback?.();
    };
    // its own way, so that it stays below what opens meanwhile
    const leave = (): void => {
      const duration = 0.3 + Tools.random(200, 500) / 1000;
      holder.runAction(curveTo(holder, endWorldPos, { duration, onDone: land, growth }));
    };
    holder.runAction(
      sequence(
        parallel(moveTo(SCATTER_TIME, popOutTo), scaleTo(SCATTER_TIME, 0.5 * startFlyOffScale)),
        delay(0.3),
        call(leave),
      ),
    );
  }
};

/** Flies an item into the title bar, which then shows the new amount. Items without a place there fly to the gold. */
export const flyHome = (
  itemId: ItemId,
  amount: number,
  startWorldPos: Point,
  look: Pick<FlyGotItemOptions, 'startScale' | 'startFlyOffScale' | 'growth'>,
  onLanded?: () => void,
): void =>
  tryFlyGotItem(itemId, amount, startWorldPos, {
    ...look,
    endWorldPos:
      mgrPlayer.getHudItemNodePos(itemId) ??
      mgrPlayer.getHudItemNodePos(Const.ITEM_ID_GOLD) ??
      mgrDirector.center,
    completedCallback: () => {
      mgrSound.play(SOUND_LANDED);
      onLanded?.();
      mgrPlayer.sendMsg('MSG_ROLL_TITLE_BAR_ITEM_AMOUNT', { itemId, delayTime: 0 });
    },
  });
