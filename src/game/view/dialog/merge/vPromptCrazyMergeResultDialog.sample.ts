/**
 * Supplies three rows with 3, 2 and 2 stars and a video button.
 */
export default () => ({ starArr: [3, 2, 2], bAd: true, btnStr: '再次开始' });
