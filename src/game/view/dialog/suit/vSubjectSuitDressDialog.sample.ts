/**
 * Sample context that opens the suit dialog on category 3.
 */
export default () => ({ category: 3 });
