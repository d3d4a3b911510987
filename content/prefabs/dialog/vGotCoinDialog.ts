/*
 * The won-item screen set up for coins, with two more buttons that start hidden. They lie at the
 * height of the confirm button and overlap it, so they can't be shown together with it.
 */
import { button } from '../../kit';
import { got } from './parts/got';

export default got({
  y: 392,
  w: 280,
  h: 290,
  icon: 168,
  iconY: 366,
  name: 590,
  desc: 660,
  below: [
    button('plain', 'l', '关闭', 168, 838, 170, { name: 'CC_buttonClose2', hidden: true }),
    button('free', 'l', '免费', 378, 838, 220, {
      name: 'CC_buttonVideo',
      label: 'CC_labelButtonVideo',
      icon: 'CC_nodeAdButtonFlag',
      hidden: true,
      picture: 'video',
    }),
  ],
});
