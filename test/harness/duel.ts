import { advance, isShown, press } from './game';
import { dialogNamed } from './look';
import { until } from './player';

export const room = () => dialogNamed('vPkMirrorRoomDialog');

/** From the main screen to the lobby of the duels. */
export const enterLobby = async (): Promise<void> => {
  await press('CC_buttonPkMirror');
  await until(() => isShown('vPkMirrorDialog/CC_buttonStart'));
  await advance(2);
};

/** From the lobby to the preview, until an opponent stands there. */
export const meetOpponent = async (): Promise<void> => {
  await press('vPkMirrorDialog/CC_buttonStart');
  await advance(4);
};
