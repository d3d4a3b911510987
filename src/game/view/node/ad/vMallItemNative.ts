/*
 * Shows a native ad on a card that is otherwise like the goods around it. Once loaded, it measures
 * the icon's room and registers refreshNative for its ad event, or draws the loading look at once
 * when the context has no event. A refresh with data fills the texts and the picture; one without
 * data goes back to the loading look.
 */
import type { AdEventId } from '#content';
import type { Size } from '#engine/math';
import { mgrAdNative, type NativeData } from '#game/manager/ad/mgrAdNative';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { showAdPicture } from './showAdPicture';

const LOADING = '2d/ui/loading/loading';

/** An ad among the goods of the mall. */
export class vMallItemNative extends withPrefab(ViewBase, 'node/vMallItemNative') {
  declare context: Context & { adEventId: AdEventId; fOnClickClose?: () => void };
  #iconRoom: Size = { width: 0, height: 0 };

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { adEventId } = this.context;
    // taps count on the whole card
    this.setContentSize(this.nodeResource!.width, this.nodeResource!.height);
    // Measured before the first refresh, since showAdPicture resizes this very node. Read later,
    // it would give the size of the last picture.
    this.#iconRoom = { ...this.spriteIconNative.node.contentSize };
    if (adEventId)
      mgrAdNative.registerNativeBannerRefreshFun(adEventId, (data) => this.refreshNative(data), this);
    else this.refreshNative();
  }

  refreshNative(data?: NativeData): void {
    const { spriteIconNative: icon } = this;
    // The icon is also the loading spinner, so its endless turning has to end and its angle go
    // back to 0, or the ad picture would turn or stand askew.
    icon.node.stopAllActions();
    icon.node.angle = 0;
    this.labelTitleNative.string = data?.title ?? '';
    this.labelDescNative.string = data?.desc ?? '';
    this.labelTargetTitleNative.string = data ? (data.targetTitle ?? '') : '正在加载...';
    if (data) {
      showAdPicture(icon, this.#iconRoom, data.spriteFrame);
      return;
    }
    // Undoes the 'custom' mode that showAdPicture leaves behind.
    icon.sizeMode = 'trimmed';
    icon.loadSpriteFrame(LOADING);
    mgrEffect.rotateForever(icon.node);
  }

  onTouchButtonGoNative(event: TouchLike): void {
    if (event.isClick()) mgrAdNative.clickNative(this.context.adEventId);
  }

  onTouchButtonCloseNative(event: TouchLike): void {
    if (event.isClick()) this.context.fOnClickClose?.();
  }
}
