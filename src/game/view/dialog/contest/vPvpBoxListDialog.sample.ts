/*
 * Fills the contest with shows for a preview: rooms 1 to 3 get a dressed avatar and a theme, and
 * room 4 is unlocked but stays empty. Moving the begin times back by 2000 and 7300 makes the shows
 * look as if they had started earlier.
 */
import { E_PLAYER_BOX_STATE, mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { sAvatar } from '#game/manager/dress/sAvatar';

/** A room in each state. */
export default () => {
  if (!mgrPlayer.getName()) mgrPlayer.setName('小汐');
  const [first, second, third] = mgrOfflinePvp.getPvpDatas(3);
  const dress = (text: string) => {
    const avatar = new sAvatar();
    avatar.fillBySerializeText(text);
    return avatar;
  };
  mgrOfflinePvp.unlockBox(3);
  mgrOfflinePvp.startBoxShow(1, dress(first!.data), '糖果工厂');
  mgrOfflinePvp.startBoxShow(2, dress(second!.data), '月亮茶会');
  mgrOfflinePvp.startBoxShow(3, dress(third!.data), '灯会巡游');
  mgrOfflinePvp.getBox(1)!.beginTime -= 2000;
  mgrOfflinePvp.getBox(2)!.beginTime -= 7300;
  mgrOfflinePvp.getBox(3)!.beginTime -= 7300;
  // Room 3 has the same begin time shift as room 2, so its state is set by hand to tell the two
  // apart.
  mgrOfflinePvp.getBox(3)!.state = E_PLAYER_BOX_STATE.cd;
  mgrOfflinePvp.unlockBox(4);
  return {};
};
