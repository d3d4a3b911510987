import { Timer } from '../../../../zuframework/utils/Timer';
import type { DialogBase } from '../../../../zuframework/view/DialogBase';
import { GuideMaskType } from '../../../Const';
import { type GuideStep, stepsOf } from '../../../manager/core/guide/steps';
import { mgrCfg } from '../../../manager/core/mgrCfg';
import { mgrDirector } from '../../../manager/core/mgrDirector';
import { mgrGuide } from '../../../manager/core/mgrGuide';

const TRIAL_ID = 999999;
const SHOW_TIME = 6;
const DOORS = ['buttonDailyQuest', 'buttonFreeDress'];

const hud = (): any => mgrDirector.getRunningSceneCanvas().find('root_vHudDialog/vHudDialog');

/** The panel would lie above it. */
const onMainScreen = (run: () => void) => (): void => {
  (mgrDirector.getRunningSceneCanvas().find('root_vTestDialog/vTestDialog') as DialogBase).closeDialog(true);
  mgrGuide.bDebugCloseGuide = false;
  Timer.callLater(0.1, run);
};

/** A step that is in no table, over the doors of the main screen. */
const look = (row: Partial<GuideStep>) =>
  onMainScreen(() => {
    for (const name of DOORS) mgrGuide.registerGuideNode(`vHudDialog.${name}`, hud()[name].node);
    const nodeNames = DOORS.map((name) => `vHudDialog.${name}`);
    mgrCfg.getDb('guide_db')![TRIAL_ID] = [{ ...stepsOf(1)[1], bRepeat: true, nodeNames, ...row }];
    mgrGuide.startGuide(TRIAL_ID, 0);
    Timer.callLater(SHOW_TIME, () => {
      if (mgrGuide.activeGuideId === String(TRIAL_ID)) mgrGuide.cancelGuide();
    });
  });

export default {
  title: '新手引导',
  tests: {
    从头开始: onMainScreen(() => {
      mgrGuide.completedGuideIds.clear();
      mgrGuide.saveRecord();
      mgrGuide.loadRecord();
      hud()._tryGuide();
    }),
    滑动箭头: look({ arrowType: 'slide', tipContent: '从左滑到右，看看有什么好玩的！' }),
    两只小手: look({ bDoubleNodeClickGuide: true, tipContent: '' }),
    只挡不暗: look({ maskType: GuideMaskType.none_passHole }),
    关闭引导: () => mgrGuide._debugCancelDebug(),
  },
};
