/**
 * Sample context that shows the reward tip for category 2.
 */
export default () => ({ categoryId: 2 });
