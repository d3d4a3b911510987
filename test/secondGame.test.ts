/*
 * Snapshots the own fields of `Const` and of the registered managers right after a start, then
 * changes several of them, plays on for a few seconds and starts again. The second snapshot must
 * equal the first, so a field that a new start fails to reset shows up under the name of its
 * owner.
 */
import { inspect } from 'node:util';
import { expect, test } from 'vitest';
import { Node } from '#engine/scene/Node';
import { Const } from '#game/Const';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrDebug } from '#game/manager/dev/mgrDebug';
import { Manager } from '#zuframework/manager/Manager';
import { Tools } from '#zuframework/utils/Tools';
import { advance, startGame } from './harness/game';

/** What all managers hold, as text. Nodes are new in every game. */
const state = (): Record<string, string> => {
  // Only fields directly on the owner become 'node'; a node nested deeper is printed like any
  // other object.
  const fieldsOf = (owner: object) =>
    Object.entries(owner).map(([field, value]) => [field, value instanceof Node ? 'node' : value]);
  const owners = [['Const', Const], ...Manager._managerInstances.map((one) => [one.name, one])] as const;
  return Object.fromEntries(
    owners.map(([name, owner]) => [name as string, inspect(fieldsOf(owner as object), { depth: 3 })]),
  );
};

test('a second game in the same program begins as the first one did', async () => {
  await startGame();
  const first = state();

  mgrPlayer.addItemAmount(Const.ITEM_ID_GOLD, 100);
  mgrPlayer.setName('小汐');
  mgrDebug.bUnlockAll = true;
  Const.IS_OPEN_VIDEO_RECORD = false;
  Const.ENABLED_CHECK_MUTEX_TYPES = false;
  mgrSdk.startRecordGameVideo();
  await advance(3);
  Tools._setDebugTime(1);
  mgrTip.showMsgTip('再见');

  await startGame();
  expect(state()).toEqual(first);
  // The debug time of 1 set above must not be what the second game reads.
  expect(Tools.time()).toBeGreaterThan(1);
});
