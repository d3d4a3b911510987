/*
 * Tests for the live room. Those that act on a room go through inRoom, which looks for an open one
 * at the tap and shows a tip if there is none. The other two need no room: one opens it, one
 * changes an amount the player owns.
 */
import { nodesNamed } from '#engine/input/reach';
import { Const } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { vPvpPkDialog } from '#game/view/dialog/contest/vPvpPkDialog';
import type { TestGroup } from '../vTestDialog';

/** Does something in the live room that lies beneath the panel. */
const inRoom = (act: (room: vPvpPkDialog) => void) => () => {
  const room = nodesNamed('vPvpPkDialog').at(-1) as vPvpPkDialog | undefined;
  // A room without its left item isn't ready yet. This check is what allows the ! on pkItemLeft
  // below.
  if (room?.pkItemLeft) act(room);
  else mgrTip.showMsgTip('先进直播间');
};

const nextGiftWins = (): void => {
  const full = mgrCfg.get('pvp_like_reward_db', 1, 'count');
  // One short of the first reward: if its count were 10, the amount becomes 9.
  mgrPlayer._setItemAmount(Const.ITEM_ID_PVP_REWARD_CURR_NUM, full - 1);
};

export default {
  title: '直播间',
  tests: {
    进直播间: () => mgrDirector.warpDialogWithEffect('vPvpPkDialog'),
    下一个礼物开抽奖: nextGiftWins,
    看看能中什么: inRoom((room) => room.lottery!.tryEnterRewardSecondStepUI()),
    主播收到喜欢: inRoom(({ pkItemLeft }) => pkItemLeft!.playLikeEffect()),
    主播跳一跳: inRoom(({ pkItemLeft }) => pkItemLeft!.jump(true)),
    主播发光: inRoom((room) => room.addChooseEffect(room.nodeAvatarShowTalk)),
  },
} satisfies TestGroup;
