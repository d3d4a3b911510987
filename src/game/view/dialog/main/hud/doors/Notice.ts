import { isHttps } from '#engine/http/http';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { type Door, openOverHud } from '../Door';

const address = (): string => String(mgrSdk.getCopByKey('url_notice') ?? '');

export default {
  icon: '2d/sticker/notice',
  text: '公告',
  place: 'box',
  order: 4,
  open: (hud) => openOverHud(hud, 'vWebViewDialog', { title: '公告', url: address() }),
  isShown: () => isHttps(address()),
} satisfies Door;
