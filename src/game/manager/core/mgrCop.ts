import { onReset } from '#engine/boot/reset';
import { Manager } from '#zuframework/manager/Manager';
import { ZuTools } from '#zusdk/utils/ZuTools';
import { mgrCfg } from './mgrCfg';
import { fieldsOf } from './sdk/answers';

export type CopValue = string | number | boolean | object | null;
type Cop = Record<string, CopValue>;
type CopColumn = 'defaultValue' | 'devtestValue';

/** Remote parameters: the game's defaults with those of the channel information over them. */
export class mgrCop extends Manager {
  static override place = 3;
  static localCop: Cop = {};
  static remoteCop: Cop = {};
  /** Rises with every change, so that others know when values they have derived are out of date. */
  static changeCount = 0;

  static override onLoad(): void {
    super.onLoad();
    this.loadLocalCop();
  }

  static loadLocalCop(): void {
    this.localCop = this.processCop(this.getLocalCop());
  }

  /** Splits values that hold several parameters in one text, as `cop_process_db` says. */
  static processCop(cop: Cop): Cop {
    mgrCfg.forDb('cop_process_db', (name, row) => {
      const value = cop[name];
      if (value === undefined || value === null) return;
      const pieces = String(value).split(row.splitChar);
      for (const [i, target] of row.outputFieldNames.entries())
        if (pieces[i] !== undefined) cop[target] = pieces[i];
    });
    this.changeCount++;
    return cop;
  }

  /** undefined for an unknown parameter. */
  static get(key: string): CopValue | undefined {
    return this.remoteCop[key] ?? this.localCop[key];
  }
  /** 0 when it is missing or does not begin with a number. */
  static getNumberValue(key: string): number {
    return ZuTools.leadingNumber(this.get(key)) || 0;
  }
  static getBooleanValue(key: string): boolean {
    return /^(1|true)$/i.test(String(this.get(key) ?? ''));
  }
  /** All parameters. The rules of the tables ask for them before this manager has loaded. */
  static getCops(): Cop {
    if (!Object.keys(this.localCop).length) this.loadLocalCop();
    const remote = Object.entries(this.remoteCop).filter(([, value]) => value !== null);
    return { ...this.localCop, ...Object.fromEntries(remote) };
  }

  /** The JSON text that comes with the channel information, and again when the server answers late. */
  static onReceiveSdkCop(copInfo: string): void {
    try {
      this.remoteCop = this.processCop(fieldsOf(ZuTools.parseParameters(copInfo)));
    } catch (error) {
      console.warn('----onReceiveSdkCop error', error);
    }
  }

  static setRemoteValue(key: string, value: CopValue): void {
    if (!key) return;
    this.remoteCop[key] = value;
    this.processCop(this.remoteCop);
  }
  /** The defaults of the table. */
  static getLocalCop(): Cop {
    return this.#column('defaultValue');
  }

  // ---- for testers ----

  static debugProcessCopToDevtestValue(): void {
    this.#force('devtestValue');
  }
  static debugProcessCopToDefaultValue(): void {
    this.#force('defaultValue');
  }
  static changeCopValueDebug(key: string, value: CopValue): void {
    this.localCop[key] = value;
    if ((this.remoteCop[key] ?? null) !== null) this.remoteCop[key] = value;
    this.changeCount++;
  }

  /** Takes all values from a column of the table, even where the server has sent one. */
  static #force(column: CopColumn): void {
    const values = this.#column(column);
    for (const key of Object.keys(values)) this.remoteCop[key] = null;
    this.localCop = this.processCop({ ...this.localCop, ...values });
  }

  static #column(column: CopColumn): Cop {
    const values: Cop = {};
    mgrCfg.forDb('cop_db', (key, row) => {
      values[key] = row[column];
    });
    return values;
  }
}

onReset(() => Object.assign(mgrCop, { localCop: {}, remoteCop: {}, changeCount: 0 }));
