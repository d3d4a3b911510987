import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { ItemIconBase } from './ItemIconBase';
import { vLevelBar } from './vLevelBar';

const STAR_SPACE = -12;

/** A reward of a stage. Context: `fOnClick`, called with the item's id, and `bShowOwn`. */
export class vStageItemIcon extends withPrefab(ItemIconBase, 'node/vStageItemIcon') {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.spriteOwnFlag.node.active = false;
    this.levelBar = new vLevelBar();
    this.levelBar.setSpace(STAR_SPACE);
    this.nodeLevel.addChild(this.levelBar);
  }
}
