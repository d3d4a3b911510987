export default () => ({ itemId: 503, amount: 1 });
