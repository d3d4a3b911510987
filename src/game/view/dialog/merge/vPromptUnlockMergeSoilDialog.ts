import { withPrefab } from '#zuframework/view/withPrefab';
import { MergePromptBase } from './MergePromptBase';

/** Offers one more cell. */
export class vPromptUnlockMergeSoilDialog extends withPrefab(
  MergePromptBase,
  'dialog/vPromptUnlockMergeSoilDialog',
) {}
