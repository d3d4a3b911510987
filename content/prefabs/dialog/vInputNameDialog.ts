import { box, button, choice, frame, pin, portrait, round, screen, spot, text, title } from '../../kit';
import { nativeAd } from './parts/nativeAd';

const head = (n: number) => {
  const x = 129 + ((n - 1) % 4) * 106;
  const y = n > 4 ? 642 : 536;
  const look = portrait(`head_${n}`, x, y, 94);
  return choice(`CC_toggleButtonHead${n}`, { x, y, w: 100, h: 100 }, [look], [look], n === 1);
};

export default screen({
  ...frame('panel', 38, 190, 500, 650, { name: 'CC_nodeContentUI', on: [{ type: 'TouchBlocker' }] }),
  items: [
    pin(
      0.5,
      0,
      title('角色取名', 162, 340),
      text('选择名字', 80, 292, 'head', { al: 'l', size: 27 }),
      box(
        78,
        316,
        340,
        64,
        {},
        frame('field', 78, 316, 340, 64),
        text('昵称：', 98, 348, 'body', { al: 'l', fill: '#8F5F8B' }),
        text('', 166, 348, 'strong', { name: 'CC_labelName', al: 'l', max: 236 }),
        text('请随机一个名字', 166, 348, 'body', {
          name: 'CC_labelDisplay',
          al: 'l',
          fill: '#B894B4',
          max: 236,
          hidden: true,
        }),
      ),
      spot(462, 348, { name: 'CC_nodeRandom' }, round('refresh', 462, 348, { name: 'CC_buttonRandom' })),
      text('可输入中英文或数字，长度不超过8个字符', 82, 404, 'note', { al: 'l', max: 410 }),
      text('选择头像', 80, 456, 'head', { al: 'l', size: 27 }),
      [1, 2, 3, 4, 5, 6, 7, 8].map(head),
      button('main', 'l', '选好了', 288, 764, 250, { name: 'CC_buttonConfrim' }),
    ),
    pin(0.5, 1, nativeAd(68, 666)),
  ],
});
