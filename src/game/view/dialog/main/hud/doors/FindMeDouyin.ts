import { mgrChannel } from '../../../../../manager/core/mgrChannel';
import { type Door, openOverHud } from '../Door';

export default {
  open: (hud) => openOverHud(hud, 'vFindMeDouyinDialog'),
  isShown: () => mgrChannel._isSupportFindMinigames && mgrChannel.isChannelPlatformDouyin(),
} satisfies Door;
