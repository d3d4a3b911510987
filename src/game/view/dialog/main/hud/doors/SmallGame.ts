import { nameFirst } from '../../../../../manager/core/player/nameFirst';
import type { Door } from '../Door';
import { goToTown } from '../goToTown';

export default { open: (hud) => nameFirst(hud, () => goToTown(hud)) } satisfies Door;
