import type { ZuModuleClass } from '../core/ZuModuleBase';
import { ZuModuleCdk } from './common/ZuModuleCdk';
import { ZuModuleClipboard } from './common/ZuModuleClipboard';
import { ZuModuleStatvault } from './common/ZuModuleStatvault';
import { ZuModuleUserData } from './common/ZuModuleUserData';
import { ZuModuleZusdkDemo } from './zusdkdemo/ZuModuleZusdkDemo';

/** In the order in which they start. Where two take a command at the same priority, the first one has it. */
export const SDK_MODULES: readonly ZuModuleClass[] = [
  ZuModuleCdk,
  ZuModuleStatvault,
  ZuModuleUserData,
  ZuModuleClipboard,
  ZuModuleZusdkDemo,
];
