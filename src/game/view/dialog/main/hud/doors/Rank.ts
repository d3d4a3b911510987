import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { type Door, openOverHud } from '../Door';

export default {
  icon: '2d/sticker/rank',
  text: '排行',
  place: 'right',
  order: 2,
  open(hud): void {
    mgrStatics.statisCommonEvent(108002, [0]);
    openOverHud(hud, 'vHudRankDialog', { bDirectClose: true });
  },
  isShown: () => mgrChannel.isRankEnabled(),
} satisfies Door;
