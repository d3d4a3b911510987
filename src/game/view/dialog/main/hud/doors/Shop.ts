import { mgrStatics } from '../../../../../manager/core/mgrStatics';
import { type Door, openOverHud } from '../Door';

export default {
  open(hud): void {
    mgrStatics.statisCommonEvent(108003, [0]);
    openOverHud(hud, 'vMallDialog');
  },
} satisfies Door;
