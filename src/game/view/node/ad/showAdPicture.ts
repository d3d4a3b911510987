/*
 * Fits an ad picture into a room by one scale for both sides, or empties the sprite when no frame
 * is given.
 */
import type { SpriteFrame } from '#engine/assets/types';
import type { Size } from '#engine/math';
import type { Sprite } from '#engine/ui/Sprite';

/** As large as the room allows; nothing is cut off. */
export const showAdPicture = (sprite: Sprite, room: Size, frame?: SpriteFrame | null): void => {
  sprite.sizeMode = 'custom';
  sprite.spriteFrame = frame ?? null;
  if (!frame) return;
  const { width, height } = frame.size;
  // The tighter side decides: 200 by 100 in a room of 100 by 100 gives 0.5, so 100 by 50. Small
  // pictures grow.
  const scale = Math.min(room.width / width, room.height / height);
  sprite.node.setContentSize(width * scale, height * scale);
};
