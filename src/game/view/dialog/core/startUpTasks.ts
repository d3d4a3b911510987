import { whenQuiet } from '#engine/assets/quiet';
import { Const } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector, type PreloadKind } from '#game/manager/core/mgrDirector';
import { mgrRecord } from '#game/manager/core/mgrRecord';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { ScleableButton } from '#zuframework/component/ScleableButton';
import { Manager } from '#zuframework/manager/Manager';
import { LoadingTask } from '#zuframework/utils/LoadingTask';

declare global {
  interface Messages {
    MSG_ON_BUTTON_TOUCHED: void;
  }
}

const SOUND_CLICK = 101;
const SOUND_TAP = 102;
const SOUND_GUIDE = 407;
/** Sounds of the first touches and of 咕咕's greeting. One that has not loaded in time is left out. */
const SOUNDS = [SOUND_CLICK, SOUND_TAP, SOUND_GUIDE];

const CLIPS = ['2d/animation/defaultDialogOpen', '2d/animation/defaultDialogClose'];

interface Ahead {
  url: string;
  /** Without it the main screen waits for the prefab. 'beside' loads it after the room, 'quiet' once nothing else loads. */
  when?: 'beside' | 'quiet';
}

/** Prefabs that open without a visible wait. */
const PREFABS: Ahead[] = [
  { url: 'view/dialog/vHudDialog' },
  { url: 'view/dialog/vMergeDialog', when: 'quiet' },
  { url: 'view/node/vMergeItem', when: 'quiet' },
  { url: 'view/dialog/vPromptAdDialog', when: 'quiet' },
  { url: 'view/node/vGoldUp' },
  { url: 'view/node/vAvatar' },
  { url: 'view/node/vWarpSceneNode', when: 'beside' },
  { url: 'view/dialog/vNativeDialog', when: 'quiet' },
  { url: 'view/dialog/vNativeBanner', when: 'quiet' },
  { url: 'view/node/vGuideMask', when: 'beside' },
  { url: 'view/node/vGuideTip', when: 'beside' },
  { url: 'view/node/vWarpSmallDialogNode' },
];

/** Covers the way to the dressing room, which is the first place that a player goes to. */
const COVER = '2d/loadingbig/img_to_room';

const nothing = (): void => {};

const afterRoom = (fn: () => void): void => mgrDirector.preloadRes(Const.SCENE, 'prefab', fn);

/** Requests all that the main screen needs at once, and waits for it. The start-up goes on meanwhile. */
export const preloadMainScreen = (done: () => void): void => {
  const missing = new Set([Const.SCENE, ...PREFABS.flatMap(({ url, when }) => (when ? [] : url))]);
  for (const url of missing)
    mgrDirector.preloadRes(url, 'prefab', () => {
      missing.delete(url);
      if (!missing.size) done();
    });
};

const preload = (name: string, url: string, kind: PreloadKind, when?: Ahead['when']): LoadingTask =>
  new LoadingTask(name, (task) => {
    const ask = () => mgrDirector.preloadRes(url, kind, nothing);
    if (when === 'quiet') whenQuiet(ask);
    else if (when === 'beside') afterRoom(ask);
    else ask();
    task.triggerCompleted();
  });

const loadManagers = (task: LoadingTask): void => {
  ScleableButton.setSoundPlayHandler(() => mgrSound.play(SOUND_CLICK));
  ScleableButton.setTouchListenerHandler(() => mgrDirector.sendMsg('MSG_ON_BUTTON_TOUCHED'));
  Manager.loadAllManagers();
  // rewards that the host delivers from now on would open below the main screen
  mgrTip.holdGotItemTips(true);
  // so that the heroine is dressed when the room appears
  for (const part of mgrCosmetic.getLastAvatar().getUsedPartIds(true)) mgrCosmetic.preloadPartResources(part);
  task.triggerCompleted();
};

/** What the start-up does once the tables are loaded. */
export const startUpTasks = (): LoadingTask[] => [
  new LoadingTask('加载', (task) => mgrRecord.whenOpen(() => loadManagers(task))),
  ...CLIPS.map((url) => preload('预加载动画资源', url, 'clip')),
  ...PREFABS.map(({ url, when }) => preload('预加载界面资源', url, 'prefab', when)),
  preload('预加载动画资源', 'guide_click', 'spine', 'beside'),
  new LoadingTask('加载完毕', (task) => {
    afterRoom(() => {
      mgrDirector.prepareWarps();
      for (const id of SOUNDS) {
        const file = mgrCfg.get('sound_db', id, 'fileName');
        if (file) mgrDirector.preloadRes(file, 'audio', nothing);
      }
    });
    whenQuiet(() => mgrDirector.preloadRes(COVER, 'frame', nothing));
    mgrSdk.onLoadingComplete();
    task.triggerCompleted();
  }),
];
