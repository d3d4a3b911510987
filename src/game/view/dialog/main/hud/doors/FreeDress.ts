import { mgrSound } from '../../../../../manager/core/mgrSound';
import { mgrStatics } from '../../../../../manager/core/mgrStatics';
import { FREE_STAGE_ID, mgrStage } from '../../../../../manager/dress/mgrStage';
import type { Door } from '../Door';

/** Of the dressing room. */
const MUSIC = 7;

export default {
  open(): void {
    mgrStatics.statisCommonEvent(47022, [6]);
    mgrSound.play(MUSIC);
    mgrStage.beginStage(FREE_STAGE_ID);
  },
} satisfies Door;
