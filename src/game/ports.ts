import { ports } from '../zuframework/ports';
import { mgrDirector } from './manager/core/mgrDirector';
import { mgrSound } from './manager/core/mgrSound';

/** What the framework asks of the game. */
export const fillPorts = (): void => {
  Object.assign(ports, {
    loadNode: mgrDirector.loadNode.bind(mgrDirector),
    loadRes: mgrDirector.loadRes.bind(mgrDirector),
    canvas: mgrDirector.getRunningSceneCanvas.bind(mgrDirector),
    playFadeOut: mgrDirector.playFadeOut.bind(mgrDirector),
    camera3D: mgrDirector.camera3D.bind(mgrDirector),
    playSound: mgrSound.play.bind(mgrSound),
  } satisfies typeof ports);
};
