import { mgrDirector } from '#game/manager/core/mgrDirector';
import { registerTestViews } from '#game/testAccess';
import type { Door } from '../Door';

export default {
  icon: '2d/sticker/sewing-kit',
  text: '测试',
  place: 'box',
  order: 10,
  open(): void {
    // builds for players leave this out, and with it all views for testers
    if (import.meta.env.DEV)
      void registerTestViews().then(() => mgrDirector.warpDialogWithEffect('vDevTestDialog'));
  },
  isShown: () => import.meta.env.DEV,
} satisfies Door;
