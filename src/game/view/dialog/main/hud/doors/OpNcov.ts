import { mgrDirector } from '../../../../../manager/core/mgrDirector';
import { mgrOpNcov } from '../../../../../manager/quest/mgrOpNcov';
import type { Door } from '../Door';

export default {
  open: () => void mgrDirector.openDialog('vOpNcovTipDialog'),
  isShown: () => mgrOpNcov.isEnabled(),
  dot: () => mgrOpNcov.canReceive(),
  bQuiet: true,
} satisfies Door;
