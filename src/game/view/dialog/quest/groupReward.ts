import type { Label } from '#engine/ui/Label';
import type { Sprite } from '#engine/ui/Sprite';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrDailyQuest } from '#game/manager/quest/mgrDailyQuest';

export interface GroupRewardNodes {
  spriteRewardUnit1: Sprite;
  spriteRewardUnit2: Sprite;
  spriteRewardUnit3: Sprite;
  labelRewardAmount1: Label;
  labelRewardAmount2: Label;
  labelRewardAmount3: Label;
}

/** The three items that the whole group of notices pays. */
export const showGroupReward = (nodes: GroupRewardNodes): void => {
  for (const [i, [itemId, amount]] of mgrDailyQuest.getGroupReward().entries()) {
    const n = (i + 1) as 1 | 2 | 3;
    nodes[`spriteRewardUnit${n}`].loadSpriteFrameAndKeepSize(mgrPlayer.getIcon(itemId));
    // the second one is gold, a large number
    nodes[`labelRewardAmount${n}`].string = n === 2 ? mgrPlayer.getFineAmountStr(amount) : `${amount}`;
  }
};
