import { mgrChannel } from '../../../../../manager/core/mgrChannel';
import { mgrSdk } from '../../../../../manager/core/mgrSdk';
import type { Door } from '../Door';

export default {
  open: () => mgrSdk.openChannelMoreGameBox(),
  isShown: () =>
    mgrChannel._isSupportChannelMoreGameBox && mgrSdk.getCopNumberValueByKey('b_more_game_box') === 1,
} satisfies Door;
