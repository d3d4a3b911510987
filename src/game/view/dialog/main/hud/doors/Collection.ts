import { mgrStatics } from '../../../../../manager/core/mgrStatics';
import { mgrCollection } from '../../../../../manager/merge/mgrCollection';
import { type Door, openOverHud } from '../Door';

export default {
  open(hud): void {
    mgrStatics.statisCommonEvent(108004, [0]);
    openOverHud(hud, 'vCollectionDialog');
  },
  dot: () => mgrCollection.isContainBadge(),
} satisfies Door;
