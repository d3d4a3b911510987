/*
 * Shows tips and prompts with one, two and three buttons, an input and a waiting dialog. Answers
 * are made visible by say, which returns a callback that shows the given text as a tip.
 */
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrTip } from '#game/manager/core/mgrTip';
import { Timer } from '#zuframework/utils/Timer';
import type { TestGroup } from '../vTestDialog';

const say = (text: string) => () => mgrTip.showMsgTip(text);

export default {
  title: '提示与弹窗',
  tests: {
    一个按钮: () => mgrTip.alertPrompt('提示', '网络好像睡着了，请稍后再试', '知道了', say('知道了')),
    两个按钮: () =>
      mgrTip.alertPrompt2(
        '提示',
        '花费 60 钻石\n兑换一小时收益吗？',
        '不了',
        '兑换',
        say('不了'),
        say('兑换'),
      ),
    // Opened directly, as the two helpers above take one or two buttons. Callbacks belong to the
    // buttons by position.
    三个按钮: () =>
      mgrDirector.openDialog('vPromptDialog', {
        title: '提示',
        content: '离开前要保存今天的造型吗？',
        btnTexts: ['离开', '保存', '返回'],
        callbacks: [say('离开'), say('保存'), say('返回')],
      }),
    礼物提示: () =>
      mgrTip.alertPrompt('提示', '直播人气大涨！', '去看看', null, { rewardLikeAmount: 1234567 }),
    同名弹窗只留一个: () => {
      mgrTip.alertPrompt2('提示', '我是第一个，马上会被替换。', '取消', '确定');
      // The pause leaves the first prompt on screen for a second before the second takes its name.
      Timer.callLater(1, () => mgrTip.alertPrompt('提示', '我是第二个，第一个已经关闭。', '知道了'));
    },
    输入: () =>
      mgrDirector.openDialog('vPromptInputConfirmDialog', {
        fOnConfirm: (text: string) => mgrTip.showMsgTip(text),
      }),
    请稍候: () => mgrTip.openWaitingDialog(),
    五条提示: () => {
      // All five are asked for at once, to see how tips follow each other.
      for (const n of ['一', '二', '三', '四', '五']) mgrTip.showMsgTip(`第${n}条提示`);
    },
  },
} satisfies TestGroup;
