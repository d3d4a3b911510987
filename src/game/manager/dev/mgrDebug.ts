import { onReset } from '../../../engine/boot/reset';
import { Manager } from '../../../zuframework/manager/Manager';

export class mgrDebug extends Manager {
  /** Keys that cheat work; off in the built game. */
  static bDeveloperMode: boolean = import.meta.env.DEV;
  /** All clothes may be worn, owned or not. */
  static bUnlockAll = false;
  /** For pictures of her without the buttons above. */
  static bHideHudTopButtons = false;
}

const atStart = { ...mgrDebug };
onReset(() => Object.assign(mgrDebug, atStart));
