import type { Node } from '#engine/scene/Node';
import { sAvatar } from '#game/struct/dress/sAvatar';
import { showAvatar } from '../dress/showAvatar';
import { vAvatar } from '../dress/vAvatar';

/** A doll that holds still. Who stands there already changes, unseen until she wears everything. */
export const showOutfit = (holder: Node, text: string, scale: number): void => {
  const doll = holder.children.find((child) => child instanceof vAvatar);
  if (!doll) {
    const outfit = new sAvatar();
    outfit.fillBySerializeText(text);
    showAvatar(holder, outfit, { scale, bDisableSpine: true });
    return;
  }
  const { structAvatar } = doll.context;
  if (structAvatar.serializeToText() === text) return;
  structAvatar.fillBySerializeText(text);
  doll.opacity = 0;
  doll.refreshAll(() => {
    doll.opacity = 255;
  });
};
