/*
 * Describes the left-hand door to the suit card dialog, shown while at least one suit in the
 * config table still lacks a part.
 */
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import type { Door } from '../Door';

export default {
  icon: '2d/sticker/suit-card',
  text: '套装卡',
  place: 'left',
  order: 4,
  // A missing table gives `undefined`, which ends as a hidden door.
  isShown: () =>
    !!mgrCfg.getDb('suit_propagate_db')?.some(({ suitid }) => !mgrPlayer.isSuitPartAllCollected(suitid)),
  arrive: (button) => mgrEffect.scaleForever(button),
  open: () => mgrDirector.warpDialogWithSmallEffect('vSuitPropagateCardDialog'),
} satisfies Door;
