import { Const } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import type { GrantedItem } from '#game/manager/core/player/grantItems';
import { mgrPkMirror } from '../mgrPkMirror';

const GOLD_SECONDS = 3600;
const POINT = Const.ITEM_ID_PKMIRROR_REWARD_PART_POINT;

/** How many wins a reward costs. */
const price = (): number => mgrCfg.get('pkmirror_config_db', 1).rewardSuccessCount || 1;

export function canTake(): boolean {
  return mgrPlayer.getItemAmount(POINT) >= price();
}

/** The next reward: the first part of the list that the player lacks, or gold if she has all. */
export function next(): GrantedItem {
  const partIds: number[] = mgrCfg.get('pkmirror_config_db', 1).partIds;
  const itemId = partIds.find((id) => mgrPlayer.getItemAmount(id) <= 0);
  if (itemId) return { itemId, amount: 1 };
  return { itemId: Const.ITEM_ID_GOLD, amount: GOLD_SECONDS * mgrPlayer.getBascRewardGold() };
}

/** Takes the wins for the next reward, which the caller has to grant. */
export function take(): { rewardData: GrantedItem | null; tip: string } {
  if (!canTake()) return { rewardData: null, tip: '胜利次数不足' };
  mgrPlayer.addItemAmount(POINT, -price(), '领取奖励点数');
  mgrPkMirror.state.historyRewardedNum++;
  mgrPkMirror.saveRecord();
  return { rewardData: next(), tip: '领取成功' };
}
