import { Manager } from '../../../zuframework/manager/Manager';
import { Const } from '../../Const';
import { mgrCfg } from '../core/mgrCfg';

/** The player's clothes. */
export class mgrCosmetic extends Manager {
  /** The parts of a stage's recommended or ordinary style, if it has one. */
  static getStagePartDatas(stageId: number | string, bRecommend: boolean): number[] | null {
    const stage = mgrCfg.getFileData(Const.FILE_STAGE_DATA)?.[stageId];
    return stage?.[bRecommend ? 'recStyle' : 'defStyle'] ?? null;
  }
}
