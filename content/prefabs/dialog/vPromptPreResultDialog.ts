/*
 * Offers ten more points for a video before the result is told. There is no close cross, so the
 * way out is the plain button.
 */
import { button, dialog, frame, icon, photo, spot, sticker, text } from '../../kit';

const PHOTO = { x: 158, y: 318, w: 260, h: 210 };

/**
 * Her origin is at 1024, far below the photo's edge at 528, so the photo shows just her upper
 * part.
 */
export default dialog(
  { title: '卖个萌？', y: 238, h: 546, ribbon: 330, close: false },
  frame('glow-rose', 68, 268, 440, 320),
  photo(PHOTO, frame('rays', 88, 218, 400, 400), spot(266, 1024, { name: 'CC_nodeAvatar', scale: 0.8 })),
  sticker('love-letter', 148, 352, 58, { rot: -14 }),
  sticker('甜美', 428, 500, 50, { rot: 12 }),
  text('+10分', 288, 578, 'number-l'),
  text('看一段视频，评委心都化了', 288, 628, 'note', { size: 22 }),
  button('plain', 'l', '不卖萌', 178, 706, 200, { name: 'CC_buttonClose', label: 'CC_labelButton1' }),
  button('free', 'l', '卖萌', 398, 706, 200, { name: 'CC_buttonVideo', label: 'CC_labelButton2' }),
  spot(472, 668, {}, icon('video', 472, 668, 40, { name: 'CC_nodeAdButtonFlag' })),
);
