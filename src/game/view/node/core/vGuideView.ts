import { call, fadeIn, fadeOut, moveTo, sequence } from '#engine/action';
import { TouchBlocker } from '#engine/input/TouchBlocker';
import type { Point, Rect } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { type GuideId, type GuideStep, stepsOf } from '#game/manager/core/guide/steps';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrSound } from '#game/manager/core/mgrSound';
import { Borrowed } from '#game/view/node/core/Borrowed';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import type { vGuideArrow } from './vGuideArrow';
import type { vGuideMask } from './vGuideMask';
import type { vGuideTip } from './vGuideTip';

const FADE_TIME = 0.3;
const FADE_TAG = 1;
const SLIDE_SPEED = 450;
/** How far the middle of the tip lies below the middle of its target. */
const TIP_BELOW = 100;
/** The tip of the finger, in the picture of the hand. */
const FINGERTIP = { x: 36, y: 6 };
/** How far the hand reaches to the right of its fingertip, and below it. */
const HAND = { width: 110, height: 102 };
/** How far inside the target's corner the finger points, so that a tap there surely counts. */
const INSET = 10;
/** The farthest that the finger points from the middle of a large target: on the heroine's dress, not beside her shoes. */
const FARTHEST = 90;

/** A tapping hand on one of the targets. */
interface Hand {
  nodeName: string | undefined;
  holder: Node;
}

export interface GuideContext extends Context {
  guideId: GuideId;
  step: number;
}

/** Shows a step of a guide: the mask, the tip, and the hands that point. */
export class vGuideView extends ViewBase {
  declare context: GuideContext;
  bHide = false;
  /** How many legs of its way the sliding arrow has covered. */
  slideIndex = 0;
  nodeBlocker: Node | null = null;
  viewMask: vGuideMask | null = null;
  viewTip: vGuideTip | null = null;
  viewArrow: vGuideArrow | null = null;

  readonly #borrowed = new Borrowed();
  #hands: Hand[] = [];

  get row(): GuideStep {
    return stepsOf(this.context.guideId)[this.context.step]!;
  }

  show(): void {
    this.buildUi();
    this.updatePos();
    if (this.row.soundId) mgrSound.play(this.row.soundId);
    this.viewMask!.fadeIn();
    for (const node of [this.viewArrow, this.viewTip, ...this.#hands.map((hand) => hand.holder)]) {
      if (!node) continue;
      node.opacity = 0;
      this.#fade(node, fadeIn(FADE_TIME));
    }
  }

  buildUi(): void {
    const { context, row } = this;
    this.#block();
    for (const old of [this.viewMask, this.viewTip, this.viewArrow]) old?.destroy();
    this.#dropHands();
    this.viewMask = mgrDirector.createView('vGuideMask', {
      fOnListenered: () => this.#unblock(),
    })!;
    this.addChild(this.viewMask);
    this.viewMask.setMaskType(row.maskType);
    this.viewTip = row.tipContent ? mgrDirector.createView('vGuideTip', { ...context }) : null;
    if (this.viewTip) {
      this.addChild(this.viewTip);
      this.viewTip.setAnchorPoint(0.5, 0.5);
    }
    this.viewArrow = null;
    if (row.arrowType === 'click') {
      this.#addHand(row.nodeNames[0]);
      if (row.bDoubleNodeClickGuide) this.#addHand(row.nodeNames[1]);
    } else if (row.arrowType === 'slide') {
      this.viewArrow = mgrDirector.createView('vGuideArrow')!;
      this.viewArrow.scaleX = this.row.bFlipArrow ? -1 : 1;
      this.addChild(this.viewArrow);
      this.playSlideArrowAction();
    }
  }

  override update(dt: number): void {
    super.update(dt);
    if (!this.bHide) this.updatePos();
  }

  /** Follows the targets, which may move, scroll or come late. */
  updatePos(): void {
    if (!this.viewMask) return;
    const { nodeNames, specialMaskNodeName, tipOffset } = this.row;
    const main = this.#rectOf(nodeNames[0]);
    this.viewMask.setRect(specialMaskNodeName ? this.#rectOf(specialMaskNodeName) : main);
    const [x = 0, y = 0] = tipOffset;
    this.viewTip?.setPosition(x, main ? this.#middle(main).y - TIP_BELOW + y : y);
    for (const { nodeName, holder } of this.#hands) {
      const target = this.#rectOf(nodeName);
      if (target) this.#pointAt(target, holder);
    }
  }

  /**
   * The finger points at the lower right corner, so that the hand hides nothing of the target. At the screen's edge it
   * turns or moves up.
   */
  #pointAt({ x, y, width, height }: Rect, holder: Node): void {
    const middle = { x: x + width / 2, y: y + height / 2 };
    const aside = Math.min(width / 2 - INSET, FARTHEST);
    const below = Math.min(height / 2 - INSET, FARTHEST);
    const bLeft = this.row.bFlipArrow || middle.x + aside + HAND.width > mgrDirector.width;
    holder.scaleX = bLeft ? -1 : 1;
    holder.position = this.toLocal({
      x: middle.x + aside * holder.scaleX,
      y: Math.max(middle.y - below, HAND.height),
    });
  }

  /** Moves the arrow from one target to the next, again and again. */
  playSlideArrowAction(): void {
    const arrow = this.viewArrow;
    if (!arrow) return;
    const targets = mgrGuide.getGuideNodes(this.row.nodeNames);
    if (targets.length < 2) {
      arrow.destroy();
      this.viewArrow = null;
      return;
    }
    const leg = this.slideIndex++ % targets.length;
    const point = this.#middle(Tools.calcNodeBoundingBoxToWorld(targets[leg]!, this.row.nodeExt));
    const next = call(() => this.playSlideArrowAction());
    if (leg === 0) {
      arrow.position = point;
      arrow.opacity = 0;
      arrow.runAction(sequence(fadeIn(FADE_TIME), next));
      return;
    }
    const move = moveTo(Tools.pDistance(arrow.position, point) / SLIDE_SPEED, point);
    const isLast = leg === targets.length - 1;
    arrow.runAction(isLast ? sequence(move, fadeOut(FADE_TIME), next) : sequence(move, next));
  }

  hideAndRemove(): void {
    if (this.bHide) return;
    this.bHide = true;
    this.viewMask?.fadeOut();
    if (this.viewArrow) {
      this.viewArrow.stopAllActions();
      this.#fade(this.viewArrow, fadeOut(FADE_TIME));
    }
    this.#dropHands();
    this.viewTip?.destroy();
    this.#unblock();
    Timer.callLater(FADE_TIME, () => this.destroy(), this);
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#dropHands();
    // destroyed from outside: the dialog that it lies in has closed
    if (!this.bHide && mgrGuide.guideView === this) mgrGuide.cancelGuide();
  }

  #addHand(nodeName: string | undefined): void {
    const holder = new Node('hand');
    holder.angle = this.row.arrowRotate;
    const spine = this.#borrowed.take('spine', 'guide_click', holder);
    spine?.play('mov_1');
    spine?.setPosition(-FINGERTIP.x, -FINGERTIP.y);
    this.addChild(holder);
    this.#hands.push({ nodeName, holder });
  }

  #dropHands(): void {
    this.#borrowed.giveAllBack();
    for (const { holder } of this.#hands) holder.destroy();
    this.#hands = [];
  }

  /** Blocks all touches until the mask knows which ones may pass. */
  #block(): void {
    this.#unblock();
    this.nodeBlocker = new Node('blocker');
    this.nodeBlocker.setContentSize(mgrDirector.width, mgrDirector.height);
    this.nodeBlocker.addComponent(TouchBlocker);
    this.addChild(this.nodeBlocker);
    this.nodeBlocker.position = this.toLocal(mgrDirector.center);
  }

  #unblock(): void {
    this.nodeBlocker?.destroy();
    this.nodeBlocker = null;
  }

  #fade(node: Node, action: ReturnType<typeof fadeIn>): void {
    node.stopActionByTag(FADE_TAG);
    node.runAction(action).tag = FADE_TAG;
  }

  #rectOf(nodeName: string | undefined): Rect | null {
    const node = nodeName ? mgrGuide.getGuideNode(nodeName) : null;
    return node && Tools.calcNodeBoundingBoxToWorld(node, this.row.nodeExt);
  }

  /** The middle of a rectangle of the canvas, in coordinates of this view. */
  #middle({ x, y, width, height }: Rect): Point {
    return this.toLocal({ x: x + width / 2, y: y + height / 2 });
  }
}
