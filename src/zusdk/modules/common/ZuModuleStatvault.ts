import { ZuModuleBase } from '../../core/ZuModuleBase';

/** Takes the game's statistics posts. */
export class ZuModuleStatvault extends ZuModuleBase {}
