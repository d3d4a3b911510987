import { onReset } from '#engine/boot/reset';
import { type Key, keys } from '#engine/input/keys';
import { Manager } from '#zuframework/manager/Manager';
import { mgrPlayer } from '../core/mgrPlayer';
import { cheats } from './debug/cheats';

declare global {
  interface Messages {
    MSG_DEBUG_KEY_DOWN: { keyDesc: string };
  }
}

/** Keys that cheat, and flags that others read. Nothing of it is saved. */
export class mgrDebug extends Manager {
  static override place = 200;

  /** Keys that cheat work; in the built game only once a tester has opened the debug dialog with the access code. */
  static bDeveloperMode: boolean = import.meta.env.DEV;
  static bPressedCtrl = false;
  static bPressedAlt = false;
  static bPressedShift = false;
  /** All clothes may be worn, owned or not, and all stages played. */
  static bUnlockAll = false;
  /** For pictures of her without the buttons above. */
  static bHideHudTopButtons = false;
  /** For trying all clothes: the player gets one of each. */
  static isDefaultOwnAllPart = false;

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    this.registerKeyboardListener();
  }

  static override loadRecord(): void {
    super.loadRecord();
    if (!this.isDefaultOwnAllPart) return;
    for (const partId of mgrPlayer.getUnownPartIds()) mgrPlayer.addItemAmount(partId, 1, 'DEBUG');
  }

  static registerKeyboardListener(): void {
    keys.on('key-down', this.onSystemKeyDown, this);
    keys.on('key-up', this.onSystemkeyUp, this);
  }

  static onSystemKeyDown({ name }: Key): void {
    if (!this.#setModifier(name, true)) this.onKeyDown(this._genKeyDesc(name));
  }

  static onSystemkeyUp({ name }: Key): void {
    this.#setModifier(name, false);
  }

  /** What is held, then the key: "ctrl_alt_a". */
  static _genKeyDesc(name: string): string {
    const held = [this.bPressedCtrl && 'ctrl_', this.bPressedAlt && 'alt_', this.bPressedShift && 'shift_'];
    return [...held, name].filter(Boolean).join('');
  }

  /** Screens may have cheats of their own. */
  static onKeyDown(keyDesc: string): void {
    if (!this.bDeveloperMode) return;
    cheats.get(keyDesc)?.();
    this.sendMsg('MSG_DEBUG_KEY_DOWN', { keyDesc });
  }

  /** false: the key is none. */
  static #setModifier(name: string, bPressed: boolean): boolean {
    if (name === 'ctrl') this.bPressedCtrl = bPressed;
    else if (name === 'alt') this.bPressedAlt = bPressed;
    else if (name === 'shift') this.bPressedShift = bPressed;
    else return false;
    return true;
  }
}

const atStart = { ...mgrDebug };
onReset(() => Object.assign(mgrDebug, atStart));
