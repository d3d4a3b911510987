import type { Sprite } from '#engine/ui/Sprite';
import { mgrCfg } from '#game/manager/core/mgrCfg';

const UNKNOWN = '2d/icon/unknown';

/** Shows the portrait that a player has chosen. */
export const showHead = (sprite: Sprite, headIconIndex?: number): void => {
  const icon = mgrCfg.get('player_head_icon_db', headIconIndex || 1)?.icon;
  sprite.loadSpriteFrameAndKeepSize(icon || UNKNOWN);
};
