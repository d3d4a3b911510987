import { host } from '#engine/host/host';
import { type Key, keys } from '#engine/input/keys';
import { Const } from '#game/Const';
import { Tools } from '#zuframework/utils/Tools';
import { takeWayOut } from '../director/wayOut';
import { mgrChannel } from '../mgrChannel';
import { mgrDirector } from '../mgrDirector';
import { mgrSdk } from '../mgrSdk';
import { mgrTip } from '../mgrTip';

export function registerKeyboardListener(): void {
  // a page leaves that key to the browser, and hears of the gesture
  if (Tools.isPlatformH5()) console.warn("mgrSdk.registerKeyboardListener browser can't register.");
  else keys.on('key-down', onSystemKeyDown, mgrSdk);
}

/** Out of the screen that she is on, as its own button does it; out of the game only from its main screen. */
export function onBackGesture(): void {
  const top = mgrDirector.topDialog();
  if (!top || top.closeLayer()) return;
  if (top.name === 'vHudDialog') onClickBack();
  else takeWayOut(top);
}

export function onSystemKeyDown({ name }: Key): void {
  if ((name === 'back' || name === 'escape') && !Tools.isPlatformH5()) onClickBack();
}

/** Some hosts tell of the key so. */
export function onMsgSdkLifeCycle({ lifeCycle }: { lifeCycle?: string }): void {
  if (lifeCycle === 'onBackPressed' && !Tools.isPlatformH5()) onClickBack();
}

/** Asks whether she wants to leave; once more takes the question back. */
export function onClickBack(): void {
  if (mgrChannel._isThirdExit) {
    mgrSdk.thirdExitGame();
    return;
  }
  const open = mgrSdk.__back_prompt_dialog;
  mgrSdk.__back_prompt_dialog = null;
  // it may have been closed meanwhile, by its buttons or by another prompt
  if (open?.isValid && !open.bClosing) {
    open.closeDialog();
    return;
  }
  // a tutorial would bar its buttons
  const above = { globalDialogzIndex: Const.GLOBAL_ORDER_GOT_ITEM };
  mgrSdk.__back_prompt_dialog = mgrTip.alertPrompt2(
    '提示',
    '是否退出游戏',
    '取消',
    '退出游戏',
    null,
    exit,
    above,
  );
}

const exit = (): void => {
  if (host.native) {
    host.native.exit();
    return;
  }
  host.leave();
  // seen only where the browser has no page to go back to
  mgrTip.showMsgTip('再返回一次，就离开啦');
};
