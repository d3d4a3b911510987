import { mgrDirector } from '../../../../../manager/core/mgrDirector';
import { mgrDebug } from '../../../../../manager/dev/mgrDebug';
import { registerTestViews } from '../../../../../testDoor';
import type { Door } from '../Door';

export default {
  open(): void {
    // builds for players leave this out, and with it all views for testers
    if (import.meta.env.DEV)
      void registerTestViews().then(() => mgrDirector.warpDialogWithEffect('vDevTestDialog'));
  },
  isShown: () => mgrDebug.bDeveloperMode,
} satisfies Door;
