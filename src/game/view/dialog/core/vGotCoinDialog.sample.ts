/**
 * Gives the coin dialog a sample context with a seven-digit amount of item 2.
 */
export default () => ({ itemId: 2, amount: 1234567 });
