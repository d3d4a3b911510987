/*
 * Lets the player draw a random name and pick one of eight heads on a single panel, then confirm
 * both with one button.
 */
import { button, choice, frame, onRibbon, pin, portrait, round, screen, spot, text, title } from '../../kit';
import { nativeAd } from './parts/nativeAd';

const head = (n: number) => {
  // Four to a row: heads 1 and 5 stand at 129, heads 4 and 8 at 447, evenly around the middle at
  // 288.
  const x = 129 + ((n - 1) % 4) * 106;
  const y = n > 4 ? 656 : 550;
  // One portrait serves both states, so the sign of being chosen has to come from choice itself.
  // Only head 1 gets true below.
  const look = portrait(`head_${n}`, x, y, 94);
  return choice(`CC_toggleButtonHead${n}`, { x, y, w: 100, h: 100 }, [look], [look], n === 1);
};

/**
 * The panel itself is the screen's root, with its items set after the spread. The name and the
 * hint to draw one share the place 276, 354; the hint starts hidden.
 */
export default screen({
  ...frame('panel', 38, 190, 500, 650, { name: 'CC_nodeContentUI', on: [{ type: 'TouchBlocker' }] }),
  items: [
    pin(
      0.5,
      0,
      title('角色取名', 162, 340),
      text('选择名字', 80, 292, 'head', { al: 'l', size: 27 }),
      // a ribbon, as a text field would invite typing, and names are only drawn
      frame('ribbon-lilac', 62, 316, 362, 96),
      text('昵称：', 116, 354, 'body', { al: 'l', size: 21, fill: '#FFFFFF' }),
      text('', 276, 354, 'title', { name: 'CC_labelName', size: 30, max: 176, ...onRibbon('ribbon-lilac') }),
      text('请随机一个名字', 276, 354, 'body', {
        name: 'CC_labelDisplay',
        fill: '#FFFFFF',
        max: 176,
        hidden: true,
      }),
      spot(
        466,
        354,
        { name: 'CC_nodeRandom' },
        round('refresh', 466, 354, { name: 'CC_buttonRandom' }),
        text('换一个', 466, 401, 'label'),
      ),
      text('不喜欢？点“换一个”，名字多着呢', 82, 430, 'note', { al: 'l', max: 330 }),
      text('选择头像', 80, 472, 'head', { al: 'l', size: 27 }),
      [1, 2, 3, 4, 5, 6, 7, 8].map(head),
      button('main', 'l', '选好了', 288, 772, 250, { name: 'CC_buttonConfrim' }),
    ),
    pin(0.5, 1, nativeAd(68, 666)),
  ],
});
