import type { PreloadEntry } from '#game/manager/core/director/preloads';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';

const WARDROBE = '2d/bg/wardrobe';

/** The background of the stage, or else that of her wardrobe. */
export const placeOf = (stage: Row<'stage_db'>): string => stage.background || WARDROBE;

/** The pictures that the dressing room shows as soon as it opens. */
export const roomPictures = (stage: Row<'stage_db'>): PreloadEntry[] => {
  const tabs = Object.values(mgrCfg.getDb('cosmetic_part_type_db') ?? {});
  const icons = tabs.filter(({ listOrder }) => listOrder > 0).map(({ icon }) => icon);
  return [placeOf(stage), ...icons].map((url) => ({ url, assetType: 'frame' }));
};

/** The pictures in the invitation to a stage: the place, the tags, and the reward of the first pass. */
export const invitationPictures = (stage: Row<'stage_db'>): string[] => {
  const { gradeIds, firstRewardPartId } = stage;
  const tags = (gradeIds ?? []).map((id) => mgrCfg.get('cosmetic_subject_tag_db', id, 'texture'));
  const reward = firstRewardPartId && mgrPlayer.getIcon(firstRewardPartId);
  return [placeOf(stage), ...tags, reward].filter((url) => !!url) as string[];
};
