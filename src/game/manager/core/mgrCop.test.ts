/*
 * Runs whole games against a simulated server to check how remote parameters arrive, how they are
 * read and how they rank against the table's defaults. `withFile` prepares the server's answer
 * before the launch; later answers are passed straight to `onReceiveSdkCop`. Several tests put the
 * same keys through different readers, since a number, a flag and the raw value follow different
 * rules.
 */
import { expect, test } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import type { Setup } from '#harness/engine';
import { advance, launchGame, startGame } from '#harness/game';
import { DialogBase } from '#zuframework/view/DialogBase';
import { ZuConfig } from '#zusdk/core/ZuConfig';
import { ZuSdkManager } from '#zusdk/core/ZuSdkManager';
import { mgrCfg } from './mgrCfg';
import { mgrCop } from './mgrCop';
import { mgrPlayer } from './mgrPlayer';

/**
 * `after` is a delay in milliseconds.
 */
type Answer = string | null | { text: string; after: number };

/** A game with a parameter file on its server. With null the server never answers. */
const withFile = (answer: Answer, storage?: Record<string, string>): Setup => ({
  storage,
  prepare: ({ server }) => server.on('parameters.json', () => answer),
});
const isExchangeShown = () => nodesNamed('CC_buttoneExchange')[0]!.active;

test('the game starts at once with or without a parameter file, and within three seconds if the server is silent', async () => {
  const untilMain = async (setup: Setup) => {
    const { clock } = launchGame(setup);
    // The limit ends the loop even if the main screen never opens; the test then fails on the time
    // measured.
    while (!DialogBase.getDialogReferenceCount('vHudDialog') && clock.elapsed() < 9000) await advance(0.05);
    return clock.elapsed() / 1000;
  };
  const served = await untilMain(withFile('{}'));
  expect(await untilMain({})).toBeCloseTo(served, 1);
  // Subtracting the normal start leaves only the time spent waiting for the silent server.
  const wait = (await untilMain(withFile(null))) - served;
  expect(wait).toBeGreaterThan(2);
  expect(wait).toBeLessThan(3.1);
});

test('a changed parameter file counts from the next start on; the player keeps her ids', async () => {
  const first = await startGame(withFile('{}'));
  expect(isExchangeShown()).toBe(true);
  const ids = () => [mgrPlayer.getUid(), ZuSdkManager.getInstance().channelInfo._sdkUserId];
  const before = ids();
  await advance(0.2);
  // Handing the stored texts to the second launch makes it the same player's next start.
  const stored = Object.fromEntries(first.storage.texts);
  await startGame(withFile('{"b_op_cdk":"0"}', stored));
  expect([isExchangeShown(), ...ids()]).toEqual([false, ...before]);
});

test('an answer that comes after the start still reaches the game', async () => {
  // At 4.5 seconds the answer comes after the wait for the server has ended, so the game has
  // started without it.
  await startGame(withFile({ text: '{"b_show_concert":"0","i_net_timeout":"9"}', after: 4500 }));
  await advance(3);
  expect([ZuConfig.get('i_net_timeout'), mgrCop.getNumberValue('b_show_concert')]).toEqual([9, 0]);
});

test('what no operator has set is as the table says, also on a site', async () => {
  await startGame();
  const { localCop } = mgrCop;
  expect(Object.fromEntries(Object.keys(localCop).map((key) => [key, mgrCop.get(key)]))).toEqual(localCop);
});

test('parameters are read as numbers or flags, those of the host before the local ones', async () => {
  await startGame(withFile('{"a":"12;5","b":"TRUE","c":"","d":1,"s_kefu_text":null,"b_cdk":"x1"}'));
  // A number is read from the start of the text: "12;5" gives 12, while "TRUE" and "x1" give 0.
  expect(
    ['a', 'b', 'c', 'd', 's_kefu_text', 'b_cdk', 'nobody'].map((key) => mgrCop.getNumberValue(key)),
  ).toEqual([12, 0, 0, 1, 0, 0, 0]);
  // A flag needs the whole text to be 1 or true in any case, so "12;5" is false and "TRUE" is
  // true.
  expect(['a', 'b', 'c', 'd', 'b_cdk', 'nobody'].map((key) => mgrCop.getBooleanValue(key))).toEqual([
    false,
    true,
    false,
    true,
    false,
    false,
  ]);
  // The null sent for the first key does not hide the table's default.
  expect([mgrCop.get('s_kefu_text'), mgrCop.get('s_activity_choose')]).toEqual(['0', '0']);
  mgrCop.onReceiveSdkCop('');
  expect(mgrCop.get('a')).toBe('12;5');
  mgrCop.debugProcessCopToDevtestValue();
  // Forcing the tester values clears the remote ones for keys in the table, so "x1" gives way to
  // 1. The key `a` is not in the table and keeps its remote value.
  expect([mgrCop.getNumberValue('b_cdk'), mgrCop.getNumberValue('b_jump_other_game')]).toEqual([1, 1]);
  expect(mgrCop.get('a')).toBe('12;5');
});

test('true and false count as 1 and 0, on a site and in an app', async () => {
  await startGame(withFile('{"b_share":true,"b_cdk":false,"i_sdk_share_mode":false}'));
  const read = () => [mgrCop.get('b_share'), mgrCop.get('b_cdk')];
  expect([...read(), ZuConfig.get('i_sdk_share_mode')]).toEqual([1, 0, 0]);
  mgrCop.onReceiveSdkCop('{"b_share":false,"b_cdk":true}');
  expect(read()).toEqual([0, 1]);
});

test('a value that holds several parameters is split', async () => {
  await startGame();
  mgrCfg.allDbs.cop_process_db = { all: { splitChar: ';', outputFieldNames: ['x', 'y'] } };
  // The pieces 1 and 2 go to `x` and `y`, overwriting the 7 sent for `y`; the third has no target
  // and is dropped.
  mgrCop.onReceiveSdkCop('{"all":"1;2;3","y":"7"}');
  expect([mgrCop.get('x'), mgrCop.get('y')]).toEqual(['1', '2']);
  // With a single piece there is nothing for `y`, so its own 7 stays.
  mgrCop.onReceiveSdkCop('{"all":"1","y":"7"}');
  expect([mgrCop.get('x'), mgrCop.get('y')]).toEqual(['1', '7']);
});

test('all parameters named in the table of ads exist', async () => {
  await startGame();
  const named: string[] = [];
  mgrCfg.forDb('ad_event_db', (_id, { ratioFromCopKey, remainCountCopKey }) => {
    named.push(ratioFromCopKey, remainCountCopKey);
  });
  // Without this, an empty table would pass the next check.
  expect(named.length).toBeGreaterThan(50);
  // Rows without a name are skipped. A parameter whose value reads as 0 is reported just like one
  // that is missing.
  expect(named.filter((key) => key && !mgrCop.getNumberValue(key))).toEqual([]);
});
