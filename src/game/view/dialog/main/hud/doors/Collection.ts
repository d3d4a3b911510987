import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrCollection } from '#game/manager/merge/mgrCollection';
import { type Door, openOverHud } from '../Door';

export default {
  icon: '2d/sticker/collection',
  text: '收藏',
  place: 'right',
  order: 4,
  open(hud): void {
    mgrStatics.statisCommonEvent(108004, [0]);
    openOverHud(hud, 'vCollectionDialog');
  },
  dot: () => mgrCollection.isContainBadge(),
} satisfies Door;
