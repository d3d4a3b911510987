import { withPrefab } from '#zuframework/view/withPrefab';
import { AwardPreviewBase } from './AwardPreviewBase';

/** What the concert's wheel has to give. */
export class vConcertAwardPreviewDialog extends withPrefab(
  AwardPreviewBase,
  'dialog/vConcertAwardPreviewDialog',
) {
  protected readonly suitId = 3013;
}
