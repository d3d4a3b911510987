import { repeatForever, rotateBy } from '#engine/action';
import { withPrefab } from '#zuframework/view/withPrefab';
import { WarpCover } from './WarpCover';

const TURN_TIME = 6;

/** A small sign above the open screen, while a dialog loads for the first time. */
export class vWarpSmallDialogNode extends withPrefab(WarpCover, 'node/vWarpSmallDialogNode') {
  readonly MIN_WAIT_GAP = 0.01;
  readonly BLOCK_AFTER = 0.1;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.nodeLoadingFlag.runAction(repeatForever(rotateBy(TURN_TIME, -360)));
  }

  override playEffectIn(): void {
    if (!this.bEffectingIn) super.playEffectIn();
  }

  updateProgressByPercent(fraction: number): void {
    this.labelProcess.string = `${Math.floor(100 * fraction)}%`;
  }
}
