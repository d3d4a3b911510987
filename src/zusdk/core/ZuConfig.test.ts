/*
 * Checks the settings from three sides: what the tester's panel shows of them, how remote values
 * are laid over the shipped ones, and how the debug level moves between both. The panel tests
 * collect the real items but replace the dialogs with spies, so that they can press a button and
 * then call the dialog's callback themselves.
 */
import { expect, test, vi } from 'vitest';
import { startEngine } from '#harness/engine';
import { startSdk } from '#harness/sdk';
import { cConfig } from '../assets/cConfig';
import { ZuAdvManager } from './ZuAdvManager';
import { ZuConfig } from './ZuConfig';
import { ZuConsts } from './ZuConsts';

/** The panel's items; `press` clicks one, `picked` are the entries of the picker it opens. */
const openPanel = () => {
  const { sdk } = startSdk();
  const items = sdk.moduleCheckerManager.collectionConfig();
  const { moduleCheckerManager: panel } = sdk;
  const pick = vi.spyOn(panel, 'showPickerDialog').mockImplementation(() => {});
  // Buttons are found by their label, so a changed label breaks the test here. The click must come
  // first, since the picker's entries and callback are read from the call it causes.
  const press = (text: string) => {
    items.find((item) => item.text === text)!.onClick!();
    const [, entries, choose] = pick.mock.lastCall!;
    return { entries, choose };
  };
  return { sdk, panel, items, press };
};

test('no key or secret ships with the game', () => {
  // A secret may be listed in cConfig by name, but its value must be empty.
  const filled = Object.entries(cConfig).filter(([name, value]) => ZuConfig.isSecret(name) && value !== '');
  expect(filled).toEqual([]);
  expect(ZuConfig.isSecret('s_sdk_huawei_private_key')).toBe(true);
});

test('a tester sees every setting but no secret', () => {
  const { panel, press } = openPanel();
  const prompt = vi.spyOn(panel, 'alertPrompt').mockImplementation(() => {});
  const long = vi.spyOn(panel, 'alertPrivacy').mockImplementation(() => {});
  // Two similar names on either side of the pattern: the first contains secret, the second ends in
  // app_id and is shown.
  ZuConfig.updateValueByCop({ s_sdk_weixin_appsecret: 'hidden', s_sdk_vivo_app_id: 'shown' });
  const { entries, choose } = press('显示cConfig');
  const texts = entries.map(({ text }) => text);
  expect(texts).toHaveLength(Object.keys(cConfig).length);
  expect(texts).toContain('[i_sdk_adv_reference_banner_height] = [null]\n');
  expect(texts).toContain('[s_sdk_vivo_app_id] = ["shown"]\n');
  // A line of 64 characters or more is cut to 62 and gets two dots.
  expect(texts.find((text) => text.includes('t_sdk_cop_simulate_city_data'))).toMatch(/^.{62}\.\.$/);
  // Opens every setting once, so the search for 'hidden' covers the dialogs as well as the list.
  for (const { value } of entries) choose(value);
  expect(JSON.stringify([texts, prompt.mock.calls, long.mock.calls])).not.toContain('hidden');
  // long values go into the large box: in the small one they would shrink
  expect(prompt.mock.calls.filter(([, value]) => value.length > 100)).toEqual([]);
  expect(long.mock.calls.map(([name]) => name)).toContain('s_sdk_adv_info');
});

test('s_sdk_adv_info comes as a text and is read as a table; a broken one changes nothing', () => {
  startSdk();
  // Looks up the ids 4 and 9: an id is found through the group of an entry, as 9 is under the key
  // 5.
  const read = (text: string) => {
    ZuConfig.updateValueByCop({ s_sdk_adv_info: text });
    return ['4', '9'].map(ZuAdvManager.searchAdvTypeByAdvId);
  };
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  expect(read('{"4":{"type":"url","group":["4"]},"5":{"type":"video","group":["9"]}}')).toEqual([
    'url',
    'video',
  ]);
  // This parses as an object, so it replaces the shipped table, although no entry in it has a
  // group. The texts after it are refused, and 4 is video again as shipped.
  expect(read('{"4":{"type":"url"},"5":null}')).toEqual([null, null]);
  expect(read('{"4":')).toEqual(['video', null]);
  expect(read('7')).toEqual(['video', null]);
  expect(warn).toHaveBeenCalledWith('ZuConfig: this setting is no table', 's_sdk_adv_info');
});

test('the console level that a tester has chosen stays until a remote answer names another', () => {
  const { press } = openPanel();
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const { choose } = press('切换调试模式');
  choose(3);
  // An empty answer rebuilds the settings from cConfig. The level survives because choosing it
  // wrote to cConfig too.
  ZuConfig.updateValueByCop({});
  expect([ZuConfig.get('i_sdk_debug_mode'), ZuConsts.B_INNER_DEBUG]).toEqual([3, true]);
  ZuConfig.updateValueByCop({ i_sdk_debug_mode: 0 });
  expect([ZuConfig.get('i_sdk_debug_mode'), ZuConsts.B_INNER_DEBUG]).toEqual([0, false]);
  choose(1);
  // The 1 went into cConfig as well, yet the level is 3 after a new start of the engine: a choice
  // does not outlast it.
  startEngine();
  expect(ZuConfig.get('i_sdk_debug_mode')).toBe(3);
});
