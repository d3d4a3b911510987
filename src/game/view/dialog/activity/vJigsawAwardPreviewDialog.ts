import { withPrefab } from '#zuframework/view/withPrefab';
import { AwardPreviewBase } from './AwardPreviewBase';

declare global {
  interface Messages {
    MSG_RESUME_JIGSAW_COUNT_DOWN: void;
  }
}

/** What the jigsaw has to give; its clock stands still meanwhile. */
export class vJigsawAwardPreviewDialog extends withPrefab(
  AwardPreviewBase,
  'dialog/vJigsawAwardPreviewDialog',
) {
  protected readonly suitId = 1017;

  override onDestroy(): void {
    super.onDestroy();
    this.sendMsg('MSG_RESUME_JIGSAW_COUNT_DOWN');
  }
}
