/*
 * Opens the notice in a web view. Its address is read anew at each check and each tap, and the
 * door shows if `isHttps` accepts it.
 */
import { isHttps } from '#engine/http/http';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import type { Door } from '../Door';

const address = (): string => String(mgrSdk.getCopByKey('url_notice') ?? '');

export default {
  icon: '2d/sticker/notice',
  text: '公告',
  place: 'box',
  order: 4,
  open: () => mgrDirector.warpDialogWithSmallEffect('vWebViewDialog', { title: '公告', url: address() }),
  isShown: () => isHttps(address()),
} satisfies Door;
