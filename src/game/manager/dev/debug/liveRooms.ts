/*
 * Logs one line for each given room that has a box, then one line for the player's place in the
 * ranking. Both refreshes run before anything is read, because the text of a room depends on its
 * state and an old state would pick the wrong line.
 */
import { E_PLAYER_BOX_STATE, mgrOfflinePvp, type PlayerBox } from '#game/manager/contest/mgrOfflinePvp';
import { Tools } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';

/**
 * There is no default case, so a new box state needs its own text here.
 */
const describe = (room: number, box: PlayerBox): string => {
  switch (box.state) {
    case E_PLAYER_BOX_STATE.locked:
      return zu.format('直播间%d：未解锁', room);
    case E_PLAYER_BOX_STATE.ready:
      return zu.format('直播间%d：空闲', room);
    case E_PLAYER_BOX_STATE.showing: {
      const score = mgrOfflinePvp.calcBoxCurrScore(room);
      const left = mgrOfflinePvp.getSurplusLiveTime(room);
      const text = '直播间%d：直播中。得分：%d/%d，剩余时间：%d秒，套装：%s';
      return zu.format(text, room, score, box.score, left, box.avatarText);
    }
    case E_PLAYER_BOX_STATE.end: {
      const rewards = JSON.stringify(mgrOfflinePvp.calcBoxRewards(room));
      return zu.format('直播间%d：直播结束，奖励：%s', room, rewards);
    }
    case E_PLAYER_BOX_STATE.cd:
      // The wait is counted from now: with nextBeginTime 1000 and the time 970, 30 seconds are
      // left.
      return zu.format('直播间%d：CD中，剩余时间：%d秒', room, box.nextBeginTime - Tools.time());
  }
};

/** Logs the state of the player's live rooms and her place in the weekly contest. */
export const reportLiveRooms = (rooms: readonly number[]): void => {
  mgrOfflinePvp.refreshBoxState();
  mgrOfflinePvp.refreshPlayerData();
  for (const room of rooms) {
    const box = mgrOfflinePvp.getBox(room);
    // A room without a box is skipped.
    if (box) console.log(describe(room, box));
  }
  const player = mgrOfflinePvp.getPlayerData();
  const outfit = mgrOfflinePvp.getPlayerBestAvatarData();
  console.log(
    player
      ? zu.format('排行榜：第%d名，得分：%d，形象：%s', player.rank, player.score, outfit)
      : '排行榜：未上榜',
  );
};
