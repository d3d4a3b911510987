import { compare, readNumber } from './comparison';

export enum ZuErrorRuleLogic {
  ordinary,
  or,
  with,
  error,
}

/** What an expression searches; a longer text could keep it busy for minutes. */
const LONGEST_TEXT = 100;

/** Leaves out white space, and the parentheses that hold the whole rule. */
const strip = (text: string): string => {
  let rule = text.replace(/\s/g, '');
  while (closingOf(rule) === rule.length - 1) rule = rule.slice(1, -1);
  return rule;
};

/** Where the parenthesis closes with which a rule begins; -2 when there is none. */
const closingOf = (rule: string): number => {
  if (rule[0] !== '(') return -2;
  let depth = 0;
  for (let i = 0; i < rule.length; i++) {
    if (rule[i] === '(') depth++;
    else if (rule[i] === ')' && --depth === 0) return i;
  }
  return -2;
};

/** At the operators outside all parentheses; a single "|" or "&" there is dropped. */
const split = (rule: string): { operands: string[]; operators: Set<string> } => {
  const operands = [''];
  const operators = new Set<string>();
  let depth = 0;
  for (let i = 0; i < rule.length; i++) {
    const sign = rule[i]!;
    if (sign === '(') depth++;
    else if (sign === ')') depth--;
    if (depth !== 0 || (sign !== '|' && sign !== '&')) operands[operands.length - 1] += sign;
    else if (rule[i + 1] === sign) {
      operators.add(sign);
      operands.push('');
      i++;
    }
  }
  return { operands, operators };
};

/** The key of a level of error rules: names or values joined by "||" and "&&", with parentheses. */
export class ZuErrorRuleItem {
  logic = ZuErrorRuleLogic.ordinary;
  /** Of an ordinary one. */
  rule = '';
  /** Of all others. */
  rules: ZuErrorRuleItem[] = [];

  constructor(readonly ruleString: string) {
    this.initWithRule(ruleString);
  }

  get isWildcard(): boolean {
    return this.rule === '*';
  }

  initWithRule(text: string): void {
    const { operands, operators } = split(strip(text));
    if (operands.includes('') || operators.size > 1) this.initWithErrRule();
    else if (!operators.size) this.rule = operands[0]!;
    else {
      this.logic = operators.has('|') ? ZuErrorRuleLogic.or : ZuErrorRuleLogic.with;
      this.rules = operands.map((operand) => new ZuErrorRuleItem(operand));
    }
  }

  /** It never holds. */
  initWithErrRule(): void {
    this.logic = ZuErrorRuleLogic.error;
  }

  complianceTheRules(candidate: unknown, target: unknown): boolean {
    const holds = (rule: ZuErrorRuleItem) => rule.complianceTheRules(candidate, target);
    if (this.logic === ZuErrorRuleLogic.ordinary) return this.judgmentStandard(candidate, target);
    if (this.logic === ZuErrorRuleLogic.or) return this.rules.some(holds);
    return this.logic === ZuErrorRuleLogic.with && this.rules.every(holds);
  }

  /** Of an ordinary one. Throws when its expression is none. */
  judgmentStandard(candidate: unknown, target: unknown): boolean {
    const { rule } = this;
    if (this.isWildcard || rule === candidate) return true;
    if (typeof candidate === 'number' && readNumber(rule) === candidate) return true;
    if (rule.length > 2 && rule.startsWith('/') && rule.endsWith('/')) {
      const text = String(candidate).slice(0, LONGEST_TEXT);
      if (new RegExp(rule.slice(1, -1)).test(text)) return true;
    }
    return !!target && /[=<>]/.test(rule) && compare(rule, target);
  }
}
