import { assets } from '../assets/assets';
import { Downloads } from '../assets/download';
import type { FontTable } from '../text/fonts';
import { familyOf } from '../text/fonts';
import { refreshTexts } from './LabelContent';

/**
 * Fetches the font files of the table; `base` stands before their addresses. Texts that are shown meanwhile are drawn
 * again, their sizes stay. The first files come at once, the next ones after `left`, when the player leaves the loading
 * screen. All others wait for `later`, too, then come one by one: what the player has just asked for needs the line more.
 */
export const loadFonts = async (
  table: FontTable,
  base: string,
  { left, later }: { left?: Promise<unknown>; later?: Promise<unknown> } = {},
): Promise<void> => {
  const downloads = new Downloads(assets.events);
  const read = (file: string): Promise<FontFace> =>
    downloads.read(base + file, (bytes) =>
      // as it is for every weight: browsers would make a bold one bolder still
      new FontFace(familyOf(file), bytes, { weight: '100 900' }).load(),
    );
  /** Loads all the files first, so that the texts are drawn again only once. */
  const load = async (...files: string[]): Promise<void> => {
    for (const result of await Promise.allSettled(files.map(read))) {
      if (result.status === 'fulfilled') document.fonts.add(result.value);
      else console.error('font:', result.reason);
    }
    refreshTexts();
  };
  const all = new Set(Object.values(table.lists).flatMap((faces) => faces.flatMap((face) => face.files)));
  const { first = [...all], next = [] } = table;
  const early = new Set([...first, ...next]);
  const loadRest = async (): Promise<void> => {
    await left;
    await load(...next);
    await later;
    for (const file of all) if (!early.has(file)) await load(file);
  };
  await Promise.all([...first.map((file) => load(file)), loadRest()]);
};
