import { mgrDirector } from '../../../../../manager/core/mgrDirector';
import { mgrSdk } from '../../../../../manager/core/mgrSdk';
import type { Door } from '../Door';

export default {
  open: () => mgrDirector.openDialog('vConcertPosterDialog'),
  isShown: () => mgrSdk.getCopNumberValueByKey('b_show_concert') === 1,
} satisfies Door;
