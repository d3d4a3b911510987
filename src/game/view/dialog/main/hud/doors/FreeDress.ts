/*
 * Reports the visit, changes the music and begins the free stage, with no dialog between. Without
 * `isShown` the door counts as shown at each refresh.
 */
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { FREE_STAGE_ID, mgrStage } from '#game/manager/dress/mgrStage';
import type { Door } from '../Door';

/** The music of the dressing room. */
const MUSIC = 7;

export default {
  icon: '2d/sticker/free-dress',
  text: '搭配',
  place: 'rightLow',
  order: 1,
  open(): void {
    mgrStatics.statisCommonEvent(mgrStatics.ENTERED, [6]);
    mgrSound.play(MUSIC);
    mgrStage.beginStage(FREE_STAGE_ID);
  },
} satisfies Door;
