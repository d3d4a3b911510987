import { frame, icon, piece, row, spot, text } from '../../kit';

export default piece(
  548,
  224,
  frame('bubble-left', 112, 0, 436, 202),
  text('', 330, 80, 'body', { name: 'CC_labelContent', wrap: 380, size: 26 }),
  spot(64, 222, { name: 'CC_nodeSpine' }),
  row(
    380,
    140,
    150,
    30,
    { name: 'CC_nodeArrow', gap: 4, align: 'end' },
    text('点一下继续', 0, 155, 'note'),
    icon('hand', 0, 155, 26),
  ),
);
