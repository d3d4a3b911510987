import { Node } from '../../../../engine/scene/Node';
import { Label } from '../../../../engine/ui/Label';
import { ScleableButton } from '../../../../zuframework/component/ScleableButton';
import type { TouchLike } from '../../../../zuframework/utils/Tools';
import type { Context } from '../../../../zuframework/view/Context';
import { DialogBase } from '../../../../zuframework/view/DialogBase';
import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { mgrChannel } from '../../../manager/core/mgrChannel';

interface PromptAdContext extends Context {
  contentStr?: string;
  btnVideoStr?: string;
  btnRefuseStr?: string;
  fOnClickVideo?: () => void;
  fOnClickRefused?: () => void;
}

/** Offers a video; the feature that asks shows it. One of its two callbacks runs, once. */
export class vPromptAdDialog extends withPrefab(DialogBase, 'dialog/vPromptAdDialog', {
  CC_buttonCancel: [ScleableButton, 'onTouchButtonCancel'],
  CC_buttonClose: [ScleableButton, 'onTouchButtonCancel'],
  CC_buttonVideo: [ScleableButton, 'onTouchButtonVideo'],
  CC_labelButton1: Label,
  CC_labelButton2: Label,
  CC_labelContent: Label,
  CC_nodeAdButtonFlag: Node,
}) {
  declare context: PromptAdContext;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { contentStr, btnVideoStr, btnRefuseStr } = this.context;
    mgrChannel.changeAdIcon(this.nodeAdButtonFlag);
    if (contentStr) this.labelContent.string = contentStr;
    if (btnVideoStr) this.labelButton2.string = btnVideoStr;
    if (btnRefuseStr) this.labelButton1.string = btnRefuseStr;
  }

  onTouchButtonVideo(event: TouchLike): void {
    if (event.isClick()) this.#answer(this.context.fOnClickVideo);
  }

  onTouchButtonCancel(event: TouchLike): void {
    if (event.isClick()) this.#answer(this.context.fOnClickRefused);
  }

  #answer(callback?: () => void): void {
    if (this.bClosing) return;
    callback?.();
    this.closeDialog();
  }
}
