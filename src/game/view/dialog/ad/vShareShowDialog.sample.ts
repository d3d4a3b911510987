/**
 * Supplies a context with the reward on, so the dialog shows its reward text.
 */
export default () => ({ bReward: true });
