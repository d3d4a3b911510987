import { dialog, type Item, picture, text } from '../../../kit';

/** Explains where the host's app lists recently played games, so that players find the way back. */
export const findMe = (drawing: string, hint: string): Item =>
  dialog(
    { title: '快速找到我', y: 172, h: 650, w: 510, ribbon: 380, titled: { name: 'CC_nodeTitle' } },
    picture(`2d/findme/${drawing}`, 68, 252, 440, 452),
    text(hint, 288, 748, 'body', { wrap: 440, size: 23 }),
  );
