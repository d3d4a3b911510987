/*
 * Plays the game in a browser from which newer built-in functions have been deleted. The deletion
 * runs as an init script, before any script of the page, so the page never sees them. The paths of
 * the requested scripts then tell which build it has loaded.
 */
import { expect, inject } from 'vitest';
import { openGame } from '../../tools/browser.mjs';
import { PHONE, test } from './page';

/** Makes a browser as poor as the oldest that play the game; it still reads newer syntax. */
const forget = () => {
  // The prototype above Uint8Array.prototype is shared by all kinds of typed arrays, so they all
  // lose these methods.
  const lost: [object, string[]][] = [
    [window, ['structuredClone', 'WeakRef', 'FinalizationRegistry']],
    [Array.prototype, ['at', 'findLast', 'findLastIndex', 'toReversed', 'toSorted', 'toSpliced', 'with']],
    [String.prototype, ['at', 'replaceAll', 'isWellFormed']],
    [Object.getPrototypeOf(Uint8Array.prototype), ['at', 'findLast', 'toReversed', 'toSorted', 'with']],
    [Object, ['hasOwn', 'groupBy']],
    [Promise, ['any', 'try', 'withResolvers']],
    [URL, ['canParse', 'parse']],
    [Intl, ['Segmenter']],
    [Animation.prototype, ['finished']],
    [Element.prototype, ['replaceChildren', 'checkVisibility']],
    [AbortSignal, ['any', 'timeout']],
    [crypto, ['randomUUID']],
  ];
  // Reflect.deleteProperty returns false where a property cannot be deleted, instead of throwing,
  // and a name that the browser lacks does no harm.
  for (const [owner, names] of lost) for (const name of names) Reflect.deleteProperty(owner, name);
};

test('an old browser loads the build for it, with all that it lacks, and plays, in 3D, too', async ({
  browser,
}) => {
  const context = await browser.newContext(PHONE);
  const page = await context.newPage();
  await page.addInitScript(forget);
  const scripts: string[] = [];
  // Listens before the game is opened, or the first scripts would be missed.
  page.on('request', (request) => {
    if (request.url().endsWith('.js')) scripts.push(new URL(request.url()).pathname);
  });
  const errors = await openGame(page, inject('address'));
  await page.evaluate(() => window.__game!.open('vSmallGameBoxDialog'));
  expect(scripts.filter((path) => !path.includes('/assets/older/'))).toEqual([]);
  expect(errors).toEqual([]);
  await context.close();
});
