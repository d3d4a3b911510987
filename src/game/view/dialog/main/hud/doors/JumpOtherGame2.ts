import { mgrChannel } from '#game/manager/core/mgrChannel';
import type { Door } from '../Door';

/** The side drawer, which has a handle of its own. */
export default { open: () => {}, isShown: () => mgrChannel.canGameInterPush2() } satisfies Door;
