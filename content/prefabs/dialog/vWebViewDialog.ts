/*
 * A dialog with the title for announcements, filled by a web page.
 */
import { dialog } from '../../kit';
import { webPage } from './parts/webPage';

export default dialog(
  { title: '公告', y: 130, h: 790 },
  webPage('CC_nodeWeb', { x: 62, y: 218, w: 452, h: 670 }),
);
