import { Manager } from '../../../zuframework/manager/Manager';

export type CopValue = string | number | boolean | object | null;

/** Remote parameters: the game's defaults with those of the channel information over them. */
export class mgrCop extends Manager {
  static localCop: Record<string, CopValue> = {};
  static remoteCop: Record<string, CopValue> = {};

  /** Absent when nobody knows the parameter. */
  static get(key: string): CopValue | undefined {
    return this.remoteCop[key] ?? this.localCop[key];
  }
  /** 0 when it is missing or no number. */
  static getNumberValue(key: string): number {
    return Number.parseFloat(String(this.get(key))) || 0;
  }
  static getBooleanValue(key: string): boolean {
    return /^(1|true)$/i.test(String(this.get(key) ?? ''));
  }
  static getCops(): Record<string, CopValue> {
    return { ...this.localCop, ...this.remoteCop };
  }

  /** The JSON text that came with the channel information. */
  static onReceiveSdkCop(copInfo: string): void {
    try {
      this.remoteCop = JSON.parse(copInfo) ?? {};
    } catch (error) {
      console.warn('----onReceiveSdkCop error', error);
    }
  }
}
