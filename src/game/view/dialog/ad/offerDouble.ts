import type { Wish } from '#game/manager/ad/events/VideoRequest';
import type { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrDirector } from '#game/manager/core/mgrDirector';

/** Offers something twice for a video. If no video can be had, `takeOnce` runs at once. */
export const offerDouble = (video: VideoOffer, wish: Wish, takeOnce: () => void, bWanted = true): void => {
  if (!video.show(bWanted)) {
    takeOnce();
    return;
  }
  video.report();
  mgrDirector.warpDialogWithSmallEffect('vPromptAdDialog', {
    contentStr: '看视频双倍获取',
    btnVideoStr: '双倍',
    btnRefuseStr: '单倍',
    fOnClickVideo: () => video.ask(wish),
    fOnClickRefused: takeOnce,
  });
};
