import { onTestFinished, vi } from 'vitest';
import { mgrAd } from '../../src/game/manager/ad/mgrAd';

/** No offer comes in between. */
export const withoutVideos = () => {
  const check = vi.spyOn(mgrAd, 'isAdEventHasChanceTrigger').mockReturnValue(false);
  onTestFinished(() => check.mockRestore());
};
