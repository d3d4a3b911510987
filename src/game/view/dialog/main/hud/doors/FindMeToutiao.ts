/*
 * Shows on Toutiao if finding mini-games is supported, and opens its dialog through `openOverHud`.
 */
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { type Door, openOverHud } from '../Door';

export default {
  icon: '2d/sticker/find-me',
  text: '找到我',
  place: 'box',
  order: 1,
  open: (hud) => openOverHud(hud, 'vFindMeToutiaoDialog'),
  isShown: () => mgrChannel._isSupportFindMinigames && mgrChannel.isChannelPlatformToutiao(),
} satisfies Door;
