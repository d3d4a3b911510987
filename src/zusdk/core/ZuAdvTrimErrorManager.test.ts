/*
 * Checks how the message for a failed ad is chosen, from the whole path down to a single rule. The
 * helper starts an SDK, puts the switch and the rules into cConfig and asks trimErrMessage for the
 * text, so the first two tests cover code, rules and fallback together. The last two build
 * ZuErrorRuleItem directly and look at the rule syntax and at the length of the text that a
 * regular expression gets.
 */
import { expect, test, vi } from 'vitest';
import { expectErrors } from '#harness/engine';
import { startSdk } from '#harness/sdk';
import { cConfig } from '../assets/cConfig';
import { ZuErrorRuleItem } from './adv/ZuErrorRuleItem';
import { ZuAdvTrimErrorManager } from './ZuAdvTrimErrorManager';

const NO_AD = '暂时无法播放广告，请稍后再试';
const OFFLINE = '您的网络好像不够流畅，请更换到良好的网络环境再播放广告。';
const LATER = '暂时无法播放广告，请稍等一会儿再试吧！';
const AGAIN = '广告播放失败了，重新试试看吧！';

/**
 * An empty channel stands for the switch being off. Without the argument rules the table in
 * cConfig stays as it is, while null and '' are written into it.
 */
const textFor = (channel: string, error: any, msg?: string, rules?: unknown, bBroken = false) => {
  const { sdk } = startSdk({
    prepare: () => {
      if (bBroken) expectErrors('错误整理报错');
      cConfig.i_sdk_trim_adv_err_switch = channel ? 1 : 0;
      if (rules !== undefined) cConfig.t_sdk_trim_adv_err_object = rules;
    },
  });
  sdk.channelInfo.channelName = channel;
  return ZuAdvTrimErrorManager.trimErrMessage(msg, error);
};

test.each([
  ['', { code: 1001 }, '坏了', `${NO_AD} 1001`],
  ['', { info: '?' }, '坏了', `${NO_AD} -105`],
  ['', null, '坏了', '坏了'],
  ['', null, '', `${NO_AD} -105`],
  ['vivo', null, '坏了', '坏了'],
  ['vivo', { errCode: 30007 }, '', `${LATER} 30007`],
  ['vivo', { code: 0, errCode: '101' }, '', `${OFFLINE} 101`],
  ['oppoqg', { code: 1004, suCode: 10403 }, '', `${OFFLINE} 1004`],
  ['oppoqg', { code: 1002, suCode: 10403 }, '', `${AGAIN} 1002`],
  ['qq', { errCode: 1004 }, '', '暂时没有适合您观看的广告，请稍等一会儿再试吧！ 1004'],
])('what a player of the channel "%s" reads for the error %o', (channel, error, msg, expected) => {
  expect(textFor(channel, error, msg)).toBe(expected);
});

// The first pair of rules throws inside the manager, which logs it and returns msg. The second
// group finds no text, which ends in msg as well but without an error.
test('broken and missing rules leave the message of the provider', () => {
  for (const rules of [{ '/(/': 'x' }, { '*': null }])
    expect(textFor('vivo', { code: 1 }, '坏了', rules, true)).toBe('坏了');
  for (const rules of [{ nobody: 'x' }, {}, '', null])
    expect(textFor('vivo', { code: 1 }, '坏了', rules)).toBe('坏了');
  // The branch vivo is tried before '*', but its keys are the array indexes 0 and 1 and neither
  // fits the field code. So the search goes on to '*'.
  expect(textFor('vivo', { code: 1 }, '坏了', { '*': '其他', vivo: ['零', { code: '一' }] })).toBe('其他 1');
  expect(textFor('vivo', { code: 1 }, '坏了', '总是')).toBe('总是 1');
});

// Rows worth knowing: 'a||b&&b' is false for b, so || and && need brackets when mixed; an
// inherited name such as constructor counts as absent; '' equals 0, while the text x is neither
// equal to 0 nor below it.
test.each([
  ['a||b', 'b', true],
  ['a&&b', 'b', false],
  ['((a))', 'a', true],
  ['(a||b)&&(b||c)', 'b', true],
  ['a||b&&b', 'b', false],
  ['a||', 'a', false],
  ['', '', false],
  ['a | b', 'ab', true],
  ['/^co/', 'code', true],
  ['11003', 11003, true],
  ['/1$/', 11, true],
  ['this.code == 1001', 'x', true],
  ["this.code=='1001'", 'x', true],
  ['this.code=1001', 'x', false],
  ['this.code==this.code', 'x', false],
  ['this.code>=1002', 'x', false],
  ['this.code!="1002"', 'x', true],
  ['this.none!=1', 'x', true],
  ['this.none<1', 'x', false],
  ['this.empty==0', 'x', true],
  ['this.word!=0', 'x', true],
  ['this.word<=0', 'x', false],
  ['this.flag==1', 'x', true],
  ['this.constructor==1', 'x', false],
  ['this.toString!=1', 'x', true],
  ['(this.code==1001||this.code==1004)&&suCode', 'suCode', true],
  ['suCode&&(this.code==1001||this.code==1004)', 'suCode', true],
  ['suCode&&(this.code==1001||this.code==1004)', 'code', false],
])('the rule %s for %s: %s', (rule, candidate, expected) => {
  const target = { code: '1001', empty: '', word: 'x', flag: true };
  expect(new ZuErrorRuleItem(rule).complianceTheRules(candidate, target)).toBe(expected);
});

test('a regular expression gets only the beginning of a long text', () => {
  const search = vi.spyOn(RegExp.prototype, 'test');
  // The text has no a, so this pattern fails at once even if the limit should break; a long run of
  // a would make its nested repeats backtrack for ages.
  new ZuErrorRuleItem('/^(a+)+z/').complianceTheRules('b'.repeat(100_000), null);
  expect(Math.max(...search.mock.calls.map(([text]) => text.length))).toBeLessThanOrEqual(100);
  search.mockRestore();
});
