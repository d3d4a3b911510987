/*
 * Offers to install a shortcut on the desktop, as long as the channel supports it and its reward
 * has not been taken.
 */
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { Door } from '../Door';

const ICON = { url: '2d/icon/icon_rmb_hd', scale: 0.3 };

export default {
  icon: '2d/sticker/shortcut',
  text: '桌面',
  place: 'box',
  order: 2,
  /** A small diamond says what the shortcut pays. */
  bind(_hud, button): void {
    // `bindDoors` calls this once for the button, so later refreshes don't put a second diamond on
    // it.
    mgrTip.setIconBadgeValue(button, mgrDirector.createSpriteNode(ICON.url), 1, 0, 0, ICON.scale);
  },
  open: () => mgrSdk.installShortcut(),
  isShown: () => mgrChannel._isSupportInstallShortcut && !mgrChannel.isTakedInstallShortCutReward(),
} satisfies Door;
