/*
 * Gives the test panel its dressing-room entries. Three of them start a stage or a live match, one
 * fills the wardrobe, and two tell the ad manager how many videos it has.
 */
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrStage } from '#game/manager/dress/mgrStage';
import type { TestGroup } from '../vTestDialog';

const LAST_STAGE = 10;

const enter = (stageId: number) => () => mgrStage.beginStage(stageId);

const ownAllParts = (): void => {
  let added = 0;
  mgrCfg.forDb('cosmetic_part_db', (id) => {
    // Parts already owned are skipped, so a second run adds none and the tip says 0.
    if (mgrPlayer.getItemAmount(id) > 0) return;
    mgrPlayer.addItemAmount(id, 1, '测试');
    added++;
  });
  mgrTip.showMsgTip(`衣柜里多了${added}件`);
};

const setVideos = (video: number) => () => {
  mgrAd.onMsgSdkAdvValidCount({ video });
  mgrTip.showMsgTip(video ? '可以试用' : '不能试用');
};

export default {
  title: '换装间',
  tests: {
    为第1关换装: enter(1),
    为最后一关换装: enter(LAST_STAGE),
    为直播换装: () => mgrStage.beginPvp(),
    拥有全部服装: ownAllParts,
    没有视频: setVideos(0),
    又有视频: setVideos(1),
  },
} satisfies TestGroup;
