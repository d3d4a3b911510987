/*
 * Opens the result dialog with sample outfits of different quality, some with a fixed score. show
 * takes a function, so handIn runs at each tap and the dialog gets a new context each time.
 */
import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { ResultContext } from '#game/manager/dress/StageRoom';
import { handIn } from '#game/view/dialog/dress/vResultDialog.sample';
import type { TestGroup } from '../vTestDialog';

const show = (result: () => ResultContext) => () =>
  mgrDirector.warpDialogWithEffect('vResultDialog', result());

export default {
  title: '结算',
  tests: {
    搭得真好: show(() => handIn('good')),
    '搭得真好，看过视频': show(() => ({ ...handIn('good'), bVideoScore: true })),
    差一点点: show(() => handIn('middling')),
    完全不搭: show(() => handIn('bad')),
    只得七分: show(() => handIn('bad', 7)),
    零分: show(() => handIn('bad', 0)),
  },
} satisfies TestGroup;
