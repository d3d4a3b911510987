import type { Row } from '#game/manager/core/mgrCfg';

const PRAISE = [728, 729];
const DOUBT = [730, 731];

/** What she hums about a part: she knows what the stage asks for. */
export const commentSounds = (stage: Row<'stage_db'>, part: Row<'cosmetic_part_db'>): number[] => {
  if (stage.bDisableSubject || !stage.gradeIds?.length) return [];
  const asked: number[] = stage.gradeIds.map(Number);
  const matches = asked.filter((tag) => part.topSubjectIds.includes(tag)).length;
  if (!matches) return DOUBT;
  return matches === asked.length ? PRAISE : [];
};
