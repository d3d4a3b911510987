/*
 * Goes to the town by way of `nameFirst`; `goToTown` also gets the tapped button.
 */
import { nameFirst } from '#game/manager/core/player/nameFirst';
import type { Door } from '../Door';
import { goToTown } from '../goToTown';

export default {
  icon: '2d/sticker/small-game',
  text: '小游戏',
  place: 'rightLow',
  order: 2,
  open: (hud, button) => nameFirst(hud, () => goToTown(hud, button)),
} satisfies Door;
