/*
 * Fits a background to a text and runs both through one timed animation that ends with the node's
 * removal. The load measures the prefab's margins, setText and setColorEx change the label, and
 * update resizes the background from the label's current size. The play method attaches the node
 * to the root of the tips itself, so the caller only creates it, sets the text and plays it.
 */
import {
  delay,
  ease,
  fadeIn,
  fadeOut,
  moveBy,
  parallel,
  removeSelf,
  scaleTo,
  sequence,
} from '#engine/action';
import type { Color, Point } from '#engine/math';
import { LabelOutline } from '#engine/ui/LabelOutline';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrTip } from '#game/manager/core/mgrTip';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

const WIDEST = 0.9;
const POP_TIME = 0.15;
const STAY_TIME = 0.65;
const FADE_TIME = 0.3;
const RISE = 50;

/** A short text that pops up, rises and fades. */
export class vMsgTip extends withPrefab(ViewBase, 'node/vMsgTip') {
  static override waits = ['setText', 'setColorEx'];

  bInitCompleted = false;

  #margin = { width: 0, height: 0 };

  override onResourceLoaded(): void {
    const { width, height } = this.nodeBg;
    // The margin is the full background width across, but down only what exceeds the label. A
    // background of 60 by 50 with a label 30 high turns a text of 100 by 60 into 160 by 80.
    this.#margin = { width, height: height - this.labelContent.node.height };
    this.bInitCompleted = true;
  }

  override update(): void {
    if (!this.bInitCompleted) return;
    const { width, height } = this.labelContent.node;
    this.nodeBg.setContentSize(
      Math.min(this.#margin.width + width, mgrDirector.width),
      this.#margin.height + height,
    );
    this.nodeBg.opacity = 255;
  }

  setText(text: string): void {
    const label = this.labelContent;
    // Wrapping goes off first, so that the width read below is that of the unwrapped text. On a
    // screen 640 wide, wrapping starts above 576.
    label.overflow = 'none';
    label.string = text;
    const widest = WIDEST * mgrDirector.width;
    if (label.node.width <= widest) return;
    label.overflow = 'resizeHeight';
    label.node.width = widest;
  }

  setColorEx(color: Color, outline?: Color | null): void {
    const { node } = this.labelContent;
    node.color = color;
    const edge = node.getComponent(LabelOutline) ?? node.addComponent(LabelOutline);
    edge.enabled = !!outline;
    if (outline) edge.color = outline;
  }

  /** Shows the text at a point of the canvas, or in its middle, for at least `readingTime` seconds. */
  play(worldPos: Point = mgrDirector.center, readingTime = 0): void {
    const stayTime = Math.max(STAY_TIME, readingTime);
    const root = mgrTip.getTipRootNode();
    const { x, y } = root.toLocal(worldPos);
    this.setPosition(x, y);
    this.scale = 0;
    this.opacity = 0;
    root.addChild(this);
    // The rise spans the whole life: 0.15 + 0.65 + 0.3 = 1.1 seconds, or 2.45 with a reading time
    // of 2.
    this.runAction(
      parallel(
        scaleTo(POP_TIME, 1).easing(ease.powerIn(2)),
        moveBy(POP_TIME + stayTime + FADE_TIME, { x: 0, y: RISE }).easing(ease.powerOut(1.2)),
        sequence(fadeIn(POP_TIME).easing(ease.powerIn(2)), delay(stayTime), fadeOut(FADE_TIME), removeSelf()),
      ),
    );
  }
}
