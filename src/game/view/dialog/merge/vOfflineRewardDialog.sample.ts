/**
 * Supplies a reward of 12,340,000 for 7500 seconds away, below the six-hour mark.
 */
export default () => ({ amount: 12_340_000, time: 7500 });
