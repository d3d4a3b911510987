/*
 * Shows the text of one guide step beside an animated figure, which is borrowed from the pool and
 * given back when the tip is destroyed.
 */
import { stepsOf } from '#game/manager/core/guide/steps';
import { Borrowed } from '#game/view/node/core/Borrowed';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import type { GuideContext } from './vGuideView';

/** 咕咕 says what to do. */
export class vGuideTip extends withPrefab(ViewBase, 'node/vGuideTip') {
  declare context: GuideContext;
  static override waits = ['setAnchorPoint'];

  readonly #borrowed = new Borrowed();

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // The context must name an existing step by the time the resource is loaded, since the text is
    // read just once.
    const { tipContent, bTipArrowDisabled } = stepsOf(this.context.guideId)[this.context.step]!;
    this.labelContent.string = tipContent;
    // the arrow says that any tap leads on
    this.nodeArrow.active = !bTipArrowDisabled;
    this.#borrowed.take('spine', 'ui_xinshoutuji', this.nodeSpine)?.play('mov_1');
  }

  /**
   * Moves the anchor of the loaded resource, not of this node.
   */
  override setAnchorPoint(x: number, y: number): void {
    this.nodeResource!.setAnchorPoint(x, y);
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#borrowed.giveAllBack();
  }
}
