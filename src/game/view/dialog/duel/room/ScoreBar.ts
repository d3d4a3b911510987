import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { sharesOf, splitOf, type Totals } from '#game/manager/duel/totals';
import type { vPkMirrorRoomDialog } from '../vPkMirrorRoomDialog';
import type { Side } from './Side';

/** Shows both totals and the bar between them. They are always worked out from what is worn. */
export class ScoreBar {
  totals: Totals = { enemy: 0, player: 0 };
  /** Extra points that a beginner has been given in this duel. */
  playOffsetScore = 0;

  constructor(private readonly room: vPkMirrorRoomDialog) {}

  worthOf({ judgedPartIds }: Side): number {
    return mgrCosmetic.calcPartsTotalScore(this.room.stage.gradeIds ?? [], judgedPartIds);
  }

  refresh(): Totals {
    const { room } = this;
    this.totals = {
      enemy: this.worthOf(room.enemy),
      player: this.worthOf(room.player) + this.playOffsetScore,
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
