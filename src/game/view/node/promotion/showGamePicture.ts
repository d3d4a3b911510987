import type { SpriteFrame } from '#engine/assets/types';
import type { Sprite } from '#engine/ui/Sprite';
import { mgrDirector } from '#game/manager/core/mgrDirector';

/** Shows a picture of another game in the sprite's size. Once the view has gone, nobody asks for it any more. */
export const showGamePicture = (sprite: Sprite, url: string): void => {
  if (!url) sprite.spriteFrame = null;
  if (!url || sprite._sprite_frame_url === url) return;
  sprite._sprite_frame_url = url;
  const show = (_error: unknown, frame: SpriteFrame | null): void => {
    if (sprite._sprite_frame_url !== url) return;
    if (frame) sprite.setSpriteFrameAndKeepSize(frame);
    // after a failure it may be asked for again
    sprite._sprite_frame_url = frame ? url : undefined;
  };
  mgrDirector.loadRes(url, 'frame', show, sprite.node);
};
