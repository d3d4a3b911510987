import type { Sprite } from '#engine/ui/Sprite';
import { mgrDirector } from '#game/manager/core/mgrDirector';

/** In the size that the sprite has. The same address is asked for once, and no longer when the view is gone. */
export const showGamePicture = (sprite: Sprite, url: string): void => {
  if (!url) sprite.spriteFrame = null;
  if (!url || sprite._sprite_frame_url === url) return;
  sprite._sprite_frame_url = url;
  const show = (_error: unknown, frame: Parameters<Sprite['setSpriteFrameAndKeepSize']>[0] | null): void => {
    if (sprite._sprite_frame_url !== url) return;
    if (frame) sprite.setSpriteFrameAndKeepSize(frame);
    // one that could not be had may be asked for again
    sprite._sprite_frame_url = frame ? url : undefined;
  };
  mgrDirector.loadRes(url, 'frame', show, sprite.node);
};
