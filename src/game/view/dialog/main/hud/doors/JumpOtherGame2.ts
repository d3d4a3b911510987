import { mgrChannel } from '#game/manager/core/mgrChannel';
import type { Door } from '../Door';

/** Holds the side drawer, which opens by its own handle. */
export default { open: () => {}, isShown: () => mgrChannel.canGameInterPush2() } satisfies Door;
