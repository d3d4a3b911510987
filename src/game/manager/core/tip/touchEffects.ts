/*
 * Turns touches on a node into a star trail for a drag and a burst with a sound for a tap. The
 * exported function adds a component to the node and hands it the touches; the component holds at
 * most one trail at a time. A trail is made hidden when a touch begins, shown and moved while the
 * finger moves, and ended by the next event of another kind. Its animation is borrowed from
 * mgrPool and goes back there at the end.
 */
import { call, fadeOut, sequence } from '#engine/action';
import type { Point } from '#engine/math';
import { Component } from '#engine/scene/Component';
import { Node } from '#engine/scene/Node';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { AnimNode } from '#zuframework/view/node/AnimNode';
import { mgrPool } from '../mgrPool';
import { mgrSound } from '../mgrSound';
import { EFFECT_ORDER, playAnimNodeOnce } from './effects';
import { tipRootNode } from './toasts';

const TRAIL = '47_shubiao_trail';
const BURST = '47_dianji';
const SOUND_TAP = 102;
const FADE_TIME = 0.25;

/** Stars that follow a dragging finger; a tap never shows them. */
class Trail {
  readonly #holder = new Node('trail');
  readonly #start: Point;

  constructor(
    readonly anim: AnimNode,
    at: Point,
  ) {
    const root = tipRootNode();
    // Kept in the root's coordinates, because follow adds the whole offset since the touch began,
    // not the step since the last move.
    this.#start = root.toLocal(at);
    root.addChild(this.#holder, EFFECT_ORDER);
    this.#holder.setPosition(this.#start.x, this.#start.y);
    // Zero until the first move; end reads it as the sign that nothing was shown.
    this.#holder.opacity = 0;
    this.#holder.addChild(anim);
    anim.play();
  }

  follow(dx: number, dy: number): void {
    this.#holder.opacity = 255;
    this.#holder.setPosition(this.#start.x + dx, this.#start.y + dy);
  }

  end(): void {
    const release = (): void => {
      // The animation leaves the holder before the holder is destroyed, since the pool will hand
      // it out again.
      this.anim.removeFromParent();
      mgrPool.put(this.anim);
      this.#holder.destroy();
    };
    if (this.#holder.opacity) this.#holder.runAction(sequence(fadeOut(FADE_TIME), call(release)));
    else release();
  }
}

class ScreenTouchEffect extends Component {
  isEnabled?: () => boolean;
  #trail: Trail | null = null;

  override onDestroy(): void {
    this.#endTrail();
  }

  hear(touch: TouchLike): void {
    const { name, location, startLocation } = touch;
    const bEnabled = !this.isEnabled || this.isEnabled();
    // When the effect is switched off during a drag, the move falls through and ends the trail.
    if (bEnabled && name === 'moved') {
      this.#trail?.follow(location.x - startLocation.x, location.y - startLocation.y);
      return;
    }
    // an earlier touch may have ended without telling
    this.#endTrail();
    if (!bEnabled) return;
    if (name === 'began') {
      const anim = mgrPool.get('animNode', TRAIL);
      if (anim) this.#trail = new Trail(anim, location);
    } else if (touch.isClick()) {
      mgrSound.play(SOUND_TAP);
      playAnimNodeOnce(BURST, location.x, location.y);
    }
  }

  #endTrail(): void {
    this.#trail?.end();
    this.#trail = null;
  }
}

/** A drag on the node leaves a trail, a tap a burst and a click. */
export function addScreenTouchEffect(node: Node, isEnabled?: () => boolean): void {
  const effect = node.addComponent(ScreenTouchEffect);
  effect.isEnabled = isEnabled;
  Tools.registerTouchHandler(node, (touch) => effect.hear(touch), true);
}
