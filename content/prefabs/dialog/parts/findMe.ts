import { dialog, type Item, picture, text } from '../../../kit';

/** Shows where a host keeps the games that were played lately. */
export const findMe = (drawing: string, hint: string): Item =>
  dialog(
    { title: '快速找到我', y: 172, h: 650, w: 510, ribbon: 380, titled: { name: 'CC_nodeTitle' } },
    picture(`2d/findme/${drawing}`, 68, 252, 440, 452),
    text(hint, 288, 748, 'body', { wrap: 440, size: 23 }),
  );
