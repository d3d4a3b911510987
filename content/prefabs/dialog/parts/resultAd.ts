import { blank, box, button, close, frame, text } from '../../../kit';

/** A native ad above the buttons of a result screen. Code shows it when the host has ads. */
export const resultAd = box(
  38,
  640,
  500,
  150,
  { name: 'CC_nodeNativeAd', hidden: true },
  frame('panel-plain', 38, 640, 500, 150),
  text('广告', 84, 664, 'note'),
  box(
    38,
    640,
    500,
    150,
    { name: 'CC_nodeNativeAdContent' },
    blank(58, 682, 84, 84, { name: 'CC_spriteIconNative' }),
    text('', 156, 700, 'strong', { name: 'CC_labelTitleNative', al: 'l', max: 190 }),
    text('', 156, 740, 'note', { name: 'CC_labelDescNative', al: 'l', max: 190 }),
  ),
  text('广告数据准备中', 220, 720, 'note', { name: 'CC_nodeNativeReadying' }),
  button('plain', 'm', '查看详情', 444, 722, 160, {
    name: 'CC_buttonGoNative',
    label: 'CC_labelTargetTitleNative',
  }),
  close(538, 640, { name: 'CC_buttonCloseNative' }),
);
