/**
 * Sample texts for a doubled reward; gain appears as "20 → 40".
 */
export default () => ({
  contentStr: '看视频得双倍',
  btnVideoStr: '双倍',
  btnRefuseStr: '单倍',
  gain: [20, 40],
});
