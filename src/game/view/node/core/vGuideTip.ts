import { stepsOf } from '#game/manager/core/guide/steps';
import { mgrPool } from '#game/manager/core/mgrPool';
import type { Spine } from '#zuframework/view/node/Spine';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import type { GuideContext } from './vGuideView';

/** 咕咕 says what to do. */
export class vGuideTip extends withPrefab(ViewBase, 'node/vGuideTip') {
  declare context: GuideContext;
  static override waits = ['setAnchorPoint'];

  #spine: Spine | null = null;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { tipContent, bTipArrowDisabled } = stepsOf(this.context.guideId)[this.context.step]!;
    this.labelContent.string = tipContent;
    // any tap leads on
    this.nodeArrow.active = !bTipArrowDisabled;
    this.#spine = mgrPool.get('spine', 'ui_xinshoutuji');
    if (!this.#spine) return;
    this.#spine.play('mov_1');
    this.nodeSpine.addChild(this.#spine);
  }

  override setAnchorPoint(x: number, y: number): void {
    this.nodeResource!.setAnchorPoint(x, y);
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#spine?.removeFromParent();
    mgrPool.put(this.#spine);
    this.#spine = null;
  }
}
