import { onTestFinished, vi } from 'vitest';
import { mgrAd } from '../../src/game/manager/ad/mgrAd';

/** No offer comes in between. */
export const withoutVideos = () => {
  const checks = [vi.spyOn(mgrAd, 'isAdEventHasChanceTrigger'), vi.spyOn(mgrAd, 'preCheckCanTriggerAdEvent')];
  for (const check of checks) check.mockReturnValue(false);
  onTestFinished(() => {
    for (const check of checks) check.mockRestore();
  });
};
