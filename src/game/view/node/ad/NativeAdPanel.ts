/*
 * Fills the ad area of a dialog and switches it between a loading piece and the ad's content. The
 * panel registers itself with `mgrAdNative` for one ad event and redraws with whatever data it is
 * handed. Without data it shows the loading piece; after `close` it stays hidden. `showAdContent`
 * does the filling alone and can be used without a panel.
 */
import type { AdEventId } from '#content';
import type { Size } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import type { Label } from '#engine/ui/Label';
import type { Sprite } from '#engine/ui/Sprite';
import { mgrAdNative, type NativeData } from '#game/manager/ad/mgrAdNative';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { showAdPicture } from './showAdPicture';

/** What a dialog binds of the prefab piece `nativeAd`. */
export interface NativeAdNodes {
  nodeNativeAd: Node;
  nodeNativeAdContent: Node;
  nodeNativeAdReadying: Node;
  nodeNativeAdReadyingIcon?: Node;
  labelNativeAdTitle: Label;
  labelNativeAdDesc: Label;
  labelNativeAdTargetTitle: Label;
  labelAdSource?: Label;
  spriteNativeAdIcon: Sprite;
}

export const showAdContent = (
  nodes: Omit<NativeAdNodes, 'nodeNativeAd'>,
  iconRoom: Size,
  data: NativeData,
): void => {
  nodes.labelNativeAdTitle.string = data.title ?? '';
  nodes.labelNativeAdDesc.string = data.desc ?? '';
  // `||` replaces an empty title too, so the button isn't left blank; the other texts may be
  // empty.
  nodes.labelNativeAdTargetTitle.string = data.targetTitle || '查看';
  if (nodes.labelAdSource) nodes.labelAdSource.string = data.adSource ?? '';
  showAdPicture(nodes.spriteNativeAdIcon, iconRoom, data.spriteFrame);
};

/** An ad inside a dialog, drawn by the game. It shows that it loads until the host has sent one. */
export class NativeAdPanel {
  readonly #nodes: NativeAdNodes;
  readonly #iconRoom: Size;
  #closed = false;

  constructor(nodes: NativeAdNodes, adEventId: AdEventId) {
    this.#nodes = nodes;
    // Measured before the first ad is drawn, so later pictures are fitted to the prefab's room and
    // not to the size of an earlier picture.
    const { width, height } = nodes.spriteNativeAdIcon.node;
    this.#iconRoom = { width, height };
    nodes.nodeNativeAd.active = true;
    nodes.nodeNativeAd.opacity = 255;
    if (nodes.nodeNativeAdReadyingIcon) mgrEffect.rotateForever(nodes.nodeNativeAdReadyingIcon);
    // Comes last, since `#refresh` needs the nodes and the icon's room to be set.
    mgrAdNative.registerNativeBannerRefreshFun(adEventId, (data) => this.#refresh(data), nodes.nodeNativeAd);
  }

  close(): void {
    // The flag outlasts this call: an ad that arrives later still fills the content, but
    // `#refresh` keeps the outer node inactive.
    this.#closed = true;
    this.#refresh();
  }

  #refresh(data?: NativeData): void {
    const nodes = this.#nodes;
    nodes.nodeNativeAd.active = !this.#closed;
    nodes.nodeNativeAdContent.active = !!data;
    nodes.nodeNativeAdReadying.active = !data;
    if (data) showAdContent(nodes, this.#iconRoom, data);
  }
}
