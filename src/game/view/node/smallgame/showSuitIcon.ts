import type { Sprite } from '#engine/ui/Sprite';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';

/** Shows a suit by its first part. false: there is no such suit. */
export const showSuitIcon = (sprite: Sprite, suitId: number): boolean => {
  const [partId] = mgrCfg.get('suit_db', suitId)?.displayIds ?? [];
  if (partId) sprite.loadSpriteFrameAndKeepSize(mgrPlayer.getIcon(partId));
  return !!partId;
};
