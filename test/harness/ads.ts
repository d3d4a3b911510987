import { vi } from 'vitest';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrShop } from '#game/manager/shop/mgrShop';
import type { DialogName } from '#game/registry';
import { ZuSdkManager } from '#zusdk/core/ZuSdkManager';
import type { ZuModuleZusdkDemo } from '#zusdk/modules/zusdkdemo/ZuModuleZusdkDemo';

/** No video is offered in this test. */
export const withoutVideos = () => {
  vi.spyOn(mgrAd, 'isAdEventHasChanceTrigger').mockReturnValue(false);
};

/** From here on the shop offers this whenever it offers something by itself. */
export const setOffer = (shopId: number, viewName: DialogName): void => {
  vi.spyOn(mgrShop, 'calcRouterTarget').mockReturnValue({ bTrigger: true, shopId, viewName });
};

/** The demo channel, which answers for the host. */
export const demoHost = () =>
  ZuSdkManager.getInstance().getModuleByName('ZuModuleZusdkDemo') as ZuModuleZusdkDemo;

/** How the videos of the demo channel come from now on. */
export const setAds = (mood: ZuModuleZusdkDemo['adMood']): void => {
  demoHost().adMood = mood;
};

/** A host that answers when the test says so: by default its latest request, with a video seen to its end. */
export const slowHost = () => {
  const requests: string[] = [];
  vi.spyOn(mgrSdk, 'openAdv').mockImplementation((_advId, userData) => void requests.push(userData!));
  const answer = (code: number | string = 1, request = requests.length - 1, msg = '') =>
    mgrSdk.dispatchCmd('/c/openAdvResult', { code, msg, userData: requests[request] });
  return { requests, answer };
};

/** The host lays a full-screen ad of its own over the game, without hiding the page. */
export const openHostAd = (): void => {
  const { answer } = slowHost();
  mgrAd.triggerAdEvent('int_result_dialog', null, true);
  answer();
};

/** The host tells that an ad has gone; `advId` 1 is the one over the whole screen. */
export const closeHostAd = (advId = 1): void =>
  mgrSdk.dispatchCmd('/c/closeAdvResult', { code: 1, advId, userData: '{}' });
