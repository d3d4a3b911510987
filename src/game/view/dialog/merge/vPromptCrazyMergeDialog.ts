/*
 * Asks a question with one or two buttons and runs the callback that belongs to the clicked one.
 * While loading, #showButtons maps button numbers to positions in btnTexts; #answer later uses the
 * same map to find the callback, so texts and callbacks must stay in the same order. Loading also
 * registers the buttons for the guide, borrows the title animation and starts the entrance. The
 * borrowed animation is given back on destruction.
 */
import { fadeIn } from '#engine/action';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { NativeAdPanel } from '#game/view/node/ad/NativeAdPanel';
import { Borrowed } from '#game/view/node/core/Borrowed';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

interface CrazyMergeContext extends Context {
  /** The icon of the part that comes for free. */
  icon?: string;
  /** One or two answers, and in the same order what they do. A callback that returns true keeps the prompt open. */
  btnTexts?: string[];
  callbacks?: (() => unknown)[];
  bShowAdFlag?: boolean;
}

const GAP = 10;
const ENTER = { wait: 0.1, time: 0.5 };

/** Offers crazy time. Its buttons are the only way out. */
export class vPromptCrazyMergeDialog extends withPrefab(DialogBase, 'dialog/vPromptCrazyMergeDialog') {
  declare context: CrazyMergeContext;
  readonly NATIVE_AD_NAME = 'native_prompt_crazy_merge_dialog';
  /**
   * Key is the button number, 1 or 2; value is the position in btnTexts and callbacks. Buttons
   * without a text have no key.
   */
  btnIndex2ResponseIndexDict: Record<number, number> = {};

  readonly #borrowed = new Borrowed();
  #nativeAd: NativeAdPanel | null = null;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    const { icon, bShowAdFlag } = this.context;
    this.buttonClose.node.active = false;
    if (icon) this.spriteIcon.loadSpriteFrameAndKeepSize(icon);
    this.#showButtons();
    mgrChannel.changeAdIcon(this.nodeAdButtonFlag);
    this.nodeAdButtonFlag.active = !!bShowAdFlag;
    // Both nodes are registered before the guide message goes out, so that a guide reacting to it
    // can already look them up.
    mgrGuide.registerGuideNode('vPromptCrazyMergeDialog.button1', this.button1.node);
    mgrGuide.registerGuideNode('vPromptCrazyMergeDialog.button2', this.button2.node);
    this.sendMsg('MSG_GUIDE_POINT', { id: 'vPromptCrazyMergeDialog.onResourceLoaded' });
    this.#borrowed.take('animNode', '47_shanyaoshike', this.nodeTitle);
    this.#enter();
    if (mgrAd.isAdEventHasChanceTrigger(this.NATIVE_AD_NAME))
      this.#nativeAd = new NativeAdPanel(this, this.NATIVE_AD_NAME);
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#borrowed.giveAllBack();
  }

  /**
   * With one text the map is { 2: 0 }: button 1 finds no entry, falls back to position -1, gets
   * undefined and is hidden, while button 2 shows text 0. With two texts the map is { 1: 0, 2: 1 }
   * and both show. An empty text also hides its button.
   */
  #showButtons(): void {
    const { btnTexts = [] } = this.context;
    // a single answer goes onto the second button, which has the main colour
    if (btnTexts.length) this.btnIndex2ResponseIndexDict = btnTexts.length === 1 ? { 2: 0 } : { 1: 0, 2: 1 };
    const labels = { 1: this.labelButton1, 2: this.labelButton2 };
    const buttons = { 1: this.button1.node, 2: this.button2.node };
    for (const n of [1, 2] as const) {
      const text = btnTexts[this.btnIndex2ResponseIndexDict[n] ?? -1];
      buttons[n].active = !!text;
      if (text) labels[n].string = text;
    }
    // Has to follow the loop, because only the buttons left active there take part in the
    // centring. A single button therefore ends up in the middle.
    Tools.layoutNodesHorizonCenter(
      Object.values(buttons).filter((button) => button.active),
      GAP,
    );
  }

  /** The background fades in, the title drops from above, and the rest rises from below. */
  #enter(): void {
    // Half the screen height is used as the offset: positive for the title, negative for the
    // buttons and the part tip. The spread of ENTER gives both groups the same wait and time, so
    // they move together.
    const far = mgrDirector.height / 2;
    this.nodeBg.runAction(fadeIn(ENTER.time));
    mgrEffect.playComebackTogetherAction([this.nodeTitle], { dy: far, ...ENTER });
    mgrEffect.playComebackTogetherAction([this.nodeLayoutButtons, this.nodePartTip], { dy: -far, ...ENTER });
  }

  onTouchButton1(event: TouchLike): void {
    if (event.isClick()) this.#answer(1);
  }
  onTouchButton2(event: TouchLike): void {
    if (event.isClick()) this.#answer(2);
  }

  #answer(button: 1 | 2): void {
    // A second click while the dialog is closing must not run a callback again.
    if (this.bClosing) return;
    const callback = this.context.callbacks?.[this.btnIndex2ResponseIndexDict[button] ?? 0];
    // Only a strict true keeps the prompt open. A missing callback, one without a return value,
    // and one that returns a promise all lead to closing.
    if (callback?.() !== true) this.closeDialog();
  }

  onTouchButtonNativeAdClose(event: TouchLike): void {
    if (event.isClick()) this.#nativeAd?.close();
  }
}
