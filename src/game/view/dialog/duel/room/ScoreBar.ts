import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { sharesOf, splitOf, type Totals } from '#game/struct/duel/totals';
import type { vPkMirrorRoomDialog } from '../vPkMirrorRoomDialog';

/** Both totals, always worked out from what is worn, and the bar between them. */
export class ScoreBar {
  totals: Totals = { enemy: 0, player: 0 };
  /** What the player was given for this duel. */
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
