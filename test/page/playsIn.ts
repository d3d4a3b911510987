/*
 * Defines a suite that drives a browser through the WebDriver tools and reads the game's state
 * with functions run inside the page. The first three tests depend on their order: the first opens
 * the settings and sets up the count of sounds, the second reads that count, and the third changes
 * a setting in the open dialog. The later ones load a shaky site of their own in the same browser.
 */
import { afterAll, beforeAll, describe, expect, inject, test } from 'vitest';
import { missingFor, openBrowser } from '../../tools/webdriver.mjs';
import { openShakySite, SPOILED } from './shaky';

declare global {
  interface Window {
    /** Sounds that have begun, and whether the machine can play any. */
    sounds: { begun: number; device?: boolean };
  }
}

/** Milliseconds after which a sound device has answered, if there is one. */
const ANSWER = 2000;

/**
 * Wraps start so that sounds are counted and still play. It has to run before the first touch, and
 * a reload undoes it.
 */
const listen = (wait: number) => {
  const { start } = AudioBufferSourceNode.prototype;
  window.sounds = { begun: 0 };
  AudioBufferSourceNode.prototype.start = function (...when) {
    window.sounds.begun++;
    start.apply(this, when);
  };
  // Browsers hold sound back until the user acts, so the context is made within the touch. If it
  // still is not running after the wait, there is no device.
  const ask = () => {
    const context = new AudioContext();
    setTimeout(() => {
      window.sounds.device = context.state === 'running';
    }, wait);
  };
  addEventListener('pointerup', ask, { once: true });
};

/** Files that the page has fetched more than once. */
const askedTwice = () => {
  const names = performance.getEntriesByType('resource').map(({ name }) => name);
  // Keeps a name whose first place lies before the current one: a, b, a gives a.
  return names.filter((name, i) => names.indexOf(name) < i);
};

const find = (node: string) => window.__game?.where(node);

/** A player's first minute in another browser than Chromium; skipped where the machine has none. */
export const playsIn = (name: 'Firefox' | 'WebKit'): void => {
  const missing = missingFor(name);
  const title = missing.length ? `${name} (there is no ${missing.join(', ')})` : name;

  describe.skipIf(missing.length)(title, () => {
    let browser: Awaited<ReturnType<typeof openBrowser>>;
    beforeAll(async () => {
      browser = await openBrowser(name);
    });
    // The browser is undefined if opening it has failed, and closing must not hide that error.
    afterAll(() => browser?.close());

    /** Touches a button until it has led on: while things still move it may not answer, or lie outside. */
    const press = async (button: string, next: string) => {
      // The button is looked up anew in each round because it may have moved. A touch that is
      // refused is dropped and simply tried again; there is no limit here but the time of the
      // test.
      while (!(await browser.run(find, next))) {
        const { x, y, width, height } = (await browser.until(find, button))!;
        await browser.touch({ x: x + width / 2, y: y + height / 2 }).catch(() => {});
      }
    };

    test('the game starts, and a touch opens a dialog', async () => {
      await browser.goTo(`${inject('address')}?guide=off`);
      await browser.until(find, 'CC_buttonSetting');
      expect(await browser.run(askedTwice)).toEqual([]);
      // The wait goes along as an argument, since a function run in the page cannot see the
      // constants of this module.
      await browser.run(listen, ANSWER);
      await press('CC_buttonSetting', 'vSettingDialog');
    });

    test('the first touch has switched the sound on, if the machine has any', async ({ skip }) => {
      // Stays falsy while no sound has begun and the device has not answered, so the waiting goes
      // on. A sound that has begun counts before the answer about the device.
      const begun = () => window.sounds.begun || (window.sounds.device === false && 'no device');
      skip((await browser.until(begun)) === 'no device');
    });

    test('what she has changed outlives a reload', async () => {
      await press('CC_buttonSfx', 'CC_nodeSfxOff');
      await browser.reload();
      // The reload has closed the dialog, and the switch can be seen again only once it is open.
      await press('CC_buttonSetting', 'vSettingDialog');
      expect(await browser.until(find, 'CC_nodeSfxOff')).toBeTruthy();
      expect(await browser.run(() => document.documentElement.dataset.boot ?? '')).toBe('');
    });

    test('a loading picture that stalls holds up nothing', async () => {
      // The second argument aims the stalling at the pictures under that path instead of at a
      // script.
      const site = openShakySite('stalled', '/bg_face_new/');
      await browser.goTo(site.address);
      await browser.until(find, 'CC_buttonSetting');
      await press('CC_buttonSetting', 'vSettingDialog');
      site.close();
    });

    test.for(Object.keys(SPOILED) as (keyof typeof SPOILED)[])(
      'a screen whose script was %s once opens all the same',
      async (how) => {
        const site = openShakySite(how);
        await browser.goTo(site.address);
        await browser.until(find, 'CC_buttonSetting');
        await press('CC_buttonSetting', 'vSettingDialog');
        site.close();
      },
    );
  });
};
