/**
 * Sample context: 18 of item 17, with 18 more on offer.
 */
export default () => ({ itemId: 17, amount: 18, adItemId: 17, adAmount: 18, bSuccess: true });
