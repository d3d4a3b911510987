/*
 * Shows one jigsaw piece by its fragment id, with an optional mask over it for a wrong position.
 */
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** A piece of a picture. */
export class vJigsawItem extends withPrefab(ViewBase, 'node/vJigsawItem') {
  static override waits = ['setFragmentId', 'setFlaseMask'];

  fragmentId = 0;

  setFragmentId(fragmentId: number): void {
    this.fragmentId = fragmentId;
    // Id 0 means no piece: the whole view is hidden and the last picture stays loaded underneath.
    // The next positive id shows it again.
    this.nodeResource!.active = fragmentId > 0;
    if (fragmentId) this.spriteIcon.loadSpriteFrame(mgrCfg.get('jigsaw_fragment_db', fragmentId, 'texture'));
  }

  getFragmentId(): number {
    return this.fragmentId;
  }

  /** Marks it as lying in the wrong place. */
  setFlaseMask(bWrong: boolean): void {
    this.spriteFalseMask.node.active = bWrong;
  }
}
