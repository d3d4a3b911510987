import { blank, button, frame, screen, text, title } from '../../kit';

export default screen(
  frame('rays', -32, 96, 640, 640, { a: 0.95 }),
  frame('glow-gold', 38, 166, 500, 500, { a: 0.9 }),
  title('恭喜获得', 120, 430),
  frame('slot-5', 168, 268, 240, 264),
  blank(196, 298, 184, 184, { name: 'CC_spriteIcon' }),
  text('', 288, 575, 'title', { name: 'CC_labelName', size: 44, max: 480 }),
  text('', 288, 634, 'label', { name: 'CC_labelAmount', size: 32 }),
  text('', 288, 700, 'body', { name: 'CC_labelDesc', wrap: 440, fill: '#FFFFFF' }),
  button('main', 'l', '收下', 288, 800, 260, { name: 'CC_buttonOk', label: 'CC_labelButtonOk' }),
);
