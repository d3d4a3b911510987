/**
 * Gives the clothes dialog a sample context with one piece, item 12014.
 */
export default () => ({ itemId: 12014, amount: 1 });
