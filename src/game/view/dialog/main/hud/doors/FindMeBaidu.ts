/*
 * Has no `place`, so `make` takes the button that the hud already has.
 */
import { mgrChannel } from '../../../../../manager/core/mgrChannel';
import { type Door, openOverHud } from '../Door';

export default {
  open: (hud) => openOverHud(hud, 'vFindMeBaiduDialog'),
  isShown: () => mgrChannel._isSupportFindMinigames && mgrChannel.isChannelBaidu(),
} satisfies Door;
