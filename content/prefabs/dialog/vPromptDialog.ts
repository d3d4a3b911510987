/*
 * A general question box, with its answer buttons taken from a shared part.
 */
import { dialog, icon, layer, row, spot, text } from '../../kit';
import { answers } from './parts/answers';

/**
 * The title, the gift icon and its number start hidden. They share a row, so whichever are shown
 * close up with a gap of 8.
 */
export default dialog(
  { title: '提示', y: 338, h: 370, ribbon: 390, titled: { name: 'CC_nodeTitle' } },
  layer(
    { name: 'CC_nodeUIContentBase' },
    text('内容', 288, 496, 'body', { name: 'CC_labelContent', wrap: 420, size: 26 }),
    row(
      68,
      530,
      440,
      40,
      { gap: 8 },
      text('成功开启了新直播', 0, 550, 'strong', { name: 'CC_labelPvpTitle', hidden: true }),
      icon('like', 22, 550, 36, { name: 'CC_spriteGiftIcon', hidden: true }),
      text('0', 0, 550, 'number', { name: 'CC_labelGiftNum', hidden: true }),
    ),
    answers(
      633,
      ['取消', '确定', '返回'],
      spot(454, 594, { name: 'CC_nodeAdButtonFlag', hidden: true }, icon('video', 454, 594, 40)),
    ),
  ),
);
