/*
 * Runs guides on the real main screen. onMainScreen closes the list, lets guides run again and
 * starts the test a moment later. look writes a single trial step into the loaded guide table and
 * starts it by its id, while the first test wipes the record of completed guides and lets the
 * screen begin anew.
 */
import { GuideMaskType } from '#game/Const';
import { type GuideStep, stepsOf } from '#game/manager/core/guide/steps';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { registerGuideNodes } from '#game/view/dialog/main/hud/guidePoints';
import type { vHudDialog } from '#game/view/dialog/main/vHudDialog';
import { Timer } from '#zuframework/utils/Timer';
import type { TestGroup } from '../vTestDialog';
import { closeTestPanel } from './layer';

const TRIAL_ID = 999999;
const SHOW_TIME = 6;
const DOORS = ['vHudDialog.buttonDailyQuest', 'vHudDialog.buttonFreeDress'];

const hud = () => mgrDirector.getRunningSceneCanvas().find('root_vHudDialog/vHudDialog') as vHudDialog;

const onMainScreen = (run: () => void) => (): void => {
  closeTestPanel();
  mgrGuide.bDebugCloseGuide = false;
  Timer.callLater(0.1, run);
};

/** A step that is in no table, over the doors of the main screen. */
const look = (row: Partial<GuideStep>) =>
  onMainScreen(() => {
    registerGuideNodes(hud());
    // Based on a real step, with the given fields laid over it last. Each trial replaces the one
    // before under the same id.
    mgrCfg.getDb('guide_db')![TRIAL_ID] = [{ ...stepsOf(1)[1], bRepeat: true, nodeNames: DOORS, ...row }];
    mgrGuide.startGuide(TRIAL_ID, 0);
    Timer.callLater(SHOW_TIME, () => {
      // Cancels just the trial; by now it may be over and another guide active. The active id is
      // text, hence String.
      if (mgrGuide.activeGuideId === String(TRIAL_ID)) mgrGuide.cancelGuide();
    });
  });

export default {
  title: '新手引导',
  tests: {
    从头开始: onMainScreen(() => {
      mgrGuide.completedGuideIds.clear();
      // The emptied record is saved before it is loaded, or loading would bring the old one back.
      mgrGuide.saveRecord();
      mgrGuide.loadRecord();
      hud()._tryGuide();
    }),
    滑动箭头: look({ arrowType: 'slide', tipContent: '从左滑到右，看看有什么好玩的！' }),
    两只小手: look({ bDoubleNodeClickGuide: true, tipContent: '' }),
    只挡不暗: look({ maskType: GuideMaskType.none_passHole }),
    关闭引导: () => mgrGuide._debugCancelDebug(),
  },
} satisfies TestGroup;
