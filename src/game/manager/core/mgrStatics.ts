import { Manager } from '../../../zuframework/manager/Manager';
import { Tools } from '../../../zuframework/utils/Tools';

/** Statistics events. Nothing is recorded yet. */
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

  static statisCommonEvent(_eventId: number | string, _params?: readonly unknown[] | number | null): void {}
  static statisOnStageStart(_levelId: number | string, _reason?: string): void {}
  static statisOnStageEnd(_levelId: number | string, _bWin: boolean, _reason?: string): void {}
  static statisOnAddItemAmount(_itemId: number | string, _delta: number, _reason: string): void {}
  static statisOnItemBought(_shopId: number | string, _amount: number, _reason?: string): void {}
  static statisOnBuyAction(_reason: string, _goodsName: string, _result: string): void {}
  static statisVideoPointEvent(_adEventId: string, _status: number): void {}

  static tryStartStatisSuitDressCategorySysTime(): void {}
  static tryEndStatisSuitDressCategorySysTime(): void {}
  static tryStartStatisSmallGameSysTime(): void {}
  static tryEndStatisSmallGameSysTime(): void {}
  static tryStartStatisPkMirrorSysTime(): void {}
  static tryEndStatisPkMirrorSysTime(): void {}
  static tryStartStatisPvpSysTime(): void {}
  static tryEndStatisPvpSysTime(): void {}
  static tryStartStatisJigsawSysTime(): void {}
  static tryEndStatisJigsawTime(): void {}
  static tryStartStatisHallowmasSysTime(): void {}
  static tryEndStatisHallowmasSysTime(): void {}
}
