import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { DialogBase } from '#zuframework/view/DialogBase';

/** Closes a page. When a quest has opened it in place of the main screen, that comes back. */
export const goBack = (page: DialogBase): void => {
  page.closeDialog();
  if (!mgrDirector.hasOpenDialog()) mgrDirector.goHome();
};
