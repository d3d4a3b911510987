import { assets } from '../assets/assets';
import { Downloads } from '../assets/download';
import type { FontTable } from '../text/fonts';
import { familyOf } from '../text/fonts';
import { refreshTexts } from './LabelContent';

/**
 * Fetches the font files of the table; `base` stands before their addresses. Texts that are shown meanwhile are drawn
 * again, their sizes stay. Files without characters of the first screens wait for `later`, then come one by one: what the
 * player has just asked for needs the line more.
 */
export const loadFonts = async (
  table: FontTable,
  base: string,
  later: Promise<unknown> = Promise.resolve(),
): Promise<void> => {
  const downloads = new Downloads(assets.events);
  const files = new Set(Object.values(table.lists).flatMap((faces) => faces.flatMap((face) => face.files)));
  let turn = later;
  const load = async (file: string): Promise<void> => {
    // as it is for every weight: browsers would make a bold one bolder still
    const font = await downloads.read(base + file, (bytes) =>
      new FontFace(familyOf(file), bytes, { weight: '100 900' }).load(),
    );
    document.fonts.add(font);
    refreshTexts();
  };
  const isFirst = (file: string) => !table.first || table.first.includes(file);
  const loadInTurn = (file: string): Promise<void> => {
    const loading = turn.then(() => load(file));
    turn = loading.catch(() => {});
    return loading;
  };
  const results = await Promise.allSettled(
    [...files].map((file) => (isFirst(file) ? load(file) : loadInTurn(file))),
  );
  for (const result of results) if (result.status === 'rejected') console.error('font:', result.reason);
};
