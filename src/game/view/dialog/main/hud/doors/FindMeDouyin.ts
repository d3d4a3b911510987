/*
 * Shares its picture, text and order in the box with its siblings for other channels; the channel
 * check lets this one show on Douyin.
 */
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { Door } from '../Door';

export default {
  icon: '2d/sticker/find-me',
  text: '找到我',
  place: 'box',
  order: 1,
  open: () => mgrDirector.warpDialogWithSmallEffect('vFindMeDouyinDialog'),
  isShown: () => mgrChannel._isSupportFindMinigames && mgrChannel.isChannelPlatformDouyin(),
} satisfies Door;
