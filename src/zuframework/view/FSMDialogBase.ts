/*
 * Drives a dialog by a state machine whose callbacks are methods of the dialog, given by name. The
 * names are looked up once, when a state is registered, and the machine then advances in `update`,
 * after the dialog's own update.
 */
import { FSMObject } from '../utils/FSMObject';
import { DialogBase } from './DialogBase';

type MethodName = string | null | undefined;

/** A dialog that runs in phases; its states are named by its own methods. */
export class FSMDialogBase extends DialogBase {
  readonly #machine = new FSMObject();

  override update(dt: number): void {
    super.update(dt);
    this.#machine.update(dt);
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#machine.destroy();
  }

  registerState(id: number, enter?: MethodName, execute?: MethodName, leave?: MethodName): void {
    this.#machine.registerState(id, this.#method(enter), this.#method(execute), this.#method(leave));
  }

  removeState(id: number): void {
    this.#machine.removeState(id);
  }

  setNextState(id: number): void {
    this.#machine.setNextState(id);
  }

  getState(): number {
    return this.#machine.getState();
  }

  /**
   * An absent name, or one that leads to no function, gives null instead of an error. `bind` keeps
   * the dialog as `this` when the machine calls.
   */
  #method(name: MethodName): ((dt?: number) => void) | null {
    const method = name ? (this as unknown as Record<string, unknown>)[name] : null;
    return typeof method === 'function' ? method.bind(this) : null;
  }
}
