import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { withPrefab } from '#zuframework/view/withPrefab';
import { BoardRow } from './BoardRow';

/** A row of the ranking by the level in duels, and the stars won in it. */
export class vRankItemPkMirror extends withPrefab(BoardRow, 'node/vRankItemPkMirror') {
  protected override scoreText(score: number): string {
    const { name } = mgrPkMirror.getLevelTemplateByStar(score);
    return `${name || ''}(${mgrPkMirror.getCurLevelStarProcessNum(score)})`;
  }
}
