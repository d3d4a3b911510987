import { ZuModuleBase } from '../../core/ZuModuleBase';

/** The clipboard for the game. */
export class ZuModuleClipboard extends ZuModuleBase {}
