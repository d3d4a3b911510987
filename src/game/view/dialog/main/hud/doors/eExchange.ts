/*
 * Describes the box door to the code dialog, whose name serves both to open it and to ask
 * `isPlaceOpen` whether the door shows.
 */
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { isPlaceOpen } from '#game/manager/main/places';
import type { Door } from '../Door';

/** The name is spelled like its button's, `CC_buttoneExchange`. */
export default {
  icon: '2d/sticker/exchange-code',
  text: '兑换',
  place: 'box',
  order: 8,
  open: () => mgrDirector.warpDialogWithSmallEffect('vOpCdkDialog'),
  isShown: () => isPlaceOpen('vOpCdkDialog'),
} satisfies Door;
