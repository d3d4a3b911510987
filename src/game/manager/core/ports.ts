/** What core asks of features without knowing them. Each fills in its own when its module loads. */
export const corePorts = {
  /** Gold that the merge boards earn in a second. */
  income: (): number => 0,
  /** Whether a feature may offer that video now. */
  canOfferVideo: (_adEventId: string): boolean => false,
  /** The room that a banner takes at the foot of the screen, and whether one stands there. */
  banner: (): { height: number; bShown: boolean } => ({ height: 0, bShown: false }),
};
