import { box, button, dialog, frame, icon, spot, sticker, text } from '../../kit';

const FACE = { x: 288, y: 402, s: 212 };

export default dialog(
  { title: '卖个萌？', y: 268, h: 500, ribbon: 330, close: false },
  frame('glow-rose', 108, 262, 360, 300),
  frame('round-white', FACE.x - 118, FACE.y - 118, 236, 252),
  box(
    FACE.x - FACE.s / 2,
    FACE.y - FACE.s / 2,
    FACE.s,
    FACE.s,
    { on: [{ type: 'Mask', shape: 'ellipse' }] },
    frame('well', FACE.x - 120, FACE.y - 120, 240, 240),
    spot(FACE.x, 1090, { name: 'CC_nodeAvatar', scale: 0.92 }),
  ),
  sticker('like', 176, 334, 54, { rot: -14 }),
  sticker('like', 408, 470, 42, { rot: 12 }),
  text('+10分', 288, 556, 'number-l'),
  text('看一段视频，评委心都化了', 288, 606, 'note', { size: 22 }),
  button('plain', 'l', '不卖萌', 178, 688, 200, { name: 'CC_buttonClose', label: 'CC_labelButton1' }),
  button('free', 'l', '卖萌', 398, 688, 200, { name: 'CC_buttonVideo', label: 'CC_labelButton2' }),
  spot(472, 650, {}, icon('video', 472, 650, 40, { name: 'CC_nodeAdButtonFlag' })),
);
