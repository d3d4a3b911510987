/*
 * Encodes a few signals with the sound build's FLAC encoder, lets a real browser decode them, and
 * compares the result sample by sample.
 */
import { expect } from 'vitest';
import { encodeFlac } from '../../tools/content/sound/flac.mjs';
import { test } from './page';

const RATE = 24000;
const signals: Record<string, (i: number) => number> = {
  silence: () => 0,
  // Silence up to sample 3000, then a fading sine: its envelope starts at 0.7 and is down to about
  // 0.26 at sample 7000.
  bell: (i) => (i < 3000 ? 0 : 0.7 * Math.exp((3000 - i) / 4000) * Math.sin(i * 0.3)),
  noise: () => Math.random() * 2 - 1,
  'full scale': (i) => (i % 200 < 100 ? 1 : -1),
};

test('the browser hears what the sound build wrote, to the sample', async ({ browser }) => {
  const page = await browser.newPage();
  for (const [name, signal] of Object.entries(signals)) {
    const samples = Float64Array.from({ length: 10_007 }, (_, i) => signal(i));
    const heard = await page.evaluate(async (file) => {
      const bytes = Uint8Array.from(atob(file), (c) => c.charCodeAt(0));
      // decodeAudioData resamples to the rate of its context, so another rate than that of the
      // file would change the length.
      const sound = await new OfflineAudioContext(1, 1, 24000).decodeAudioData(bytes.buffer);
      return [...sound.getChannelData(0)];
    }, encodeFlac(samples, RATE).toString('base64'));
    expect(heard.length, name).toBe(samples.length);
    const worst = Math.max(...heard.map((s, i) => Math.abs(s - samples[i]!)));
    expect(worst, name).toBeLessThan(0.02);
  }
  await page.close();
});
