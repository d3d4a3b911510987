import { mgrStatics } from '#game/manager/core/mgrStatics';
import { type Door, openOverHud } from '../Door';

export default {
  icon: '2d/sticker/shop',
  text: '商城',
  place: 'right',
  order: 3,
  open(hud): void {
    mgrStatics.statisCommonEvent(108003, [0]);
    openOverHud(hud, 'vMallDialog');
  },
} satisfies Door;
