import type { Node } from '#engine/scene/Node';
import type { StageRoom } from './StageRoom';
import { StageScriptBase } from './StageScriptBase';

/** A stage that the tutorial leads through: it hears of every choice. */
export class StageScriptGuide1 extends StageScriptBase {
  listPartRegisteredNodes: Record<string, Node> = {};
  listTypeRegisteredNodes: Record<string, Node> = {};

  /** The tutorial points at parts, so the list stays where it is. */
  override isAutoSelectPart(): boolean {
    return false;
  }

  override onTypeSelected(room: StageRoom, partType: number): void {
    room.sendMsg('MSG_GUIDE_POINT', { id: `vRoomDialog.nodePartType${partType}.click` });
    // she may wear the part already: the lesson then skips the tap on it, which would take it off
    const worn = room.structAvatar.getPartId(partType);
    if (worn) room.sendMsg('MSG_GUIDE_POINT', { id: `vRoomDialog.nodePart${worn}.prepareClick` });
  }

  override onPartSelected(room: StageRoom, partId: number): void {
    room.sendMsg('MSG_GUIDE_POINT', { id: `vRoomDialog.nodePart${partId}.click` });
  }

  onPartChanged(_room: StageRoom): void {}
}
