import type { SpriteFrame } from '../../../engine/assets/types';
import type { Node } from '../../../engine/scene/Node';
import { Manager } from '../../../zuframework/manager/Manager';

/** What the host sends for an ad that the game draws itself. */
export interface NativeData {
  title?: string;
  desc?: string;
  targetTitle?: string;
  adSource?: string;
  /** Once the picture has loaded. */
  spriteFrame?: SpriteFrame | null;
}

export class mgrAdNative extends Manager {
  /** Tells the host that its ad of that event was tapped. No native ad is shown yet. */
  static clickNative(_adEventId: string): void {}

  /** Shows that event's ad on the node: `refresh` gets its data, or nothing while there is none, as so far always. */
  static registerNativeBannerRefreshFun(
    _adEventId: string,
    refresh: (data?: NativeData) => void,
    _node: Node,
  ): void {
    refresh();
  }
}
