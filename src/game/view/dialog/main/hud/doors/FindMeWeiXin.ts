/*
 * Shows on WeChat if finding mini-games is supported. Unlike the Toutiao door, it opens its dialog
 * through the director.
 */
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { Door } from '../Door';

export default {
  icon: '2d/sticker/find-me',
  text: '找到我',
  place: 'box',
  order: 1,
  open: () => mgrDirector.warpDialogWithSmallEffect('vFindMeWechatDialog'),
  isShown: () => mgrChannel._isSupportFindMinigames && mgrChannel.isChannelWeixin(),
} satisfies Door;
