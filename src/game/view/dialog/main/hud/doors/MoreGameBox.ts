/*
 * Opens the channel's own box of games. The channel must support it, and `b_more_game_box` must be
 * exactly 1.
 */
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import type { Door } from '../Door';

export default {
  icon: '2d/sticker/game-box',
  text: '游戏',
  place: 'box',
  order: 6,
  open: () => mgrSdk.openChannelMoreGameBox(),
  isShown: () =>
    mgrChannel._isSupportChannelMoreGameBox && mgrSdk.getCopNumberValueByKey('b_more_game_box') === 1,
} satisfies Door;
