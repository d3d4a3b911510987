import { nodesNamed } from '#engine/input/reach';
import type { vPkMirrorRoomDialog } from '#game/view/dialog/duel/vPkMirrorRoomDialog';
import { advance, isShown, press } from './game';
import { until } from './player';

export const room = () => nodesNamed('vPkMirrorRoomDialog').at(-1) as vPkMirrorRoomDialog;

export const enterLobby = async (): Promise<void> => {
  await press('CC_buttonPkMirror');
  await until(() => isShown('vPkMirrorDialog/CC_buttonStart'));
  await advance(2);
};

export const meet = async (): Promise<void> => {
  await press('vPkMirrorDialog/CC_buttonStart');
  await advance(4);
};
