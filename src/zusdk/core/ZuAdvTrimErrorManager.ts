import { ZuTools } from '../utils/ZuTools';
import { ownField } from './adv/comparison';
import type { ZuAdvError } from './adv/types';
import { ZuErrorRuleItem } from './adv/ZuErrorRuleItem';
import { numberSetting } from './settings';
import { ZuConfig } from './ZuConfig';
import { ZuConsts } from './ZuConsts';
import { ZuSdkManager } from './ZuSdkManager';

const WILDCARD = '*';
const isWhole = (key: string): boolean => /^(0|[1-9]\d*)$/.test(key);

/** Whole numbers first, from low to high. */
const keysOf = (table: object): string[] => {
  const keys = Object.keys(table);
  const whole = keys.filter(isWhole).sort((a, b) => Number(a) - Number(b));
  return [...whole, ...keys.filter((key) => !isWhole(key))];
};

const wildcardLast = (keys: string[]): string[] =>
  keys.includes(WILDCARD) ? [...keys.filter((key) => key !== WILDCARD), WILDCARD] : keys;

const isTable = (value: unknown): value is object => typeof value === 'object' && value !== null;

const codeOf = ({ code, errCode }: ZuAdvError): number => {
  const [first, second] = [code, errCode].map((value) => Math.trunc(ZuTools.leadingNumber(value)));
  const whole = first || second!;
  return Number.isNaN(whole) ? ZuConsts.ADV_ERR_CODE_UNKNOWN : whole;
};

/** Finds the words in which the player reads that an ad has failed. */
export class ZuAdvTrimErrorManager {
  /** The rules that have been read, by their keys. */
  static trimRules = new Map<string, ZuErrorRuleItem>();

  static trimErrMessage(msg?: string | null, error?: ZuAdvError | null): string {
    const { ADV_FAIL_TIP_NOAD, ADV_ERR_CODE_UNKNOWN } = ZuConsts;
    const plain = msg || `${ADV_FAIL_TIP_NOAD} ${ADV_ERR_CODE_UNKNOWN}`;
    if (!error) return plain;
    const code = codeOf(error);
    if (!numberSetting('i_sdk_trim_adv_err_switch')) return `${ADV_FAIL_TIP_NOAD} ${code}`;
    const rules: unknown = ZuConfig.get('t_sdk_trim_adv_err_object') ?? '';
    const target = { [ZuSdkManager.getInstance().channelInfo.channelName || '']: error };
    try {
      const text = ZuAdvTrimErrorManager.getCustomMsgFromRules(rules, target);
      return text ? `${text} ${code}` : plain;
    } catch (fault) {
      const note = 'ZuAdvTrimErrorManager:错误整理报错-------------请检查配置';
      console.error(note, rules, target, fault);
      return plain;
    }
  }

  /**
   * The rules are a tree with texts at its ends. At each level it takes a key that fits one of the target's fields, and goes
   * on with what stands below the key and with the value of that field. A target without fields is compared itself. Returns
   * "" when no way leads to a text, and throws when the rules are broken.
   */
  static getCustomMsgFromRules(level: unknown, target: unknown): string {
    if (typeof level === 'string') return level;
    if (level === null) throw new Error('a level of the rules is null');
    if (!isTable(level) || !target) return '';
    const candidates = isTable(target) ? keysOf(target) : [target];
    for (const key of wildcardLast(keysOf(level))) {
      const rule = ZuAdvTrimErrorManager.#ruleOf(key);
      for (const candidate of candidates) {
        if (!rule.complianceTheRules(candidate, target)) continue;
        const next = (level as Record<string, unknown>)[key];
        const text = ZuAdvTrimErrorManager.getCustomMsgFromRules(next, ownField(target, String(candidate)));
        if (text) return text;
      }
    }
    return '';
  }

  static #ruleOf(key: string): ZuErrorRuleItem {
    const { trimRules } = ZuAdvTrimErrorManager;
    const rule = trimRules.get(key) ?? new ZuErrorRuleItem(key);
    trimRules.set(key, rule);
    return rule;
  }
}
