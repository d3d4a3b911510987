/*
 * Builds in code the ten nodes that StarBar expects under the names nodeGreyStart1 to 5 and
 * nodeBrightStart1 to 5. StarBar's setLevel then works unchanged, but only after the loop has
 * filled these fields.
 */
import { Node } from '#engine/scene/Node';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { Context } from '#zuframework/view/Context';
import { StarBar } from './StarBar';

const PICTURE = { bright: '2d/icon/icon_mirror_item_hd', grey: '2d/icon/icon_mirror_item_grey_hd' };
const STEP = 64;

/** A bar with mirrors in place of the stars. It has no prefab. */
export class vMirrorLevelBar extends StarBar {
  declare context: Context & { level: number };

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    for (const n of [1, 2, 3, 4, 5] as const) {
      const place = new Node(`mirror${n}`);
      // Centres the row on 0: the places lie at -128, -64, 0, 64 and 128.
      place.x = (n - 3) * STEP;
      this.addChild(place);
      this[`nodeGreyStart${n}`] = place.addChild(mgrDirector.createSpriteNode(PICTURE.grey));
      // Added after the grey one, so the bright picture covers it when it is active.
      this[`nodeBrightStart${n}`] = place.addChild(mgrDirector.createSpriteNode(PICTURE.bright));
    }
    this.setContentSize(5 * STEP, STEP);
    this.setLevel(this.context.level);
  }
}
