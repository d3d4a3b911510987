import { mgrGuide } from '#game/manager/core/mgrGuide';
import type { Context } from '#zuframework/view/Context';
import { PromptDialogBase } from './PromptDialogBase';

/** Room for the text, and how far it moves up, when a line with gifts stands below. */
const ABOVE_GIFT = { height: 84, up: 20 };

export interface PromptContext extends Context {
  title?: string;
  content?: string;
  btnTexts?: readonly string[];
  /** In the order of the texts; one that answers true keeps the dialog open. */
  callbacks?: readonly ((() => unknown) | null | undefined)[];
  /** Adds a line with that many gifts. */
  params?: { rewardLikeAmount?: number };
}

/** A question with one to three answers. */
export class vPromptDialog extends PromptDialogBase {
  declare context: PromptContext;
  btnIndex2ResponseIndexDict: Record<number, number> = {};

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { title, content, params } = this.context;
    const btnTexts = this.context.btnTexts ?? [];
    const gifts = params?.rewardLikeAmount;
    this.buttonClose.node.active = false;
    this.labelTitle.string = title || '标题';
    this.setContent(content || '内容', gifts ? ABOVE_GIFT.height : undefined);
    // a single answer goes onto the second button, which has the main colour
    this.btnIndex2ResponseIndexDict = btnTexts.length === 1 ? { 2: 0 } : { 1: 0, 2: 1, 3: 2 };
    this.setButtons([1, 2, 3].map((n) => btnTexts[this.btnIndex2ResponseIndexDict[n] ?? -1]));
    for (const part of [this.labelPvpTitle, this.spriteGiftIcon, this.labelGiftNum])
      part.node.active = !!gifts;
    if (gifts) {
      this.labelGiftNum.string = String(gifts);
      this.labelContent.node.y += ABOVE_GIFT.up;
    }
    mgrGuide.registerGuideNode('vPromptDialog.button1', this.button1.node);
    mgrGuide.registerGuideNode('vPromptDialog.button2', this.button2.node);
    this.sendMsg('MSG_GUIDE_POINT', { id: 'vPromptDialog.onResourceLoaded' });
  }

  override onAnswer(button: 1 | 2 | 3): void {
    const callback = this.context.callbacks?.[this.btnIndex2ResponseIndexDict[button] ?? -1];
    if (!callback?.()) this.closeDialog();
  }
}
