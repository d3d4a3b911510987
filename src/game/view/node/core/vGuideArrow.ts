import { ViewBase } from '../../../../zuframework/view/ViewBase';

/** The hand that slides from one target of a guide to the next. */
export class vGuideArrow extends ViewBase {
  override _getResourceName(): string {
    return 'node/vGuideArrow';
  }
}
