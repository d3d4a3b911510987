import { box, frame, type Items, type More, text } from '../../../kit';
import { gugu } from '../../../kit/quests';

/** A web page in a node called `name`. Until it has loaded, or if there is none, 咕咕 and a text show instead. */
export const webPage = (
  name: string,
  { x, y, w, h }: { x: number; y: number; w: number; h: number },
  grow?: More['grow'],
): Items => [
  frame('well', x, y, w, h, { grow }),
  gugu(x + w / 2, y + h / 2, 0.8, 'notice', 'talk'),
  text('页面正在赶来…', x + w / 2, y + h / 2 + 50, 'body', { name: 'CC_labelTip', wrap: w - 80 }),
  box(x + 12, y + 12, w - 24, h - 24, {
    name,
    grow,
    on: [{ type: 'WebView' }, { type: 'WebViewController', webView: `node:${name}` }],
  }),
];
