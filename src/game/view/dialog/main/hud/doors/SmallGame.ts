import { type Door, nameFirst } from '../Door';
import { goToTown, TOWN } from '../goToTown';

export default { view: TOWN, open: (hud) => nameFirst(hud, () => goToTown(hud)) } satisfies Door;
