/*
 * Chooses which missing parts a stage offers for a video. The missing parts are gathered once,
 * then split by tab, and each tab adds its picks to one dictionary keyed by part id. A part that
 * two tabs hold is therefore entered just once.
 */
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { Tools } from '#zuframework/utils/Tools';

declare module '#content' {
  // Written onto the shared config row, and just for tabs with more candidates than places, so it
  // may be left over from an earlier stage.
  interface cosmetic_part_db {
    __matchedSubjectCount?: number;
  }
}

export type PartIdDict = Record<number | string, boolean>;

const matches = (stage: Row<'stage_db'>, part: Row<'cosmetic_part_db'>): number => {
  const asked = (stage.gradeIds ?? []).map(Number);
  return part.topSubjectIds.filter((tag) => asked.includes(tag)).length;
};

/** Parts that suit the stage come first. */
const pickOfTab = (
  stage: Row<'stage_db'>,
  candidates: Row<'cosmetic_part_db'>[],
  count: number,
): Row<'cosmetic_part_db'>[] => {
  if (candidates.length <= count) return candidates;
  const matched: Row<'cosmetic_part_db'>[] = [];
  const others: Row<'cosmetic_part_db'>[] = [];
  // Reverses the array in place, which is harmless to `missing` because the caller passes a
  // filtered copy.
  for (const part of candidates.reverse()) {
    part.__matchedSubjectCount = matches(stage, part);
    (part.__matchedSubjectCount > 0 ? matched : others).push(part);
  }
  if (matched.length >= count) return Tools.randomGotArrayDatas(matched, count);
  // With a count of 3, one matching part and five others, the match is kept and two of the others
  // are drawn.
  return [...matched, ...Tools.randomGotArrayDatas(others, count - matched.length)];
};

/** Parts that the player lacks and may try on for a video: up to `count` for each tab. */
export const pickTrialParts = (stage: Row<'stage_db'>, banned: PartIdDict, count: number): PartIdDict => {
  const missing: Row<'cosmetic_part_db'>[] = [];
  mgrCfg.forDb('cosmetic_part_db', (id, part) => {
    if (!part.bIgnoreInGrade && !banned[id] && mgrPlayer.getItemAmount(id) <= 0) missing.push(part);
  });
  const offers: PartIdDict = {};
  mgrCfg.forDb('cosmetic_part_type_db', (_type, tab) => {
    // Written as a negation so that a tab without a `listOrder` is skipped as well, not just one
    // with 0 or less.
    if (!(tab.listOrder > 0)) return;
    const candidates = missing.filter(({ type }) => tab.containTypeDict[type]);
    for (const { id } of pickOfTab(stage, candidates, count)) offers[id] = true;
  });
  return offers;
};
