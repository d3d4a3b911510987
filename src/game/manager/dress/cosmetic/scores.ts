import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import type { sAvatar } from '../sAvatar';

export type TagId = number | string;

export interface GradeReport {
  grade: number;
  scoredPartIds: number[];
  partTypeScores: Record<string, number>;
  ignoredTypes: number[];
  totalScore: number;
  totalWeight: number;
}

/** null for parts that don't count in a rating. */
const graded = (partId: number | string): Row<'cosmetic_part_db'> | null => {
  const part = mgrCfg.get('cosmetic_part_db', partId);
  return part && !part.bIgnoreInGrade ? part : null;
};

const sum = (numbers: readonly number[]): number => numbers.reduce((a, b) => a + b, 0);

export const scores = {
  /** The part's average points over those of the tags that it has, not rounded. */
  ofPart(tags: readonly TagId[], partId: number | string): number {
    const part = graded(partId);
    const own = part ? tags.flatMap((tag) => part[Number(tag)] || []) : [];
    return own.length ? sum(own) / own.length : 0;
  },

  /** The sum of the parts' scores, rounded down at the end. */
  ofParts(tags: readonly TagId[], partIds: readonly (number | string)[]): number {
    return Math.floor(sum(partIds.map((id) => scores.ofPart(tags, id))));
  },

  /** For each part type in a tab, the best part that the player owns. Of equal ones that with the higher level. */
  bestOfTab(tags: readonly TagId[], tabType: number | string): number[] {
    const types = mgrCfg.get('cosmetic_part_type_db', tabType)?.containTypeDict ?? {};
    const best: Record<string, { id: number; level: number; score: number }> = {};
    mgrCfg.forDb('cosmetic_part_db', (_key, { id, type, level }) => {
      if (!types[type] || mgrPlayer.getItemAmount(id) <= 0) return;
      const score = scores.ofPart(tags, id);
      const top = best[type] ?? { level: 0, score: 0 };
      if (score > top.score || (score > 0 && score === top.score && level > top.level))
        best[type] = { id, level, score };
    });
    return Object.values(best).map(({ id }) => id);
  },

  /** What the part would add to the outfit's score, in place of the worn part of the same type. */
  gain(tags: readonly TagId[], wornIds: readonly number[], partId: number): number {
    const typeOf = (id: number) => mgrCfg.get('cosmetic_part_db', id).type;
    const worn = wornIds.find((id) => typeOf(id) === typeOf(partId));
    return scores.ofPart(tags, partId) - (worn ? scores.ofPart(tags, worn) : 0);
  },

  /** Parts that the player owns and that would improve the outfit, the best first. */
  better(tags: readonly TagId[], wornIds: readonly number[]): number[] {
    const gain = (id: number) => scores.gain(tags, wornIds, id);
    const best = Object.keys(mgrCfg.getDb('cosmetic_part_type_db')!).flatMap((tab) =>
      scores.bestOfTab(tags, tab),
    );
    return [...new Set(best)].filter((id) => gain(id) > 0).sort((a, b) => gain(b) - gain(a));
  },

  /** Rates an outfit for a stage: the average over the part types that count there, by their weights. */
  grade(stage: Row<'stage_db'>, avatar: sAvatar): GradeReport {
    const scoredPartIds = avatar.getUsedPartIds();
    const partTypeScores: Record<string, number> = {};
    for (const id of scoredPartIds)
      partTypeScores[graded(id)!.type] = scores.ofPart(stage.gradeIds ?? [], id);
    const ignoredTypes: number[] = Object.keys(partTypeScores).flatMap(
      (type) => mgrCfg.get('cosmetic_part_type_db', type)?.beforeAddRemoveTypes ?? [],
    );
    let totalScore = 0;
    let totalWeight = 0;
    const weights: Record<string, { weight: number; bRequired: boolean }> = stage.gradeWeights ?? {};
    for (const [type, { weight, bRequired }] of Object.entries(weights)) {
      const score = partTypeScores[type];
      if (ignoredTypes.includes(Number(type)) || (score === undefined && !bRequired)) continue;
      totalScore += (score ?? 0) * weight;
      totalWeight += weight;
    }
    const mean = totalWeight ? Math.floor(totalScore / totalWeight) : 0;
    const grade = mean + (stage.scoreOffset || 0);
    return { grade, scoredPartIds, partTypeScores, ignoredTypes, totalScore, totalWeight };
  },
};
