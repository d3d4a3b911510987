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
/** Icons that pop out small come closer on their way. */
const GROWTH = 2;
/** Seconds. */
const SCATTER_TIME = 0.3;
const SOUND_LANDED = 111;

const randomSign = (): number => (Tools.random(100) > 50 ? 1 : -1);

/** The node ends with its flight. Points are on the canvas. */
export const flyNodeOnCanvas = (
  node: Node,
  startWorldPos: Point,
  endWorldPos: Point,
  duration = 1,
  wait = 0,
  onDone?: (() => void) | null,
  curveOffset = 0,
  bInParent = false,
  growth = GROWTH,
): void => {
  const space = (bInParent && node.parent) || mgrDirector.getRunningSceneCanvas();
  const start = space.toLocal(startWorldPos);
  const end = space.toLocal(endWorldPos);
  const offset = curveOffset || randomSign() * Tools.random(MAX_CURVE);
  const carrier = new Node('flight');
  carrier.setPosition(start.x, start.y);
  space.addChild(carrier, Const.GLOBAL_ORDER_DIALOG);
  carrier.addChild(node);
  node.setPosition(0, 0);
  // without a wait it must not blink
  node.active = !wait;
  const bend = { x: start.x - offset, y: start.y + (end.y - start.y) / 2 };
  const { scale } = carrier;
  carrier.runAction(
    sequence(
      delay(wait),
      call(() => {
        node.active = true;
      }),
      parallel(
        sequence(scaleTo(0.95 * duration, growth * scale), scaleTo(0.05 * duration, 0.2 * scale)),
        bezierTo(duration, start, bend, end),
      ),
      call(() => onDone?.()),
      removeSelf(),
    ),
  );
};

/** Its last stars go out where they are. */
const letTailEnd = (tail: Particle, layer: Node, scale: number): void => {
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
  /** The item's place in the title bar, when left out. */
  endWorldPos?: Point;
  /** The layer to fly in; the canvas, when left out. */
  pNode?: Node;
  /** Several icons scatter before they fly. */
  bOffsetPos?: boolean;
  startFlyOffScale?: number;
  /** At first sight: an icon that takes the place of a larger picture does not pop out. */
  startScale?: number;
  /** On the way; below 1 it shrinks. */
  growth?: number;
  flyCount?: number;
  /** One icon, whatever `flyCount` says. */
  bForceFlyOne?: boolean;
  xGapDistance?: number;
  yGapDistance?: number;
  bDisableParticle?: boolean;
  /** Played as the icons come out. */
  popItemSoundId?: SoundId;
  /** The icon created last has landed. */
  completedCallback?: () => void;
}

const createIcon = (itemId: ItemId, amount: number, bAlone: boolean): Node | null =>
  bAlone
    ? mgrDirector.createView('vItemAmountNode', { itemId, amount })
    : mgrDirector.createSpriteNode(mgrPlayer.getIcon(itemId));

/** Icons of an item pop out and fly to the title bar; without a place to fly to there is nothing to see. */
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
    const holder = new Node('got item');
    holder.setPosition(start.x, start.y);
    holder.scale = startScale;
    layer.addChild(holder, Const.GLOBAL_ORDER_DIALOG);
    const icon = createIcon(itemId, amount, count === 1);
    if (icon) holder.addChild(icon, 10);
    const tail = bDisableParticle ? null : mgrPool.get('particle', TAIL);
    if (tail) {
      holder.addChild(tail, -1);
      tail.scale = TAIL_SCALE;
    }
    const scatter = { ...start };
    if (bOffsetPos && count > 1) {
      scatter.x += randomSign() * Tools.random(1, xGapDistance);
      scatter.y += randomSign() * Tools.random(1, yGapDistance) + 80;
    }
    const land = (): void => {
      if (tail) letTailEnd(tail, layer, startFlyOffScale);
      if (i === count - 1) completedCallback?.();
    };
    const fly = (): void => {
      const time = 0.3 + Tools.random(200, 500) / 1000;
      flyNodeOnCanvas(holder, holder.toWorld({ x: 0, y: 0 }), endWorldPos, time, 0, land, 0, !!pNode, growth);
    };
    holder.runAction(
      sequence(
        parallel(moveTo(SCATTER_TIME, scatter), scaleTo(SCATTER_TIME, 0.5 * startFlyOffScale)),
        delay(0.3),
        call(fly),
      ),
    );
  }
};

/** A present flies into the bar above, which then tells the new amount; what has no place there goes to the gold. */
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
