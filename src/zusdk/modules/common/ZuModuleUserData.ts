import { ZuModuleBase } from '../../core/ZuModuleBase';

/** A copy of the player's data on a server. */
export class ZuModuleUserData extends ZuModuleBase {}
