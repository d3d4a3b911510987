/*
 * Fills in the part of the prompt that is specific to a raise: two icons with their levels, and a
 * tip that names the higher level. The rest is left to MergePromptBase, whose loading step runs
 * first.
 */
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { withPrefab } from '#zuframework/view/withPrefab';
import { MergePromptBase, type MergePromptContext } from './MergePromptBase';

interface BuyLevelContext extends MergePromptContext {
  /** Parts 1 and 2 are those that can be bought now, and after the raise. */
  partId1: ItemId;
  partLevel1: number;
  partId2: ItemId;
  partLevel2: number;
}

const SOUND_OFFER = 523;

/** Offers a higher buy level. */
export class vPromptBuyMergeLevelDialog extends withPrefab(
  MergePromptBase,
  'dialog/vPromptBuyMergeLevelDialog',
) {
  /**
   * With declare this only narrows the type. A plain field here could be initialised to undefined
   * and hide the context that the base holds.
   */
  declare context: BuyLevelContext;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { partId1, partLevel1, partId2, partLevel2 } = this.context;
    mgrSound.play(SOUND_OFFER);
    this.spriteIcon1.loadSpriteFrameAndKeepSize(mgrPlayer.getIcon(partId1));
    this.spriteIcon2.loadSpriteFrameAndKeepSize(mgrPlayer.getIcon(partId2));
    this.labelLevel1.string = `${partLevel1}`;
    this.labelLevel2.string = `${partLevel2}`;
    // Names the level after the raise, so partLevel2 = 4 reads 4级部件.
    this.labelLevel2Tip.string = `${partLevel2}级部件`;
  }
}
