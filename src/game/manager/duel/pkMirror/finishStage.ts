/*
 * Settles one duel. The entry is paid and the duel counted first, then a win adds a star and a
 * point, levels are marked, gold is paid, and the next theme is drawn before saving. The steps
 * share the state of mgrPkMirror and the star item held by mgrPlayer, so their order matters.
 */
import { Const } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import type { GrantedItem } from '#game/manager/core/player/grantItems';
import { mgrMainQuestTask } from '#game/manager/quest/mgrMainQuestTask';
import { mgrPkMirror } from '../mgrPkMirror';
import { payGold } from './gold';
import { achieveLevels, type PkMirrorLevel } from './stars';

type ShownLevel = Pick<PkMirrorLevel, 'level' | 'goldRewardsRatio'>;

export interface PkMirrorResult {
  bSuccess: boolean;
  templateLvOld: ShownLevel;
  templateLvNew: ShownLevel;
  /** Has been granted already: over a bad network the result screen may never open. */
  gold: GrantedItem[];
}

const payEntry = (rmbCost?: number | null): void => {
  if (!mgrPkMirror.isLimitAcitvityEnabled()) return;
  // A cost of 0 counts like none: a free duel is used up instead. The ticket is taken separately,
  // by markJoined.
  if (rmbCost) mgrPlayer.addItemAmount(Const.ITEM_ID_RMB, -rmbCost, '消耗钻石进行活动pk');
  else mgrPkMirror.addDailyAdmissionAmount(false);
};

const win = (): void => {
  const { state } = mgrPkMirror;
  mgrPlayer.addItemAmount(Const.ITEM_ID_PKMIRROR_REWARD_PART_POINT, 1, '镜像结算奖励');
  state.historySuccessedNum++;
  state.currLevelWinCount = (state.currLevelWinCount + 1) % Const.PKMIRROR_LEVEL_UP_WIN_COUNT;
  mgrPlayer.addItemAmount(Const.ITEM_ID_MIRROR_STAR, 1, '镜像pk胜利');
  mgrMainQuestTask.refreshMainQuest();
};

/** Records a duel and pays for it. A player who has never won always wins. */
export function finishStage(
  stageId: number | string,
  bWon: boolean,
  rmbCost?: number | null,
): PkMirrorResult {
  payEntry(rmbCost);
  mgrPkMirror.markJoined();
  // With no win on record a loss is turned into a win. win() then raises the count to 1, so this
  // happens once.
  const bSuccess = bWon || mgrPkMirror.getHistorySuccessedNum() <= 0;
  // Read before win() adds the star; read later, both levels would be equal and the gold for a new
  // level would never be paid.
  const templateLvOld = mgrPkMirror.getShowLevelTemplate();
  if (bSuccess) win();
  const templateLvNew = achieveLevels(bSuccess);
  const gold = bSuccess ? payGold(templateLvOld, templateLvNew.level !== templateLvOld.level) : [];
  if (bSuccess) mgrStatics.statisCommonEvent(mgrCfg.get('stage_db', stageId, 'successReportEventId'));
  mgrPkMirror.state.seasonSubjectStageId = mgrPkMirror.getRandomSubjectStageId();
  mgrPkMirror.saveRecord();
  return { bSuccess, templateLvOld, templateLvNew, gold };
}
