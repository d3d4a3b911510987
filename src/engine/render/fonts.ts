import type { FontTable } from '../text/fonts';
import { refreshTexts } from './LabelContent';
import { familyOf } from './text';

/**
 * Fetches the font files of the table; `base` stands before their addresses. Texts that are shown meanwhile are drawn
 * again, their sizes stay.
 */
export const loadFonts = async (table: FontTable, base: string): Promise<void> => {
  const files = new Set(Object.values(table.lists).flatMap((faces) => faces.flatMap((face) => face.files)));
  const load = async (file: string): Promise<void> => {
    const font = new FontFace(familyOf(file), `url("${base}${file}")`);
    document.fonts.add(font);
    await font.load();
    refreshTexts();
  };
  const results = await Promise.allSettled([...files].map(load));
  for (const result of results) if (result.status === 'rejected') console.error('font:', result.reason);
};
