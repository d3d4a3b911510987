/*
 * A web page on a full screen. The sky stops touches, and panel and page both grow in height, so
 * they stay aligned.
 */
import { back, bg, frame, pin, screen, title } from '../../kit';
import { webPage } from '../dialog/parts/webPage';

export default screen(
  bg('sky', { on: [{ type: 'TouchBlocker' }] }),
  frame('panel-plain', 14, 118, 548, 892, { grow: 'h' }),
  webPage('CC_layoutWebView', { x: 32, y: 138, w: 512, h: 844 }, 'h'),
  pin(0.5, 0, title('提示', 14, 320)),
  back({ name: 'CC_buttonClose' }),
);
