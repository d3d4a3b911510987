/*
 * Builds contexts for the result screen from named outfits. The names are turned into parts and
 * scored by the stage's tags, and the stage is then finished through the manager, so the game's
 * own records take part and its tables must be loaded.
 */
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { mgrStage } from '#game/manager/dress/mgrStage';
import type { ResultContext } from '#game/manager/dress/StageRoom';
import { sAvatar } from '#game/manager/dress/sAvatar';

/** Outfits for the concert on the beach. */
export const OUTFITS = {
  good: 'hair/sidebraid dress/daisy hairdeco/antlers handdeco/microphone necklace/starchain shoes/starstage wing/dragonfly',
  middling: 'hair/sidebraid dress/daisy hairdeco/wreath handdeco/bouquet shoes/duckling',
  bad: 'hair/bob dress/bunnysleep shoes/slipper',
} as const;

const BEACH = 6;

/**
 * Each name is the end of an icon path: `dress/daisy` finds the part with `2d/part/dress/daisy`. A
 * name without a part throws.
 */
const dressed = (names: string): sAvatar => {
  const parts = Object.values(mgrCfg.getDb('cosmetic_part_db')!);
  const avatar = new sAvatar();
  avatar.fillByPartIds(
    names.split(' ').map((name) => parts.find(({ icon }) => icon === `2d/part/${name}`)!.id),
  );
  return avatar;
};

/** The context after handing in an outfit, with the score that it gets or with another one. */
export const handIn = (
  outfit: keyof typeof OUTFITS,
  forcedScore?: number,
  stageId = BEACH,
): ResultContext => {
  const structAvatar = dressed(OUTFITS[outfit]);
  const tags = mgrCfg.get('stage_db', stageId, 'gradeIds');
  // A forced score of 0 counts as well, since only a missing one is calculated.
  const score = forcedScore ?? mgrCosmetic.calcPartsTotalScore(tags, structAvatar.getUsedPartIds());
  return {
    stageResult: mgrStage.finishStage(stageId, score),
    structAvatar,
    preloadResArr: [],
  };
};

export default (): ResultContext => handIn('good');
