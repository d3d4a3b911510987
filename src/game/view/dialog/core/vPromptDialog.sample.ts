/**
 * Gives a two-answer question without callbacks, so either answer just closes the dialog.
 */
export default () => ({
  title: '提示',
  content: '花费 60 钻石\n兑换一小时收益吗？',
  btnTexts: ['不了', '兑换'],
});
