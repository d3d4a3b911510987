/**
 * Sample context that shows the tip for suit 1001.
 */
export default () => ({ suitId: 1001 });
