import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

const GAP = 10;
/** Three buttons share the room of two. */
const NARROW = { button: 142, label: 106, fontSize: 26 };
/** A text that gets higher than this has its font reduced. */
const TEXT_HEIGHT = 160;
const SMALLEST_FONT = 20;

/**
 * The common base of prompts and of the network's messages: a title, a text and up to three buttons. They share one prefab
 * and with it the name, so a new one takes the place of the one before.
 */
export abstract class PromptDialogBase extends withPrefab(DialogBase, 'dialog/vPromptDialog') {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
  }

  /** The back gesture takes the first answer, which says no, or the only one, which is on the second button. */
  override getWayOut(): RegExp {
    return /^CC_button[12]$/;
  }

  /** A button without a text is hidden; the others stand side by side in the middle. */
  setButtons(texts: readonly (string | null | undefined)[]): void {
    const buttons = [this.button1, this.button2, this.button3].map((button) => button.node);
    const labels = [this.labelButton1, this.labelButton2, this.labelButton3];
    for (const [i, button] of buttons.entries()) {
      button.active = !!texts[i];
      labels[i]!.string = texts[i] ?? '';
    }
    const shown = buttons.filter((button) => button.active);
    if (shown.length === buttons.length) {
      for (const button of buttons) button.width = NARROW.button;
      for (const label of labels) {
        label.fontSize = NARROW.fontSize;
        label.node.width = NARROW.label;
      }
    }
    Tools.layoutNodesHorizonCenter(shown, GAP);
  }

  setContent(text: string, room = TEXT_HEIGHT): void {
    const label = this.labelContent;
    label.string = text;
    while (label.node.height > room && label.fontSize > SMALLEST_FONT) label.fontSize -= 2;
  }

  onTouchButton1(event: TouchLike): void {
    if (event.isClick() && !this.bClosing) this.onAnswer(1);
  }
  onTouchButton2(event: TouchLike): void {
    if (event.isClick() && !this.bClosing) this.onAnswer(2);
  }
  onTouchButton3(event: TouchLike): void {
    if (event.isClick() && !this.bClosing) this.onAnswer(3);
  }
  abstract onAnswer(button: 1 | 2 | 3): void;
}
