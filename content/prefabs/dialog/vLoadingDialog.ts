/*
 * Shows the background, the logo and the progress while the game loads, with a last layer on top
 * that asks for a tap and starts hidden.
 */
import { bar, blank, dim, frame, layer, pin, row, screen, spot, sticker, tap, text } from '../../kit';

/**
 * The line breaks are part of the text, so indenting these lines would put spaces on the screen.
 */
const advice = `《健康游戏忠告》
抵制不良游戏，拒绝盗版游戏。注意自我保护，
谨防受骗上当。适度游戏益脑，沉迷游戏伤身。
合理安排时间，享受健康生活。`;

/**
 * One label for each character, with the percent sign as number 4. The row places them, so x is 0.
 */
const digit = (n: number, string: string) =>
  text(string, 0, 842, 'label', { name: `CC_labelProgressPercent${n}`, size: 30, a: 0 });

/**
 * The background is 96 wider at each side and 64 higher at each end than the field, which leaves a
 * margin for other screen shapes. Logo and age mark are both pinned at 0.3, so they keep their
 * distance.
 */
export default screen(
  dim(0, { name: 'CC_nodeBigBg', color: '#D9C8FF' }, blank(-96, -64, 768, 1152, { name: 'CC_spriteBg' })),
  spot(288, 852, { name: 'CC_nodeSpine' }),
  pin(0.5, 0.3, {
    ...blank(14, 44, 548, 191, { name: 'CC_spriteLogo' }),
    items: [
      frame('ribbon-gold', 143, 210, 290, 74),
      text('和苏小汐一起出道', 288, 239, 'button-m', { c: 'main', size: 23 }),
    ],
  }),
  layer({ name: 'CC_nodeContentBg' }),
  pin(
    0.5,
    1,
    layer(
      { name: 'CC_nodeLoadPerformance' },
      text('准备中', 60, 842, 'label', { name: 'CC_labelProcess', al: 'l', size: 26 }),
      row(396, 826, 120, 48, { align: 'end' }, digit(1, '1'), digit(2, '9'), digit(3, '9'), digit(4, '%')),
      bar(48, 866, 480, { name: 'CC_progressBar', h: 34 }, sticker('part-hairdeco', 523, 883, 56)),
    ),
    text(advice, 288, 964, 'note', { lh: 1.3 }),
    text('', 288, 800, 'note', { name: 'CC_nodeGameInfo', a: 0 }),
  ),
  pin(
    0,
    0.3,
    tap(
      frame('card', 14, 262, 76, 92),
      { name: 'CC_buttonAgeTip', hidden: true },
      text('8+', 52, 292, 'head', { size: 32, fill: '#E0407E' }),
      text('适龄', 52, 326, 'note', { fill: '#5B2A56' }),
    ),
  ),
  layer(
    { name: 'CC_nodeMask', hidden: true },
    pin(0.5, 1, text('点击屏幕，开始游戏', 288, 850, 'label', { name: 'CC_nodeWordTip', size: 30 })),
  ),
);
