/*
 * Offers a video with a yes and a no; text and both labels have names, so code can word the offer
 * anew.
 */
import { button, dialog, icon, layer, spot, text } from '../../kit';

export default dialog(
  { title: '提示', y: 338, h: 370, ribbon: 390, titled: { name: 'CC_nodeTitle' } },
  layer(
    { name: 'CC_nodeUIContentBase' },
    text('看一段视频吗？', 288, 496, 'body', { name: 'CC_labelContent', wrap: 400, size: 26 }),
    button('plain', 'l', '不用了', 178, 633, 200, { name: 'CC_buttonCancel', label: 'CC_labelButton1' }),
    button('free', 'l', '好的', 398, 633, 200, { name: 'CC_buttonVideo', label: 'CC_labelButton2' }),
    spot(472, 594, {}, icon('video', 472, 594, 40, { name: 'CC_nodeAdButtonFlag' })),
  ),
);
