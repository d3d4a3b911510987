import { mgrStatics } from '../../../../../manager/core/mgrStatics';
import { FREE_STAGE_ID, mgrStage } from '../../../../../manager/dress/mgrStage';
import type { Door } from '../Door';

export default {
  open(): void {
    mgrStatics.statisCommonEvent(47022, [6]);
    mgrStage.beginStage(FREE_STAGE_ID);
  },
} satisfies Door;
