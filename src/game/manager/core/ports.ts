import type { AdEventId } from '#content';
/** What core needs from features, which it must not import. Each feature puts in its function when its module loads. */
export const corePorts = {
  /** Gold that the merge boards earn in a second. */
  income: (): number => 0,
  /** Whether a feature may offer that video now. */
  canOfferVideo: (_adEventId: AdEventId): boolean => false,
  /** Whether an ad of the host's own lies over the whole game. */
  isUnderAd: (): boolean => false,
  /** The height that a banner takes at the bottom of the screen, and whether one is shown. */
  banner: (): { height: number; bShown: boolean } => ({ height: 0, bShown: false }),
};
