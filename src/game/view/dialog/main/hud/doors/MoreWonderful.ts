import { mgrChannel } from '../../../../../manager/core/mgrChannel';
import { mgrSdk } from '../../../../../manager/core/mgrSdk';
import type { Door } from '../Door';

export default {
  open: () => mgrSdk.openMoreWonderful(),
  isShown: () => mgrChannel._isJumpLeisureEnabled,
} satisfies Door;
