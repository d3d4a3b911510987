/*
 * Opens the settings from the hud's own button, without any condition.
 */
import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { Door } from '../Door';

export default { open: () => mgrDirector.warpDialogWithSmallEffect('vSettingDialog') } satisfies Door;
