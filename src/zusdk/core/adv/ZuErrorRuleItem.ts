import { compare, readNumber } from './comparison';

export enum ZuErrorRuleLogic {
  ordinary,
  or,
  with,
  error,
}

/** Characters in which a regular expression of a rule searches; a longer text could keep it busy for minutes. */
const LONGEST_TEXT = 100;

/** Removes white space, and parentheses around the whole rule. */
const strip = (text: string): string => {
  let rule = text.replace(/\s/g, '');
  while (isInParentheses(rule)) rule = rule.slice(1, -1);
  return rule;
};

/** True for "(a||b)", but not for "(a)||(b)". */
const isInParentheses = (rule: string): boolean => {
  let depth = 0;
  for (let i = 0; i < rule.length; i++) {
    if (rule[i] === '(') depth++;
    else if (rule[i] === ')') depth--;
    if (depth <= 0) return i > 0 && i === rule.length - 1;
  }
  return false;
};

/** Splits a rule at the "||" and "&&" outside all parentheses. A single "|" or "&" there is dropped. */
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

/** A key in the table of error rules: names or values joined by "||" or "&&", with parentheses. */
export class ZuErrorRuleItem {
  logic = ZuErrorRuleLogic.ordinary;
  /** The text of an ordinary rule. */
  rule = '';
  /** What the other ones join. */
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

  /** A rule that can't be read never holds. */
  initWithErrRule(): void {
    this.logic = ZuErrorRuleLogic.error;
  }

  complianceTheRules(candidate: unknown, target: unknown): boolean {
    const holds = (rule: ZuErrorRuleItem) => rule.complianceTheRules(candidate, target);
    if (this.logic === ZuErrorRuleLogic.ordinary) return this.judgmentStandard(candidate, target);
    if (this.logic === ZuErrorRuleLogic.or) return this.rules.some(holds);
    return this.logic === ZuErrorRuleLogic.with && this.rules.every(holds);
  }

  /** Whether an ordinary rule holds. Throws on a regular expression that can't be read. */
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
