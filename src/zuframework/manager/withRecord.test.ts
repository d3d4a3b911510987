/*
 * Tests managers built by `withRecord` against a plain object that stands in for the save.
 * Loading, changing and saving run through the two record ports, so the object shows exactly what
 * would be stored.
 */
import { expect, test } from 'vitest';
import { startFramework } from '#harness/framework';
import { ports } from '../ports';
import { listLike } from '../utils/readRecord';
import { withRecord } from './withRecord';

const keep = (save: Record<string, unknown>) => {
  ports.getRecord = (key) => save[key];
  ports.setRecord = (key, record) => {
    save[key] = record;
  };
};

test('what a manager saves are its own fields; saved values of a wrong type are ignored', () => {
  startFramework();
  class mgrPets extends withRecord(
    'pets',
    { _names: listLike(''), food: 3, any: [] as unknown[] },
    { _names: 'names' },
  ) {}
  expect([mgrPets._names, mgrPets.food]).toEqual([[], 3]);

  const save: Record<string, unknown> = { pets: { names: ['咪咪', 7], food: 'much' } };
  keep(save);
  mgrPets.onLoad();
  // The number 7 is dropped from the list of strings, and 'much' is no number, so `food` keeps its
  // default 3.
  expect([mgrPets._names, mgrPets.food]).toEqual([['咪咪'], 3]);
  mgrPets.food--;
  mgrPets.any.push(1);
  mgrPets.saveRecord();
  expect(save).toEqual({ pets: { names: ['咪咪'], food: 2, any: [1] } });

  mgrPets.beginRecord();
  // The pushed 1 is gone, so changing a loaded list does not alter the defaults.
  expect([mgrPets._names, mgrPets.food, mgrPets.any]).toEqual([[], 3, []]);
});

test('two managers that save under one key are named', () => {
  startFramework();
  keep({});
  class mgrCats extends withRecord('pets', { cats: 1 }) {}
  class mgrDogs extends withRecord('pets', { dogs: 1 }) {}
  // `init` puts both classes in the list that `onLoad` searches for a twin; mgrCats need not have
  // loaded.
  for (const manager of [mgrCats, mgrDogs]) manager.init();
  expect(() => mgrDogs.onLoad()).toThrow("two managers save under 'pets': mgrDogs and mgrCats");
});
