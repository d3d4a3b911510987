/*
 * Draws one stage of the map and answers touches on it. fillData works out from mgrStage whether
 * the stage is done, current or closed, and sets the labels, backgrounds and flags from that and
 * the first reward, so it can run again for another stage. A touch gives its feedback at once and
 * calls fOnClick a moment later, with the stage number that fillData has stored in the context.
 */
import { moveBy, repeat, sequence } from '#engine/action';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrDebug } from '#game/manager/dev/mgrDebug';
import { mgrStage, PASSED } from '#game/manager/dress/mgrStage';
import { Timer } from '#zuframework/utils/Timer';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

interface StageNodeContext extends Context {
  stageId?: number;
  fOnClick?: (stageId: number) => void;
}

const CLICK_DELAY = 0.1;
const SHAKES = 3;

export const isStageDone = (stageId: number): boolean =>
  mgrDebug.bUnlockAll || mgrStage.getStageRating(stageId) >= PASSED;

/** The stage that the player has come to. */
const currentStageId = (): number =>
  mgrStage.getMaxUnlockedStageIdByChapterId(mgrStage.getMaxUnlockedChapterId() ?? 1) ?? 1;

/** A stage on the map: done, next, or still closed. */
export class vStageNode extends withPrefab(ViewBase, 'node/vStageNode') {
  static override waits = ['fillData'];
  declare context: StageNodeContext;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    if (this.context.stageId) this.fillData(this.context.stageId);
  }

  fillData(stageId: number): void {
    this.context.stageId = stageId;
    const bDone = isStageDone(stageId);
    // If stage 7 is the newest one and not done, 7 is current and 8 is closed. Once 7 is done it
    // stops being current, even if nothing newer is unlocked.
    const bCurrent = !bDone && stageId === currentStageId();
    // the reward shows as long as it can be won
    const reward = bDone ? 0 : mgrStage.getFirstRewardItem(stageId);
    this.labelStageClosed.string = this.labelStageOpened.string = `${stageId}`;
    // A reward takes the place of the number, and a done stage shows neither.
    this.labelStageClosed.node.active = !bDone && !bCurrent && !reward;
    this.labelStageOpened.node.active = bCurrent && !reward;
    this.nodeBgClosed.active = !bDone;
    this.nodeBgOpened.active = this.nodeUnlockedFlag.active = bDone;
    this.nodeBgCurrent.active = bCurrent;
    this.nodeLockFlag.active = !bDone && !bCurrent;
    this.spriteIcon.node.active = !!reward;
    if (reward) this.spriteIcon.loadSpriteFrameAndKeepSize(mgrPlayer.getIcon(reward));
  }

  onTouchButtonContent(event: TouchLike): void {
    const { stageId, fOnClick } = this.context;
    if (!event.isClick() || !stageId) return;
    if (stageId > currentStageId()) this.#shake();
    else mgrTip.sparkle(this);
    // This runs for closed stages too, so fOnClick has to decide what a touch on one of them does.
    Timer.callLater(CLICK_DELAY, () => fOnClick?.(stageId), this);
  }

  #shake(): void {
    const node = this.nodeContentBase;
    // Overlapping shakes would add their offsets together.
    if (node.getNumberOfRunningActions()) return;
    const aside = (time: number, x: number) => moveBy(time, { x, y: 0 });
    // The offsets -6, 12 and -6 add up to 0, so the node ends where it began, after 3 * 0.2 = 0.6
    // seconds.
    node.runAction(repeat(sequence(aside(0.05, -6), aside(0.1, 12), aside(0.05, -6)), SHAKES));
  }
}
