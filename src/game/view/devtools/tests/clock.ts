import { restart } from '#engine/boot/restart';
import { clock } from '#engine/time/clock';
import { travel } from '#engine/time/travel';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { TestGroup } from '../vTestDialog';

/** Moves the game's clock and says where it stands. */
const go = (way: () => void) => () => {
  way();
  mgrTip.showMsgTip(new Date(clock.now()).toLocaleString('zh-CN', { dateStyle: 'full', timeStyle: 'short' }));
};

export default {
  title: '时间',
  tests: {
    过一个小时: go(() => travel.ahead(3600)),
    到明天: go(travel.toNextDay),
    到下个星期天: go(travel.toNextSunday),
    // features that have noted a later time would wait for it to come again
    '回到现在，重新开始': () => {
      travel.back();
      restart();
    },
    重新开始: restart,
  },
} satisfies TestGroup;
