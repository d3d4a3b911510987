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
  // in a page the browser handles the key, and `onBackGesture` is called
  if (Tools.isPlatformH5()) console.warn("mgrSdk.registerKeyboardListener browser can't register.");
  else keys.on('key-down', onSystemKeyDown, mgrSdk);
}

/** Leaves the open screen the way its own button does. Only the main screen asks whether to leave the game. */
export function onBackGesture(): void {
  const top = mgrDirector.topDialog();
  if (!top || top.closeLayer()) return;
  if (top.name === mgrDirector.HOME) onClickBack();
  else takeWayOut(top);
}

/** Seconds. Some hosts report a press in both of the ways below. */
const SAME_PRESS = 0.5;
let pressedAt = 0;

const onPress = (): void => {
  if (Tools.isPlatformH5() || !Tools.hasPassed(pressedAt, SAME_PRESS)) return;
  pressedAt = Tools.time();
  onBackGesture();
};

export function onSystemKeyDown({ name }: Key): void {
  if (name === 'back' || name === 'escape') onPress();
}

export function onMsgSdkLifeCycle({ lifeCycle }: { lifeCycle?: string }): void {
  if (lifeCycle === 'onBackPressed') onPress();
}

/** Asks whether she wants to leave the game. A second press closes the question again. */
export function onClickBack(): void {
  if (mgrChannel._isThirdExit) {
    mgrSdk.thirdExitGame();
    return;
  }
  // an app that can't end itself gets the next press
  if (host.native && !host.native.exit) {
    host.leave();
    return;
  }
  const open = mgrSdk.__back_prompt_dialog;
  mgrSdk.__back_prompt_dialog = null;
  // it may have been closed meanwhile, by its buttons or by another prompt
  if (open?.isValid && !open.bClosing) {
    open.closeDialog();
    return;
  }
  // above a tutorial, which would block the buttons
  const globalDialogzIndex = Const.GLOBAL_ORDER_GOT_ITEM;
  mgrSdk.__back_prompt_dialog = mgrTip.ask({
    question: '是否退出游戏',
    yes: '退出游戏',
    onYes: exit,
    globalDialogzIndex,
  });
}

const exit = (): void => {
  if (host.native?.exit) {
    host.native.exit();
    return;
  }
  host.leave();
  // only seen if the browser has no page to go back to
  mgrTip.showMsgTip('再返回一次，就离开啦');
};
