import { nameFirst } from '../../../../../manager/core/player/nameFirst';
import type { Door } from '../Door';
import { goToTown, TOWN } from '../goToTown';

export default { view: TOWN, open: (hud) => nameFirst(hud, () => goToTown(hud)) } satisfies Door;
