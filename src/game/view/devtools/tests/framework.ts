/*
 * Opens the prompt dialog, once alone and once twice under the same name, a second apart, so the
 * first can be seen before it is replaced.
 */
import { Timer } from '../../../../zuframework/utils/Timer';
import { mgrDirector } from '../../../manager/core/mgrDirector';

const prompt = (content: string, ...btnTexts: string[]) =>
  mgrDirector.openDialog('vPromptDialog', { title: '提示', content, btnTexts });

export default {
  title: '弹窗',
  tests: {
    打开一个弹窗: () => prompt('后面的界面变暗了，\n而且点不到。', '知道了'),
    同名弹窗只留一个: () => {
      prompt('我是第一个，马上会被替换。', '取消', '确定');
      Timer.callLater(1, () => prompt('我是第二个，第一个已经关闭。', '知道了'));
    },
  },
};
