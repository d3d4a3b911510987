import { Component } from '#engine/scene/Component';
import { mgrDirector } from '#game/manager/core/mgrDirector';

const LONGEST_TICK = 1 / 30;

/**
 * The time of a play, while it is enabled. On a slow device it runs slower, so that nobody loses time between two frames,
 * and it stands still while the page is hidden or another dialog lies above.
 */
export class JigsawClock extends Component {
  remainTime = 0;
  onTick: () => void = () => {};

  override update(dt: number): void {
    if (mgrDirector.isCovered(this.node)) return;
    this.remainTime = Math.max(0, this.remainTime - Math.min(dt, LONGEST_TICK));
    this.onTick();
  }
}
