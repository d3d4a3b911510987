/*
 * Reads an outfit from its serialised text and puts it on the vAvatar in the holder, making one if
 * there is none. Nothing is redrawn when owner, face and clothes are unchanged, which suits rows
 * that are filled again and again.
 */
import type { Node } from '#engine/scene/Node';
import { CPartType } from '#game/Const';
import type { PvpData } from '#game/manager/contest/OfflineWeeklyRank';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { showAvatar } from '../dress/showAvatar';
import { vAvatar } from '../dress/vAvatar';

/**
 * Shows an outfit on a doll that holds still. A doll that is there already changes clothes, unseen until she wears
 * everything.
 */
export const showOutfit = (
  holder: Node,
  { data, faceId }: Pick<PvpData, 'data' | 'faceId'>,
  scale: number,
  whose?: string,
): void => {
  const outfit = new sAvatar();
  outfit.fillBySerializeText(data, faceId);
  const doll = holder.children.find((child) => child instanceof vAvatar);
  if (!doll) {
    showAvatar(holder, outfit, { scale, bDisableSpine: true, whose });
    return;
  }
  const { structAvatar } = doll.context;
  // Compared before the next line overwrites the owner; afterwards the two would always be equal.
  const bSameGirl = doll.context.whose === whose;
  doll.context.whose = whose;
  // The face comes apart from the text, as faceId, so equal texts alone don't prove an equal look.
  const bSameFace = structAvatar.getPartId(CPartType.BODY) === outfit.getPartId(CPartType.BODY);
  if (bSameGirl && bSameFace && structAvatar.serializeToText() === data) return;
  structAvatar.fillBySerializeText(data, faceId);
  doll.opacity = 0;
  doll.refreshAll(() => {
    doll.opacity = 255;
  });
};
