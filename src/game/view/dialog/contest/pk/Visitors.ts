/*
 * Sends a random name across the screen from right to left at irregular intervals. `update` is
 * polled, compares the clock with a planned time and plans the next notice whenever it shows one.
 * A single node is reused, and its original position serves as the middle of the path.
 */
import { fadeIn, moveTo, parallel, sequence } from '#engine/action';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { Tools } from '#zuframework/utils/Tools';
import type { vPvpPkDialog } from '../vPvpPkDialog';

const LONGEST_GAP = 5;

/** Notices that cross the screen when a viewer comes in. */
export class Visitors {
  nextAutoAddPersonEnterTipTime: number | null = null;
  readonly #home: { x: number; y: number };

  constructor(readonly view: vPvpPkDialog) {
    const { x, y } = view.nodePersonEnterTip;
    this.#home = { x, y };
  }

  /** Called every frame while a contestant presents herself. */
  update(): void {
    const now = Tools.time();
    // Fills in a time only while none is set, so the first call merely plans a notice 2 to 4
    // seconds ahead.
    this.nextAutoAddPersonEnterTipTime ??= now + Tools.random(2, 4);
    if (now < Tools.cutTime(this.nextAutoAddPersonEnterTipTime, LONGEST_GAP)) return;
    this.nextAutoAddPersonEnterTipTime = now + Tools.random(3, LONGEST_GAP);
    const { labelPersonEnterTip, nodePersonEnterTip: notice } = this.view;
    const { x, y } = this.#home;
    labelPersonEnterTip.string = mgrPlayer.createRandomName();
    notice.stopAllActions();
    // Starts one screen width to the right, rushes to 50 right of home, drifts 100 units in one
    // second so that the name can be read, then rushes out to the left. The whole crossing takes
    // 1.6 seconds, less than the shortest planned gap of 3.
    notice.setPosition(x + mgrDirector.width, y);
    notice.opacity = 0;
    notice.runAction(
      sequence(
        parallel(moveTo(0.3, { x: x + 50, y }), fadeIn(0.1)),
        moveTo(1, { x: x - 50, y }),
        moveTo(0.3, { x: x - mgrDirector.width, y }),
      ),
    );
  }
}
