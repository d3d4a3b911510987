/*
 * Feeds single goods to `goodsFaults` and checks which rules of price, shop cell and repeated
 * purchase they break. Valid goods come first, then ones with a single fault each.
 */
import { expect, test } from 'vitest';
import { goodsFaults } from './lib/goods.mjs';

const FIELDS = [
  'id',
  'payId',
  'priceUnit',
  'price',
  'uiViewName',
  'adEventId',
  'rebuyCheckIds',
  'rebuyCheckMode',
];
/**
 * Turns objects into table rows in the order of `FIELDS`; a field left out becomes an empty cell.
 */
const faultsOf = (...goods) =>
  goodsFaults({ fields: FIELDS, values: goods.map((good) => FIELDS.map((name) => good[name] ?? '')) });

/**
 * Valid once a free cell is added as `uiViewName`; the cases below spoil one field at a time.
 */
const FREE = { id: '1', priceUnit: '1', adEventId: 'video', rebuyCheckMode: '3', rebuyCheckIds: '[1]' };
const BIRTHDAY = { id: '611', priceUnit: '1', price: '0', rebuyCheckMode: '1', rebuyCheckIds: '[7]' };

test('goods as they should be', () => {
  const sold = [
    { id: '2', payId: 'a', uiViewName: 'vMallItemGift' },
    { id: '3', payId: 'b', uiViewName: 'vMallItemCoin' },
    { id: '4', priceUnit: '1', uiViewName: 'vMallItemStoreReward2' },
    { ...FREE, uiViewName: 'vMallItemFreeGold' },
    BIRTHDAY,
  ];
  // Three of these have no `payId`, so empty ones don't count as the same.
  expect(faultsOf(...sold)).toEqual([]);
});

test.each([
  [{ id: '1', priceUnit: '1', uiViewName: 'vMallItemGift' }, 'shows no such price'],
  [{ id: '1', uiViewName: 'vMallItemStoreReward' }, 'real money'],
  [{ ...FREE, uiViewName: 'vMallItemCoin' }, 'vMallItemFree… cell'],
  [{ ...FREE, adEventId: '', uiViewName: 'vMallItemFreeGold' }, 'needs an adEventId'],
  [{ ...FREE, rebuyCheckIds: '', uiViewName: 'vMallItemFreeGold' }, 'needs rebuyCheckIds'],
  [{ ...BIRTHDAY, price: '1' }, 'has to be free'],
  [{ ...BIRTHDAY, priceUnit: '' }, 'has to be free'],
  [{ ...BIRTHDAY, rebuyCheckIds: '[]' }, 'once only'],
])('%o is named', (good, fault) => {
  // Exactly one fault is expected, so a rule that fires needlessly fails here too.
  expect(faultsOf(good)).toEqual([expect.stringContaining(fault)]);
});

test('two goods of one pay id', () => {
  // The later of the two is blamed and names the earlier.
  expect(faultsOf({ id: '1', payId: 'a' }, { id: '2', payId: 'a' })).toEqual(['2: has the payId of 1']);
});
