import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { DialogBase } from '#zuframework/view/DialogBase';

/** To what lies below; to the main screen when a quest has put the page in its place. */
export const goBack = (page: DialogBase): void => {
  page.closeDialog();
  if (!mgrDirector.hasOpenDialog()) mgrDirector.warpDialogWithEffect('vHudDialog');
};
