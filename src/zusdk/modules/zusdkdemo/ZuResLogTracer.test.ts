/*
 * Checks the tracer through the shared assets object: which paths end up in the log, in what
 * order, and which saved records leave loading untouched. Each case starts an SDK with the record
 * already in storage, because the tracer reads it during init.
 */
import { expect, test } from 'vitest';
import { assets } from '#engine/assets/assets';
import { serveContent } from '#harness/content';
import { startSdk } from '#harness/sdk';
import { ZuResLogTracer } from './ZuResLogTracer';

const KEY = 'ZuResLogTracer_record_1';
const start = (record: string) => {
  const { sdk } = startSdk({ storage: { [KEY]: record }, prepare: serveContent });
  return sdk.modules.find((module) => module instanceof ZuResLogTracer)!;
};

test('each path is noted once, in the order of its first load; folders by their own name', () => {
  const tracer = start('{"bEnabled":true}');
  const nothing = () => {};
  for (const path of ['2d/ui/panel', '2d/ui/row', '2d/ui/panel']) assets.load(path, 'frame', nothing);
  assets.loadDir('2d/default', 'frame', nothing);
  assets.loadDir('', 'json', nothing);
  // Card and well are new here; row was noted by the second load above and keeps that earlier
  // place.
  assets.loadList(['2d/ui/card', '2d/ui/row', '2d/ui/well'], 'frame', nothing);
  expect(tracer.resLoadSequenceLog).toEqual([
    ...['2d/ui/panel', '2d/ui/row', '2d/default', '2d/ui/card', '2d/ui/well'],
  ]);
});

// Covers text that does not parse, a parsed null, and 1, which is truthy but not true.
test.each(['', '{', 'null', '{"bEnabled":1}', '{"bEnabled":false}'])(
  'with the saved record "%s" no loading is noted',
  (record) => {
    // Taken before the start, so that the comparison below shows whether init has replaced it.
    const { load } = assets;
    const tracer = start(record);
    expect({
      bEnabled: tracer.bEnabled,
      log: tracer.resLoadSequenceLog,
      isOriginal: assets.load === load,
    }).toEqual({ bEnabled: false, log: undefined, isOriginal: true });
    expect(tracer.reportResLoadLog()).toBe(false);
  },
);
