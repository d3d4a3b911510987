/*
 * Ends a duel in a fixed order: last outfit, totals, dolls, record, statistics, finale, result
 * dialog. What recordDuel returns feeds the last three, so it has to run before them.
 */
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { duelResultName, recordDuel } from '#game/manager/duel/pkMirror/recordDuel';
import { isWon } from '#game/manager/duel/totals';
import type { vPkMirrorRoomDialog } from '../vPkMirrorRoomDialog';
import { playFinale } from './finale';

/** Statistics for reaching a level, from the second one on. */
const EVENTS_OF_LEVELS = [7512, 7513, 7514, 7515, 7516, 7517];

/** Ends the duel: records it, and opens the result above the room. */
export const submit = (room: vPkMirrorRoomDialog): void => {
  const { stage, player, enemy } = room;
  mgrPkMirror.saveLastAvatar(player.avatar);
  // The totals are worked out afresh here, so that the verdict rests on what both sides wear now,
  // with the beginner's extra points included.
  const bWon = isWon(room.scores.refresh());
  player.doll.playMovs(bWon ? 'mov_9' : ['mov_6', 'mov_1']);
  enemy.doll.playMovs(bWon ? ['mov_6', 'mov_1'] : 'mov_9');
  const result = recordDuel(stage.id, bWon, player.avatar, 1, room.context.rmbCustAmount);
  const { bSuccess, templateLvOld, templateLvNew } = result;
  // Going from level 2 to level 3 sends entry 3 - 2 = 1, which is 7513. A level without an entry
  // sends 0.
  if (templateLvOld.level !== templateLvNew.level)
    mgrStatics.statisCommonEvent(EVENTS_OF_LEVELS[templateLvNew.level - 2] ?? 0);
  mgrStatics.statisOnStageEnd(stage.id, bSuccess, '结算镜像换装');
  playFinale(room, bSuccess);
  mgrDirector.warpDialogWithSmallEffect(duelResultName(), {
    result,
    bOnStage: true,
    enemyName: room.context.target?.name,
    enemyPartIds: enemy.avatar.getUsedPartIds(),
    playerPartIds: player.avatar.getUsedPartIds(),
    // The room stays beneath the result and closes together with it.
    fOnDialogClose: () => room.closeDialog(true),
  });
};
