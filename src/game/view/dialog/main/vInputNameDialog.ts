/*
 * Lets the player draw a name, pick one of eight heads and confirm both. Drawn names go through
 * one setter that cuts them and keeps the placeholder in step, while the confirm handler checks
 * the label's text and commits only when each check passes. Committing stores the name and head in
 * mgrPlayer and then closes the dialog. A native ad may lengthen the panel, and its height is
 * taken off again when the ad is closed.
 */
import { mgrAd } from '#game/manager/ad/mgrAd';
import { pulse } from '#game/manager/core/effect/pulse';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrWordFilter } from '#game/manager/core/mgrWordFilter';
import { NativeAdPanel } from '#game/view/node/ad/NativeAdPanel';
import { Borrowed } from '#game/view/node/core/Borrowed';
import type { ToggleButton } from '#zuframework/component/ToggleButton';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import type { AnimNode } from '#zuframework/view/node/AnimNode';
import { withPrefab } from '#zuframework/view/withPrefab';

const LONGEST_NAME = 8;
const SHORTEST_NAME = 2;
/**
 * A second limit beside the character count. getStrByteLen cannot be counting UTF-8 here: the
 * eight Chinese characters that the test saves would take 24 bytes and be refused.
 */
const MOST_BYTES = 16;
const SOUND_HELLO = 705;
const EVENT_NAME = 100301;
const DIMMED = 180;
const ABOVE_ICON = 100;

/**
 * Asks for a name and a head before the player first appears among others. The name is drawn; only a valid one closes the
 * dialog.
 */
export class vInputNameDialog extends withPrefab(DialogBase, 'dialog/vInputNameDialog') {
  readonly NATIVE_AD_NAME = 'native_input_name_dialog';

  /**
   * Counts from 1, while the array from #heads() counts from 0. This value is what gets saved as
   * the head icon index.
   */
  selectedHeadIndex = 1;

  /**
   * Set on the first accepted confirm, so that further clicks during the closing animation do
   * nothing.
   */
  #committed = false;
  readonly #borrowed = new Borrowed();
  /** The light around the chosen head. */
  #highlight: AnimNode | null = null;
  /**
   * Null when no ad was due or once it is closed, which also keeps the panel from being shortened
   * twice.
   */
  #nativeAd: NativeAdPanel | null = null;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    mgrStatics.statisCommonEvent(EVENT_NAME, [0]);
    this.fillCanvas();
    if (mgrAd.isAdEventHasChanceTrigger(this.NATIVE_AD_NAME)) {
      this.#nativeAd = new NativeAdPanel(this, this.NATIVE_AD_NAME);
      this.nodeContentUI.height += this.nodeNativeAd.height;
    }
    mgrSound.play(SOUND_HELLO);
    this.drawName();
    this.nodeRandom.runAction(pulse());
    for (const [i, button] of this.#heads().entries())
      button.registerOnTouchCallback((event) => event.isClick() && this.selectHead(i + 1));
    // The highlight has to be taken before selectHead(1) below, because selectHead moves it only
    // if it is already there.
    this.#highlight = this.#borrowed.take('animNode', '47_touxiang_lg', this.#heads()[0]!.node);
    this.#highlight?.play();
    this.selectHead(1);
  }

  drawName(): void {
    this.#setName(mgrPlayer.createRandomName());
  }

  /**
   * Expects 1 to 8. With index 3 the button at position 2 gets opacity 255 and the other seven get
   * 180.
   */
  selectHead(index: number): void {
    this.selectedHeadIndex = index;
    for (const [i, button] of this.#heads().entries()) {
      button.setPressStatus(i + 1 === index);
      button.node.opacity = i + 1 === index ? 255 : DIMMED;
    }
    // There is one highlight for all heads, so adding it to the chosen head takes it away from the
    // previous one.
    if (this.#highlight) this.#heads()[index - 1]!.node.addChild(this.#highlight, ABOVE_ICON);
  }

  onTouchButtonRandom(event: TouchLike): void {
    if (event.isClick()) this.drawName();
  }

  /**
   * Checks run from length to forbidden content to byte size, and the first failure gives the only
   * tip. A one-character name is cleared through #setName(''), which shows the tip itself; the
   * other refusals leave the text for the player to edit. Refused clicks are counted in the
   * statistics too.
   */
  onTouchButtonConfrim(event: TouchLike): void {
    if (!event.isClick() || this.#committed) return;
    mgrStatics.statisCommonEvent(EVENT_NAME, [1]);
    const name = this.labelName.string;
    if ([...name].length < SHORTEST_NAME) this.#setName('');
    else if (mgrWordFilter.hasSymbol(name) || !mgrWordFilter.checkStr(name))
      mgrTip.showMsgTip('名字中含有敏感字，请检查');
    else if (Tools.getStrByteLen(name) > MOST_BYTES) mgrTip.showMsgTip('您输入的名字太长了');
    else this.#commit(name);
  }

  onTouchButtonNativeAdClose(event: TouchLike): void {
    if (!event.isClick() || !this.#nativeAd) return;
    this.#nativeAd.close();
    this.#nativeAd = null;
    this.nodeContentUI.height -= this.nodeNativeAd.height;
  }

  override onDestroy(): void {
    super.onDestroy();
    // Hands the highlight back to where it was borrowed from, so each node taken through #borrowed
    // is returned when the dialog goes.
    this.#borrowed.giveAllBack();
  }

  #commit(name: string): void {
    this.#committed = true;
    mgrPlayer.setName(name);
    mgrPlayer.setHeadIconIndex(this.selectedHeadIndex);
    this.closeDialog();
  }

  /**
   * Spreading the text splits it by code points, so the cut at eight never halves a surrogate
   * pair. An empty result shows the tip and turns labelDisplay on.
   */
  #setName(text: string): void {
    const name = [...text].slice(0, LONGEST_NAME).join('');
    if (!name) mgrTip.showMsgTip('请输入喜欢的名字');
    this.labelName.string = name;
    this.labelDisplay.node.active = !name;
  }

  /**
   * The order is the numbering: position 0 is head 1, so moving an entry would change which index
   * is saved.
   */
  #heads(): ToggleButton[] {
    return [
      this.toggleButtonHead1,
      this.toggleButtonHead2,
      this.toggleButtonHead3,
      this.toggleButtonHead4,
      this.toggleButtonHead5,
      this.toggleButtonHead6,
      this.toggleButtonHead7,
      this.toggleButtonHead8,
    ];
  }
}
