/*
 * Checks that the headless host filters repeated visibility changes and answers from its script,
 * since other tests build on both.
 */
import { expect, test } from 'vitest';
import { headlessHost } from './headless';

test('hide and show come strictly in turn', () => {
  const host = headlessHost();
  const log: string[] = [];
  for (const type of ['hide', 'show']) host.events.on(type, () => log.push(type));
  // The host starts out shown, so this first call changes nothing and must not be logged.
  host.show();
  host.hide();
  host.hide();
  host.show();
  host.show();
  expect(log).toEqual(['hide', 'show']);
});

test('confirm boxes and the clipboard answer as scripted', () => {
  const host = headlessHost({ system: 'iOS' });
  host.answers.push(false);
  // The list holds one answer; the second box finds it empty and gets yes.
  expect({ first: host.confirm('a'), second: host.confirm('b'), system: host.system }).toEqual({
    first: false,
    second: true,
    system: 'iOS',
  });
  expect(host.messages).toEqual(['a', 'b']);
  expect(host.copy('text') && host.clipboard).toBe('text');
  host.clipboard = null;
  expect(host.copy('text')).toBe(false);
});
