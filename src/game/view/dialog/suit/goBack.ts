import type { DialogBase } from '../../../../zuframework/view/DialogBase';
import { mgrDirector } from '../../../manager/core/mgrDirector';

/** To what lies below; to the main screen when a quest has put the page in its place. */
export const goBack = (page: DialogBase): void => {
  page.closeDialog();
  if (!mgrDirector.hasOpenDialog()) mgrDirector.warpDialogWithEffect('vHudDialog');
};
