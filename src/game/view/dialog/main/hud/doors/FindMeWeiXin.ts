import { mgrChannel } from '../../../../../manager/core/mgrChannel';
import { type Door, openOverHud } from '../Door';

export default {
  open: (hud) => openOverHud(hud, 'vFindMeWechatDialog'),
  isShown: () => mgrChannel._isSupportFindMinigames && mgrChannel.isChannelWeixin(),
} satisfies Door;
