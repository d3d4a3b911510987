import { mgrDirector } from '../../../../../manager/core/mgrDirector';
import type { Door } from '../Door';

export default { open: () => mgrDirector.openDialog('vSuitPropagateCardDialog') } satisfies Door;
