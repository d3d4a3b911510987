import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { sharesOf, splitOf, type Totals } from '#game/manager/duel/totals';
import type { vPkMirrorRoomDialog } from '../vPkMirrorRoomDialog';

/** Shows both totals and the bar between them. They are always worked out from what is worn. */
export class ScoreBar {
  totals: Totals = { enemy: 0, player: 0 };
  /** Extra points that a beginner has been given in this duel. */
  playOffsetScore = 0;

  constructor(private readonly room: vPkMirrorRoomDialog) {}

  refresh(): Totals {
    const { room } = this;
    const worth = (ids: number[]) => mgrCosmetic.calcPartsTotalScore(room.stage.gradeIds ?? [], ids);
    this.totals = {
      enemy: worth(room.enemy.judgedPartIds),
      player: worth(room.player.judgedPartIds) + this.playOffsetScore,
    };
    const { enemy, player } = sharesOf(this.totals);
    room.labelEnemyScore.string = `${this.totals.enemy}`;
    room.labelPlayerScore.string = `${this.totals.player}`;
    room.progressBarEnemy.progress = enemy;
    room.progressBarPlayer.progress = player;
    room.nodeSplit.x = room.progressBarEnemy.node.width * splitOf(this.totals);
    return this.totals;
  }
}
