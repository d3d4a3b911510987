/*
 * Tries the director's ways of changing views: going home with and without a preload, several
 * warps in a row, an unknown target, and dialogs stacked on one another.
 */
import { unchecked } from '#engine/unchecked';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { TestGroup } from '../vTestDialog';

/** Something large to load, so that the cover stays a little. */
const preloadResArr = ['music/dressing', 'music/smallgame'].map((url) => ({
  url,
  assetType: 'audio' as const,
}));

const prompt = (content: string) => ({ title: '提示', content, btnTexts: ['知道了'] });

export default {
  title: '转场',
  tests: {
    回到主界面: () => mgrDirector.goHome(),
    带进度的转场: () => mgrDirector.goHome({ preloadResArr }),
    // None of the three waits for the one before. The text of the first prompt says that it should
    // not be seen.
    一次去三个地方: () => {
      mgrDirector.warpDialogWithEffect('vPromptDialog', prompt('我不会出现。'));
      mgrDirector.goHome();
      mgrDirector.warpDialogWithEffect('vTestDialog');
    },
    // `unchecked` gets a name past the compiler that is no `DialogName`, to try the failing case
    // at run time.
    去不了的地方: () => mgrDirector.warpDialogWithEffect(unchecked('vNowhereDialog')),
    叠一个弹窗: () => mgrDirector.warpDialogWithSmallEffect('vPromptDialog', prompt('我叠在上面。')),
    叠两个弹窗: () => {
      mgrDirector.warpDialogWithSmallEffect('vPromptDialog', prompt('第一个。'));
      mgrDirector.warpDialogWithSmallEffect('vPromptInputConfirmDialog', {
        // The typed text comes back as a tip, which shows that the callback received it.
        fOnConfirm: (text: string) => mgrTip.showMsgTip(text),
      });
    },
  },
} satisfies TestGroup;
