import { call, delay, sequence } from '#engine/action';
import type { Point } from '#engine/math';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import type { vRoomDialog } from '../vRoomDialog';
import { flyPartIcon } from './flyPartIcon';

/** A part that may be worn first flies onto the doll. Nothing else can be touched until it is put on. */
export const tapPart = (room: vRoomDialog, partId: number, iconPos: Point): void => {
  const { nodeMask, panelPart, structAvatar, viewAvatar, nodeUIRoot } = room;
  if (nodeMask.active) return;
  room.guidePoint(`vRoomDialog.nodePart${partId}.prepareClick`);
  nodeMask.active = true;
  panelPart.dim();
  const unmask = () => {
    nodeMask.active = false;
  };
  const complete = () => {
    nodeMask.runAction(
      sequence(
        delay(0.1),
        call(() => panelPart.brighten(unmask)),
      ),
    );
    room.selectPart(partId);
  };
  const bWearable = mgrPlayer.getItemAmount(partId) > 0 || room.trialingPartDict[partId];
  if (structAvatar.isPartUsed(partId) || !bWearable) {
    complete();
    return;
  }
  // loads while the icon flies
  mgrCosmetic.preloadPartResources(partId);
  flyPartIcon(partId, iconPos, viewAvatar, nodeUIRoot, complete);
};
