import { Manager } from '../../../zuframework/manager/Manager';
import { Tools } from '../../../zuframework/utils/Tools';

/** Statistics events. Nothing is recorded until the SDK is there. */
export class mgrStatics extends Manager {
  static #begun = new Map<number, number>();

  static setEventIdBeginTime(eventId: number): void {
    this.#begun.set(eventId, Tools.time());
  }

  /** Whole seconds, rounded up. */
  static getTargetEventIdLastTime(eventId: number): number {
    const begun = this.#begun.get(eventId);
    return begun === undefined ? 0 : Math.ceil(Tools.time() - begun);
  }

  static statisCommonEvent(_eventId: number, _params: unknown[] | number = 0): void {}

  static statisOnAddItemAmount(_itemId: number | string, _delta: number, _reason: string): void {}
}
