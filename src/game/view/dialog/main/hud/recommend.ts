import { host } from '../../../../../engine/host/host';
import type { Node } from '../../../../../engine/scene/Node';
import { mgrChannel } from '../../../../manager/core/mgrChannel';
import { mgrDirector } from '../../../../manager/core/mgrDirector';
import { mgrSdk } from '../../../../manager/core/mgrSdk';

/** The host shows other games at the place that is kept free for them, in pixels of its screen. */
export const openRecommendAt = (place: Node): void => {
  if (!mgrChannel._isSupportRecommendationBtn || !place.activeInScene) return;
  const { y } = place.toWorld({ x: -place.width / 2, y: place.height / 2 });
  const { width, height } = host.screen;
  mgrSdk.openCrossRecommend(width - 50, height - ((y - 50) / mgrDirector.height) * height - 20);
};
