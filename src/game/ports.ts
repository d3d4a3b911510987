import type { Tables } from '#content';
import { type NodeRows, ports } from '#zuframework/ports';
import { mgrCfg } from './manager/core/mgrCfg';
import { mgrDirector } from './manager/core/mgrDirector';
import { mgrPool } from './manager/core/mgrPool';
import { mgrRecord } from './manager/core/mgrRecord';
import { mgrSound } from './manager/core/mgrSound';

/** Gives the framework the functions that it needs from the game. */
export const fillPorts = (): void => {
  Object.assign(ports, {
    loadNode: mgrDirector.loadNode.bind(mgrDirector),
    loadRes: mgrDirector.loadRes.bind(mgrDirector),
    createSpriteNode: mgrDirector.createSpriteNode.bind(mgrDirector),
    row: <T extends keyof NodeRows>(table: T, id: string): Tables[T] => mgrCfg.allDbs[table]?.[id],
    getPooled: mgrPool.get.bind(mgrPool) as typeof ports.getPooled,
    putPooled: mgrPool.put.bind(mgrPool),
    canvas: mgrDirector.getRunningSceneCanvas.bind(mgrDirector),
    playFadeOut: mgrDirector.playFadeOut.bind(mgrDirector),
    camera3D: mgrDirector.camera3D.bind(mgrDirector),
    playSound: mgrSound.play.bind(mgrSound),
    getRecord: mgrRecord.getData.bind(mgrRecord),
    setRecord: mgrRecord.setData.bind(mgrRecord),
  } satisfies typeof ports);
};
