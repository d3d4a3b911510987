/*
 * Opens the Hallowmas game's confirm dialog from a door that sways sideways.
 */
import { hallowmas } from '#game/manager/activity/hallowmas';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import type { Door } from '../Door';

const ENTERED = 8005;
const HALLOWEEN = 1;

export default {
  icon: '2d/sticker/halloween',
  text: '万圣节',
  place: 'leftLow',
  order: 1,
  // `showDoor` calls this the first time the door shows, so hiding and showing it again doesn't
  // add a second sway.
  arrive: (button) => mgrEffect.easeLeftRightFlutter(button, null, 2.5, 30),
  open(): void {
    mgrStatics.statisCommonEvent(ENTERED, [0]);
    mgrDirector.warpDialogWithSmallEffect('vOpHallowmasGameConfirmDialog');
  },
  // Both must hold: with the activity chosen but no part missing, the door is gone.
  isShown: () =>
    mgrSdk.getCopNumberValueByKey('s_activity_choose') === HALLOWEEN && hallowmas.missingParts().length > 0,
} satisfies Door;
