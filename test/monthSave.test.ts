import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { mgrRecord } from '#game/manager/core/mgrRecord';
import { Manager } from '#zuframework/manager/Manager';
import { startGame } from './harness/game';
import { SAVE } from './harness/player';

/** When the save was written, after a month of play. */
const TIME = 1801137606000;

test('the save of a month of play can be loaded, and is saved again as it was', async () => {
  const text = readFileSync('test/saves/month.json', 'utf8');
  await startGame({ time: new Date(TIME), storage: { [SAVE]: text } });
  for (const manager of Manager._managerInstances) manager.saveRecord();
  // her arrival may show a pop-up, which notes its time
  const { alertRouter: _, ...saved } = JSON.parse(text);
  expect(mgrRecord.record).toMatchObject(saved);
});
