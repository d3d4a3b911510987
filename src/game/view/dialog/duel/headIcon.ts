import type { Sprite } from '../../../../engine/ui/Sprite';
import { mgrCfg } from '../../../manager/core/mgrCfg';

const UNKNOWN = '2d/icon/unknown';
/** On the board, whoever has not given a name. */
export const NAMELESS = '花花姑娘';

export const showHeadIcon = (sprite: Sprite, index: number | undefined): void =>
  sprite.loadSpriteFrameAndKeepSize(mgrCfg.get('player_head_icon_db', index || 1, 'icon') || UNKNOWN);
