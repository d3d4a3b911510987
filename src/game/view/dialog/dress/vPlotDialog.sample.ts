/**
 * Builds a new context for talk 1 on each call.
 */
export default () => ({ plotId: 1 });
