/**
 * Two answers, so the first two buttons are shown.
 */
export default () => ({ title: '提示', content: '成功提交设计方案', btnTexts: ['不了', '好的'] });
