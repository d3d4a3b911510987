/*
 * A prompt with a title, a text, up to three answers and a share button, all taken from the
 * context it is opened with. Loading fills the labels and shows the buttons that have a text; a
 * click then runs the callback belonging to it, whose result decides whether the prompt closes.
 */
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import type { PromptContext } from '../core/vPromptDialog';

const NAME = 'vPromptPvpUploadResultDialog';
const GAP = 10;
/** Seconds of a recording that is worth sharing. */
const LONG_ENOUGH = 10;

/** Says that an outfit has reached the rank server. The game itself never uploads one. */
export class vPromptPvpUploadResultDialog extends withPrefab(
  DialogBase,
  'dialog/vPromptPvpUploadResultDialog',
) {
  declare context: PromptContext;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    const { title, content, btnTexts = [] } = this.context;
    this.labelTitle.string = title || '标题';
    this.labelContent.string = content || '内容';
    // a single answer goes onto the middle button
    this.#fillButtons(btnTexts.length === 1 ? [null, btnTexts[0]] : btnTexts);
    // Sharing is offered for a recording of at least 10 seconds, or whenever the b_share parameter
    // is 1, recording or not.
    const bRecorded = mgrSdk.isOpenVideoRecord() && mgrVideoRecorder.getLastRecordVideoTime() >= LONG_ENOUGH;
    this.buttonShare.node.active = bRecorded || mgrSdk.getCopNumberValueByKey('b_share') === 1;
    mgrGuide.registerGuideNode(`${NAME}.button1`, this.button1.node);
    mgrGuide.registerGuideNode(`${NAME}.button2`, this.button2.node);
    this.sendMsg('MSG_GUIDE_POINT', { id: `${NAME}.onResourceLoaded` });
  }

  #fillButtons(texts: readonly (string | null)[]): void {
    const buttons = [this.button1, this.button2, this.button3];
    for (const [i, label] of [this.labelButton1, this.labelButton2, this.labelButton3].entries()) {
      label.string = texts[i] ?? '';
      // A missing, null or empty text hides its button.
      buttons[i]!.node.active = !!texts[i];
      buttons[i]!.registerOnTouchCallback((event) => event.isClick() && this.#answer(i));
    }
    // Hidden buttons are left out of the layout, so those that remain are centred without holes.
    const shown = buttons.map(({ node }) => node).filter(({ active }) => active);
    Tools.layoutNodesHorizonCenter(shown, GAP);
  }

  #answer(i: number): void {
    const { callbacks = [] } = this.context;
    // An answer without a callback of its own uses the first one. That also serves the single
    // answer, which sits at index 1 while its callback may be at 0. A truthy result keeps the
    // prompt open; with no callback at all it closes.
    if (!(callbacks[i] ?? callbacks[0])?.()) this.closeDialog();
  }

  /** Opens the share above this prompt, which stays. */
  onTouchButtonShare(event: TouchLike): void {
    if (event.isClick())
      mgrDirector.openDialog('vShareShowDialog', { fOnClickShare: () => mgrSdk.shareGameVideo() });
  }
}
