import { readFileSync } from 'node:fs';
import { beforeEach, expect, test, vi } from 'vitest';
import { mgrRecord } from '#game/manager/core/mgrRecord';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { Manager } from '#zuframework/manager/Manager';
import { startGame } from './harness/game';
import { SAVE } from './harness/player';

/** When the save was written, after a month of play. */
const TIME = 1801137606000;

const text = readFileSync('test/saves/month.json', 'utf8');
beforeEach(async () => {
  // what is owed stays in the save, as on the page that wrote it
  vi.spyOn(mgrStage, 'payUnpaidRewards').mockReturnValue();
  await startGame({ time: new Date(TIME), storage: { [SAVE]: text } });
  for (const manager of Manager._managerInstances) manager.saveRecord();
});

test('the save of a month of play can be loaded, and is saved again as it was', () => {
  // her arrival may show a pop-up, which notes its time
  const { alertRouter: _, ...saved } = JSON.parse(text);
  expect(mgrRecord.record).toMatchObject(saved);
});

test('that save has a value for all that a game saves, and no list in it is empty', () => {
  const saved = JSON.parse(text);
  const isEmpty = (value: unknown) => value && typeof value === 'object' && !Object.keys(value).length;
  const missing = Object.entries(mgrRecord.record).flatMap(([key, record]) =>
    Object.keys(record)
      .filter((field) => saved[key]?.[field] === undefined || isEmpty(saved[key][field]))
      .map((field) => `${key}.${field}`),
  );
  expect(missing).toEqual([]);
});
