import { Node } from '../../../../engine/scene/Node';
import { Label } from '../../../../engine/ui/Label';
import type { BindingConfig } from '../../../../zuframework/view/binding';
import type { Spine } from '../../../../zuframework/view/node/Spine';
import { ViewBase } from '../../../../zuframework/view/ViewBase';
import { stepsOf } from '../../../manager/core/guide/steps';
import { mgrPool } from '../../../manager/core/mgrPool';

/** 咕咕 says what to do. Context: `guideId`, `step`. */
export class vGuideTip extends ViewBase {
  static override waits = ['setAnchorPoint'];

  labelContent: Label = null!;
  /** Any tap leads on. */
  nodeArrow: Node = null!;
  nodeSpine: Node = null!;

  #spine: Spine | null = null;

  override _getResourceName(): string {
    return 'node/vGuideTip';
  }

  override _getResourceBindingConfig(): BindingConfig {
    return { CC_labelContent: [Label], CC_nodeArrow: [Node], CC_nodeSpine: [Node] };
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { tipContent, bTipArrowDisabled } = stepsOf(this.context.guideId)[this.context.step]!;
    this.labelContent.string = tipContent;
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
