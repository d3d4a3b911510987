/*
 * Extends the rows of `stage_db` in place with values that are worked out from their raw columns
 * and from other tables. `_processStageDb` walks the stages once and gives each its parsed weights
 * and tags, its own script instance, its chapter and its recommended parts. The module declaration
 * at the top adds the new fields to the row type, so the two must change together.
 */
import { CfgParser } from '#game/manager/core/cfg/CfgParser';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { stageScripts } from '#game/registry';
import { mgrCosmetic } from '../mgrCosmetic';
import { StageScriptBase } from '../StageScriptBase';

declare module '#content' {
  interface stage_db {
    /** By part type. */
    gradeWeights: Record<string, { weight: number; bRequired: boolean }>;
    gradeIds: string[];
    script: StageScriptBase;
    chapterId: number | undefined;
    recommendIds2: number[];
    recommendIdHash2: Record<string, boolean>;
  }
}

/** Reads "2.30,3=50": part type 2 has the weight 30, type 3 has 50 and must be worn. */
const gradeWeightsOf = (text: string): Record<string, { weight: number; bRequired: boolean }> => {
  const weights: Record<string, { weight: number; bRequired: boolean }> = {};
  for (const piece of text.split(',')) {
    // Only the first separator splits the piece, and it also tells whether the part is required.
    const at = piece.search(/[.=]/);
    if (at < 0) continue;
    const type = CfgParser.parseNumber(piece.slice(0, at));
    // Pieces without a readable type are dropped, while an unreadable weight counts as 0.
    if (type === null) continue;
    weights[type] = { weight: CfgParser.parseNumber(piece.slice(at + 1)) ?? 0, bRequired: piece[at] === '=' };
  }
  return weights;
};

const scriptOf = (name: string): StageScriptBase => {
  try {
    const Script = stageScripts.get(name);
    if (Script) return new Script();
    // An empty name is normal and gets the base script without a warning.
    if (name) console.warn(`there is no stage script ${name}`);
  } catch (error) {
    console.warn(`the stage script ${name} can't be made`, error);
  }
  return new StageScriptBase();
};

const chapterOf = (stageId: number): number | undefined => {
  let found: number | undefined;
  mgrCfg.forDb('stage_chapter_db', (_key, chapter) => {
    if (chapter.stageIds?.some((id: number | string) => Number(id) === stageId)) found = chapter.id;
    return found !== undefined;
  });
  return found;
};

export const joinStageTables = {
  _processStageDb(): void {
    mgrCfg.forDb('stage_db', (_key, stage) => {
      stage.gradeWeights = gradeWeightsOf(stage.gradeWeightsStr || '');
      // Empty pieces vanish, so "3;;5" gives ['3', '5'].
      stage.gradeIds = String(stage.gradeIdsStr ?? '')
        .split(';')
        .filter(Boolean);
      stage.script = scriptOf(stage.scriptName || '');
      stage.chapterId = chapterOf(Number(stage.id));
      stage.recommendIds2 = mgrCosmetic.getStagePartDatas(stage.id, true) ?? [];
      // Built from the list set just above, so the order of these two lines matters.
      stage.recommendIdHash2 = Object.fromEntries(stage.recommendIds2.map((id: number) => [id, true]));
    });
  },

  validateCfg(): void {},
};
