import type { Node } from '#engine/scene/Node';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { sAvatar } from '#game/manager/dress/sAvatar';
import type { AvatarContext, vAvatar } from './vAvatar';

export interface ShowAvatarOptions extends Partial<AvatarContext> {
  scale?: number;
  /** Runs when she stands there with all her clothes. */
  fOnDrawn?: () => void;
}

/** Shows the doll in a holder. She wears an outfit, or the given parts and the defaults for everything else. */
export const showAvatar = (
  holder: Node,
  outfit: sAvatar | readonly number[],
  { scale = 1, fOnDrawn, ...context }: ShowAvatarOptions = {},
): vAvatar => {
  let structAvatar = outfit as sAvatar;
  if (!(outfit instanceof sAvatar)) {
    structAvatar = new sAvatar();
    structAvatar.fillByPartIds(outfit as number[]);
  }
  const avatar = mgrDirector.createView('vAvatar', { ...context, structAvatar })!;
  avatar.setScale(scale);
  holder.addChild(avatar);
  avatar.refreshAll(fOnDrawn);
  return avatar;
};
