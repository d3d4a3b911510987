import { mgrDirector } from '../../../../../manager/core/mgrDirector';
import { mgrSdk } from '../../../../../manager/core/mgrSdk';
import type { Door } from '../Door';

/** Its button's name is spelled so. */
export default {
  open: () => mgrDirector.openDialog('vOpCdkDialog'),
  isShown: () => mgrSdk.getCopNumberValueByKey('b_op_cdk') === 1,
} satisfies Door;
