import { Manager } from '../../../zuframework/manager/Manager';

type Value = number | string;
type Operator = (a: Value, b: Value) => boolean;

/** Rules of the tables, such as "payment is on and stage 3 passed". */
export class mgrAlu extends Manager {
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

  /** What the rules may ask about. */
  static calcCheckData(): Record<string, Value> {
    return {};
  }

  /** Whether the rule of that id holds; an empty id always does. */
  static check(aluId: string | number | null | undefined): boolean {
    return !aluId;
  }
  static checkIds(aluIds: readonly (string | number)[] | null | undefined): boolean {
    return !!aluIds?.every((id) => this.check(id));
  }
}
