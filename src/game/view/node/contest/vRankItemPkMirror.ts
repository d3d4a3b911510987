import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { withPrefab } from '#zuframework/view/withPrefab';
import { BoardRow } from './BoardRow';

/** A row of the ranking by the level in duels, and the stars won in it. */
export class vRankItemPkMirror extends withPrefab(BoardRow, 'node/vRankItemPkMirror') {
  protected override scoreText(score: number): string {
    const { basicStarNum, name } = mgrPkMirror.getLevelTemplateByStar(score);
    return `${name || ''}(${score && Math.max(score - basicStarNum, 1)})`;
  }
}
