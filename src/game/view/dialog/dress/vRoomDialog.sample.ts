/**
 * Builds a new context at each call, set to stage 1.
 */
export default () => ({ stageId: 1 });
