import { ZuModuleBase } from '../../core/ZuModuleBase';

/** Redeems codes that the game does not know. */
export class ZuModuleCdk extends ZuModuleBase {}
