import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import type { Door } from '../Door';

export default {
  icon: '2d/sticker/suit-card',
  text: '套装卡',
  place: 'left',
  order: 4,
  arrive: (button) => mgrEffect.scaleForever(button),
  open: () => mgrDirector.openDialog('vSuitPropagateCardDialog'),
} satisfies Door;
