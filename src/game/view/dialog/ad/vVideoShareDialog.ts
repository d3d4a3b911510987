/*
 * Turns the answer to a share prompt into one of two optional callbacks of the context, one for
 * sharing and one for refusing. The dialog shares nothing itself; that is left to whoever opened
 * it.
 */
import type { Context } from '#zuframework/view/Context';
import { withPrefab } from '#zuframework/view/withPrefab';
import { SharePromptBase } from './SharePromptBase';
import { isSharePaid } from './shareGame';

interface VideoShareContext extends Context {
  content?: string;
  onCallbackShare?: () => void;
  onCallbackClose?: () => void;
}

/** Share what was recorded. */
export class vVideoShareDialog extends withPrefab(SharePromptBase, 'dialog/vVideoShareDialog') {
  declare context: VideoShareContext;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.nodeRewardDesc.active = isSharePaid(true);
    // Without a text, or with an empty one, the label is left as it is.
    if (this.context.content) this.labelContent.string = this.context.content;
  }

  protected override onShare(): void {
    this.context.onCallbackShare?.();
  }
  protected override onRefuse(): void {
    this.context.onCallbackClose?.();
  }
}
