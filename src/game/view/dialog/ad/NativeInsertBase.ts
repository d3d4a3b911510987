/*
 * Draws a native ad with the game's own nodes and passes clicks on it to the ad manager. The ad is
 * looked up by the event id in the context, and the dialog closes at once if it has gone. Remote
 * settings choose which area reacts to a touch and how large the close button is. Counters kept in
 * mgrAd carry the close button's rhythm from one ad to the next.
 */
import type { AdEventId } from '#content';
import type { Size } from '#engine/math';
import { Const } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrAdNative } from '#game/manager/ad/mgrAdNative';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { showAdPicture } from '#game/view/node/ad/showAdPicture';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

declare global {
  interface Messages {
    MSG_NATIVE_DIALOG_CLOSE: void;
  }
}

/** Width and height of the close button. */
const SMALL = 30;
const LARGE = 50;
/** By "native_insert_close_size_mode": the size of the button and of its picture. */
const CLOSE_SIZES: Record<number, [button: number, picture: number]> = {
  1: [50, 50],
  2: [80, 80],
  3: [80, 50],
};

const param = (key: string): number => mgrSdk.getCopNumberValueByKey(key);

/** An ad over the whole screen, drawn by the game. */
export abstract class NativeInsertBase extends withPrefab(DialogBase, [
  'dialog/vNativeDialog',
  'dialog/vNativeDialog1',
]) {
  declare context: Context & { adEventId: AdEventId };
  #pictureRoom: Size = { width: 0, height: 0 };

  override openDialog(bImmediately = false): void {
    // Set before the base class opens the dialog, so the layer is in the context by then.
    this.context.globalDialogzIndex = Const.GLOBAL_ORDER_NATIVE_VIEW;
    super.openDialog(bImmediately);
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    // A copy of the picture's size as the prefab has it, taken before fillData puts an ad in. Each
    // picture is fitted to this room and not to the size of the one before.
    this.#pictureRoom = { ...this.spriteIcon.node.contentSize };
    this.fillData();
  }

  override onCloseDialogStart(): void {
    super.onCloseDialogStart();
    this.sendMsg('MSG_NATIVE_DIALOG_CLOSE');
  }

  fillData(): void {
    const data = mgrAdNative.getNativeDataByAdEventId(this.context.adEventId);
    if (!data) {
      console.debug(`${this.getDialogName()}: its ad has gone`, this.context.adEventId);
      this.closeDialog(true);
      return;
    }
    this.labelTitle.string = data.title ?? '';
    this.labelDesc.string = data.desc ?? '';
    this.labelTargetTitle.string = data.targetTitle ?? '';
    this.labelAdSource.string = data.adSource ?? '';
    // The loading sign and the picture take turns: without a sprite frame the sign has opacity 255
    // and the picture 0, otherwise the reverse.
    this.nodeLoading.opacity = data.spriteFrame ? 0 : 255;
    this.spriteIcon.node.opacity = data.spriteFrame ? 255 : 0;
    showAdPicture(this.spriteIcon, this.#pictureRoom, data.spriteFrame);
    this.#showTouchArea(param('native_insert_mode'));
    this.#sizeCloseButton();
  }

  #showTouchArea(mode: number): void {
    // Modes 2, 3 and 4 switch on one area each. With any other value all three stay off.
    this.buttonContent.node.active = mode === 2;
    this.buttonFullScreen.node.active = mode === 3;
    this.buttonContentSmall.node.active = mode === 4;
  }

  /**
   * Most ads have a small close button. Every few ads it is larger, up to a number of times a day; both numbers are remote
   * settings. A third one may fix the size for all ads.
   */
  #sizeCloseButton(): void {
    if (mgrAd.todayNativeInsertScaleCount < param('native_insert_scale_close_count')) {
      // With an interval of 3, the counter goes 1, 2, 3: two ads get a side of 30, the third gets
      // 50 and sets the counter back to 0. Once the day's number of large buttons is reached, this
      // whole block is skipped and the button keeps the size it has.
      const bLarge =
        ++mgrAd.todayNativeInsertScaleIntervalCount >= param('native_insert_scale_close_interval');
      if (bLarge) {
        mgrAd.todayNativeInsertScaleIntervalCount = 0;
        mgrAd.todayNativeInsertScaleCount++;
      }
      const side = bLarge ? LARGE : SMALL;
      this.buttonClose.node.setContentSize(side, side);
      // Saved for small buttons too, because the interval counter has moved on in both cases.
      mgrAd.saveRecord();
    }
    // A listed mode overrides the size chosen above; an unlisted one, such as 0, leaves it. Mode 3
    // makes the button 80 wide but its picture 50, so the touch area reaches beyond what is drawn.
    const fixed = CLOSE_SIZES[param('native_insert_close_size_mode')];
    if (!fixed) return;
    const [button, picture] = fixed;
    this.buttonClose.node.setContentSize(button, button);
    this.spriteButtonClose.node.setContentSize(picture, picture);
  }

  /**
   * Shared by all touch areas, so each of them reports the same ad and reacts to finished clicks
   * alone.
   */
  #follow(event: TouchLike): void {
    if (event.isClick()) mgrAdNative.clickNative(this.context.adEventId);
  }
  onTouchButtonGo(event: TouchLike): void {
    this.#follow(event);
  }
  onTouchButtonContent(event: TouchLike): void {
    this.#follow(event);
  }
  onTouchButtonContentSmall(event: TouchLike): void {
    this.#follow(event);
  }
  onTouchButtonFullScreen(event: TouchLike): void {
    this.#follow(event);
  }
}
