import { host } from '#engine/host/host';
import type { Node } from '#engine/scene/Node';
import { view } from '#engine/scene/view';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrSdk } from '#game/manager/core/mgrSdk';

/** The host draws its list of other games at the place that is kept free for it. It counts in pixels of its own screen. */
export const openRecommendAt = (place: Node): void => {
  if (!mgrChannel._isSupportRecommendationBtn || !place.activeInScene) return;
  const { y } = place.toWorld({ x: -place.width / 2, y: place.height / 2 });
  mgrSdk.openCrossRecommend(host.screen.width - 50, view.toScreen({ x: 0, y: y - 50 }).y - 20);
};
