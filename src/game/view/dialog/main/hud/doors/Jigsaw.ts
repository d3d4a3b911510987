import { mgrJigsaw } from '../../../../../manager/activity/mgrJigsaw';
import { mgrDirector } from '../../../../../manager/core/mgrDirector';
import type { Door } from '../Door';

export default {
  open: () => mgrDirector.openDialog('vJigsawDialog'),
  isShown: () => mgrJigsaw.isOpEnabled(),
} satisfies Door;
