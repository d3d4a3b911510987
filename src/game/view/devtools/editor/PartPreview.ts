/*
 * Dresses a doll for the editors to work on. The parts are put into structAvatar first and the
 * view is created from it afterwards, so the view starts out with them on.
 */
import { Color } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { sAvatar } from '#game/manager/dress/sAvatar';
import type { vAvatar } from '#game/view/node/dress/vAvatar';
import { addCross } from '../scenes/cross';

const RED = new Color(255, 0, 0);
const LENGTH = 10000;
const FEET_Y = -300;

/** The girl in her first clothes with the given parts on. A red cross marks her origin. */
export class PartPreview extends Node {
  readonly structAvatar = new sAvatar();
  readonly viewAvatar: vAvatar;

  constructor(partIds: readonly number[]) {
    super('preview');
    this.setPosition(0, FEET_Y);
    addCross(this, RED, LENGTH, 1);
    for (const partId of partIds) {
      // The command needs the type as well as the id, so the type is looked up in the part's row.
      const partType = mgrCfg.get('cosmetic_part_db', partId, 'type');
      this.structAvatar.onCmd('CMD_AVATAR_PART_REPLACE', { partType, partId });
    }
    this.viewAvatar = mgrDirector.createView('vAvatar', { structAvatar: this.structAvatar })!;
    this.addChild(this.viewAvatar);
  }
}
