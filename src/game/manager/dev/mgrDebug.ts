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

/** Cheat keys, and flags for testing that other managers read. Nothing of this is saved. */
export class mgrDebug extends Manager {
  static override place = 200;

  /** Whether cheat keys work. In the built game they do once a tester has opened the debug dialog with the access code. */
  static bDeveloperMode: boolean = import.meta.env.DEV;
  static bPressedCtrl = false;
  static bPressedAlt = false;
  static bPressedShift = false;
  /** All clothes can be worn and all stages played. */
  static bUnlockAll = false;
  /** Hides the upper buttons of the main screen, for screenshots. */
  static bHideHudTopButtons = false;
  /** The player gets one of each part when the record loads. */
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

  /** Runs the cheat. Screens with cheats of their own hear the message. */
  static onKeyDown(keyDesc: string): void {
    if (!this.bDeveloperMode) return;
    cheats.get(keyDesc)?.();
    this.sendMsg('MSG_DEBUG_KEY_DOWN', { keyDesc });
  }

  /** Returns false if the key is no modifier. */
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
