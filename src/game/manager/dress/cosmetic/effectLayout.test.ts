/*
 * Tests saveEffects against both places it can write to: the storage of a page, and native files
 * that a Map stands in for. The cases compare the text of the layout file with the return value,
 * and in the page also with the part's row in the table, because file and row have to change
 * together or not at all.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { headlessHost } from '#engine/host/headless';
import { type NativeHost, setHost } from '#engine/host/host';
import type { MemoryStorage } from '#engine/storage/storage';
import { ResourceType } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { startGame } from '#harness/game';
import { EFFECT_LAYOUT_FILE, type EffectHolder, saveEffects } from './effectLayout';

const NOTICE = '----浏览器【无法真保存】数据,请使用模拟器';

const holder = (id: string, place: Partial<EffectHolder> = {}): EffectHolder => ({
  ...{ resType: ResourceType.PARTICLE, id, name: '' },
  ...{ zIndex: 1000, x: 0, y: 0, scaleX: 1, scaleY: 1, angle: 0 },
  ...place,
});
/**
 * The same effect as the file holds it: zIndex becomes order, x and y become posX and posY, angle
 * becomes rotate. The order of the keys matters, since the first test compares JSON text.
 */
const written = (id: string, place: object = {}) => ({
  ...{ resType: 3, id, name: '', order: 1000, posX: 0, posY: 0, scaleX: 1, scaleY: 1, rotate: 0 },
  ...place,
});

const quiet = (how: 'log' | 'warn') => vi.spyOn(console, how).mockImplementation(() => {});

describe('in a page', () => {
  let storage: MemoryStorage;

  beforeEach(async () => {
    ({ storage } = await startGame());
  });

  test('a copy keeps the effects of each saved part, and the game shows them at once', () => {
    const log = quiet('log');
    // Kept to show that saving puts a new array into the row and leaves the old one unchanged.
    const before = mgrCfg.get('cosmetic_part_db', 12014).effectResources;
    saveEffects(16002, [holder('a')]);
    expect(log.mock.calls).toEqual([[NOTICE], [NOTICE]]);
    const place = { name: '星', zIndex: -100, x: 12, y: -7.5, scaleX: 0.39999300241470337, angle: 30 };
    saveEffects(12014, [holder('b', place), holder('a')]);
    // Saving an empty list keeps the part's key with [] and doesn't remove it.
    saveEffects(16002, []);
    const entries = [
      written('b', { name: '星', order: -100, posX: 12, posY: -7.5, scaleX: place.scaleX, rotate: 30 }),
      written('a'),
    ];
    // 16002 was saved first but stands second: JavaScript lists integer keys in ascending order.
    expect(storage.get(EFFECT_LAYOUT_FILE)).toBe(JSON.stringify({ 12014: entries, 16002: [] }));
    expect(mgrCfg.get('cosmetic_part_db', 12014).effectResources).toEqual(entries);
    expect(mgrCfg.get('cosmetic_part_db', 12014).effectResources).not.toBe(before);
    expect(before).not.toEqual(entries);
  });

  // The first text fails in JSON.parse, the second at the check for arrays. The third is read and
  // changed without trouble and fails only when it is written.
  test.each([
    ['is damaged', '{"12002":[', () => {}],
    ['is no layout', '[1]', () => {}],
    ['can’t be written', '{"12002":[]}', () => void (storage.refuses = () => true)],
  ])('a file that %s stays as it was, and so does the part', (_what, text, prepare) => {
    quiet('log');
    const warn = quiet('warn');
    storage.set(EFFECT_LAYOUT_FILE, text);
    // Runs after the storage is filled, or the refusal would hit the test's own set as well.
    prepare();
    const before = mgrCfg.get('cosmetic_part_db', 12014).effectResources;
    expect(saveEffects(12014, [holder('a')])).toBe(false);
    expect(storage.get(EFFECT_LAYOUT_FILE)).toBe(text);
    expect(mgrCfg.get('cosmetic_part_db', 12014).effectResources).toBe(before);
    expect(warn).toHaveBeenCalledOnce();
  });

  test('without a part there is nothing to save; "null" counts as empty', () => {
    quiet('log');
    expect(saveEffects(null, [holder('a')])).toBe(false);
    expect(storage.get(EFFECT_LAYOUT_FILE)).toBeNull();
    // The text parses to null, which is replaced by an empty layout, unlike the array above, which
    // is refused.
    storage.set(EFFECT_LAYOUT_FILE, 'null');
    expect(saveEffects(12014, [])).toBe(true);
    expect(storage.get(EFFECT_LAYOUT_FILE)).toBe('{"12014":[]}');
  });
});

test('a native build writes the project file, unless it exists and can’t be read', async () => {
  await startGame();
  // The name alone serves as key, so the test relies on the full native path being equal to it
  // here.
  const files = new Map<string, string | null>([[EFFECT_LAYOUT_FILE, '{"12002":[]}']]);
  const native: Partial<NativeHost> = {
    fileExists: (path) => files.has(path),
    readFile: (path) => files.get(path) ?? null,
    writeFile: (path, text) => !!files.set(path, text),
  };
  setHost(headlessHost({ isBrowser: false, isNative: true, native: native as NativeHost }));
  const log = quiet('log');
  expect(saveEffects(12001, [])).toBe(true);
  expect(files.get(EFFECT_LAYOUT_FILE)).toBe('{"12001":[],"12002":[]}');
  expect(log).not.toHaveBeenCalled();
  // The file now exists but reads as null. Taking that for an empty layout would overwrite the
  // other parts' effects, so the save has to fail.
  files.set(EFFECT_LAYOUT_FILE, null);
  const warn = quiet('warn');
  expect(saveEffects(12001, [])).toBe(false);
  expect([files.get(EFFECT_LAYOUT_FILE), warn.mock.calls.length]).toEqual([null, 1]);
});
