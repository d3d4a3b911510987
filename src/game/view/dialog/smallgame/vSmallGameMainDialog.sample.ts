/*
 * Moves each building's last collection back in time, so that its store counts as filled to the
 * given share.
 */
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSGameBox } from '#game/manager/smallgame/mgrSGameBox';
import { mgrSGameGourd } from '#game/manager/smallgame/mgrSGameGourd';
import { mgrSGameStore } from '#game/manager/smallgame/mgrSGameStore';
import { Tools } from '#zuframework/utils/Tools';

/** Some days in: stores half full, some games won. */
export default () => {
  mgrPlayer._playerName = '小汐';
  mgrSGameGourd.level = 4;
  mgrSGameBox.level = 3;
  for (const [building, share] of [
    [mgrSGameGourd, 0.85],
    [mgrSGameBox, 0.4],
  ] as const) {
    // A capacity of 1000 at 2 a second and a share of 0.4 give 200 seconds.
    const seconds = (share * building.getCapacity()) / building.getSecondOutputCount();
    building.lastReceiveRewardTime = Tools.time() - seconds;
  }
  mgrSGameStore.addSuccessCount(126);
};
