import { onReset } from '#engine/boot/reset';
import { calendar } from '#engine/time/calendar';
import { Manager } from '#zuframework/manager/Manager';
import { CfgParser } from './cfg/CfgParser';
import { mgrCfg } from './mgrCfg';
import { mgrChannel } from './mgrChannel';
import { mgrCop } from './mgrCop';
import { mgrSdk } from './mgrSdk';

type Value = number | string;
type Operator = (a: Value, b: Value) => boolean;

export interface Condition {
  /** Joined to the conditions before it by "or". */
  bLogicOr: boolean;
  key: string;
  operator: string;
  value: Value;
}

/** The names that a rule can use besides the remote parameters. */
const GAME_VALUES: Record<string, () => number> = {
  /** 0 is Sunday. */
  weekday: () => calendar.weekday(),
  payEnableFlag: () => Number(mgrChannel.isOpenPay()),
  copPopAdGoldFlag: () => Number(mgrSdk.getCopNumberValueByKey('b_open_not_enought_gold_pop_ad') === 1),
};

/** Checks the rules of `alu_db`, such as "payment is on and stage 3 is passed". */
export class mgrAlu extends Manager {
  static override place = 4;
  static readonly OPERATOR_HANDLERS: Record<string, Operator> = {
    // biome-ignore lint/suspicious/noDoubleEquals: remote values are numbers or their texts
    '==': (a, b) => a == b,
    // biome-ignore lint/suspicious/noDoubleEquals: remote values are numbers or their texts
    '!=': (a, b) => a != b,
    '>': (a, b) => a > b,
    '>=': (a, b) => a >= b,
    '<': (a, b) => a < b,
    '<=': (a, b) => a <= b,
  };

  /** The remote parameters, as numbers where possible. Kept until they change: a shop checks a hundred rules at once. */
  static #params = new Map<string, Value>();
  /** The `mgrCop.changeCount` at which `#params` was read. */
  static #paramsAge = -1;

  static {
    onReset(() => {
      this.#paramsAge = -1;
    });
  }

  /** Lets features add names. They do so when their module loads: the rules are parsed before any manager starts. */
  static addValues(values: Record<string, () => number>): void {
    Object.assign(GAME_VALUES, values);
  }

  /** All names that rules can use, with their present values. */
  static calcCheckData(): Record<string, Value> {
    const names = [...Object.keys(GAME_VALUES), ...this.#readParams().keys()];
    return Object.fromEntries(names.map((name) => [name, this.#valueOf(name)!]));
  }

  /** Whether the rule of that id holds; an empty id always does, an unknown one never. */
  static check(aluId: string | number | null | undefined): boolean {
    if (!aluId) return true;
    const conditions = mgrCfg.get('alu_db', aluId)?.conditions;
    if (!conditions) return false;
    return conditions.reduce((result, { bLogicOr, key, operator, value }) => {
      const holds = this.OPERATOR_HANDLERS[operator]!(this.#valueOf(key)!, value);
      return bLogicOr ? result || holds : result && holds;
    }, true);
  }

  static checkIds(aluIds: readonly (string | number)[] | null | undefined): boolean {
    return !!aluIds?.every((id) => this.check(id));
  }

  static getCheckPayChannel(): string {
    return 'unknown';
  }
  static getCheckPlatform(): string {
    return 'unknown';
  }

  static #valueOf(name: string): Value | undefined {
    return this.#readParams().get(name) ?? GAME_VALUES[name]?.();
  }

  static #readParams(): Map<string, Value> {
    if (this.#paramsAge === mgrCop.changeCount) return this.#params;
    const cops = Object.entries(mgrCop.getCops());
    this.#params = new Map(
      cops.map(([name, value]) => [
        name,
        typeof value === 'string' ? (CfgParser.parseNumber(value) ?? value) : (value as Value),
      ]),
    );
    this.#paramsAge = mgrCop.changeCount;
    return this.#params;
  }
}
