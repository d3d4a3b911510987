/*
 * Leaves the tap to `mgrSdk.openMoreWonderful`. The channel's leisure flag alone decides whether
 * the door shows.
 */
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import type { Door } from '../Door';

export default {
  icon: '2d/sticker/find-more',
  text: '更多',
  place: 'box',
  order: 5,
  open: () => mgrSdk.openMoreWonderful(),
  isShown: () => mgrChannel._isJumpLeisureEnabled,
} satisfies Door;
