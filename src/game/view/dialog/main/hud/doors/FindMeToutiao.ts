import { mgrChannel } from '../../../../../manager/core/mgrChannel';
import { type Door, openOverHud } from '../Door';

export default {
  open: (hud) => openOverHud(hud, 'vFindMeToutiaoDialog'),
  isShown: () => mgrChannel._isSupportFindMinigames && mgrChannel.isChannelPlatformToutiao(),
} satisfies Door;
