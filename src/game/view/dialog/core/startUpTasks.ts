import { ScleableButton } from '../../../../zuframework/component/ScleableButton';
import { Manager } from '../../../../zuframework/manager/Manager';
import { LoadingTask } from '../../../../zuframework/utils/LoadingTask';
import { mgrDirector, type PreloadKind } from '../../../manager/core/mgrDirector';
import { mgrRecord } from '../../../manager/core/mgrRecord';
import { mgrSdk } from '../../../manager/core/mgrSdk';
import { mgrSound } from '../../../manager/core/mgrSound';

const SOUND_CLICK = 101;

const CLIPS = ['2d/animation/defaultDialogOpen', '2d/animation/defaultDialogClose'];
/** What opens without a visible load. */
export const PREFABS = [
  'view/dialog/vHudDialog',
  'view/dialog/vMergeDialog',
  'view/node/vMergeItem',
  'view/dialog/vPromptAdDialog',
  'view/node/vGoldUp',
  'view/node/vAvatar',
  'view/node/vWarpSceneNode',
  'view/dialog/vNativeDialog',
  'view/dialog/vNativeBanner',
  'view/node/vGuideMask',
  'view/node/vGuideTip',
  'view/node/vWarpSmallDialogNode',
];

const preload = (name: string, url: string, kind: PreloadKind): LoadingTask =>
  new LoadingTask(name, (task) => mgrDirector.preloadRes(url, kind, () => task.triggerCompleted()));

const loadManagers = (task: LoadingTask): void => {
  ScleableButton.setSoundPlayHandler(() => mgrSound.play(SOUND_CLICK));
  ScleableButton.setTouchListenerHandler(() => mgrDirector.sendMsg('MSG_ON_BUTTON_TOUCHED'));
  Manager.loadAllManagers();
  task.triggerCompleted();
};

/** What follows once the tables are there. */
export const startUpTasks = (): LoadingTask[] => [
  new LoadingTask('加载', (task) => mgrRecord.whenOpen(() => loadManagers(task))),
  ...CLIPS.map((url) => preload('预加载动画资源', url, 'clip')),
  ...PREFABS.map((url) => preload('预加载界面资源', url, 'prefab')),
  preload('预加载动画资源', 'guide_click', 'spine'),
  new LoadingTask('加载完毕', (task) => {
    mgrDirector.prepareWarps();
    mgrSdk.onLoadingComplete();
    task.triggerCompleted();
  }),
];
