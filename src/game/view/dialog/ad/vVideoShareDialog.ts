import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { SharePromptBase } from './SharePromptBase';

/** Share what was recorded. */
export class vVideoShareDialog extends withPrefab(SharePromptBase, 'dialog/vVideoShareDialog') {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    if (this.context.content) this.labelContent.string = this.context.content;
  }

  protected override onShare(): void {
    this.context.onCallbackShare?.();
  }
  protected override onRefuse(): void {
    this.context.onCallbackClose?.();
  }
}
