import { Const } from '#game/Const';
import { lastStarOf, levelRow } from '#game/manager/contest/levelRow';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrMainQuestTask } from '#game/manager/quest/mgrMainQuestTask';
import { mgrPkMirror } from '../mgrPkMirror';

/** A rival of this level can choose from `partCountMin` to `partCountMax` parts. */
export type PkMirrorLevel = Row<'pkmirror_level_db'>;

const STARS_PER_LEVEL = Const.PKMIRROR_LEVEL_UP_WIN_COUNT;
const LOST_REASON = '活动pk输掉比赛';

const rows = (): PkMirrorLevel[] => Object.values(mgrCfg.getDb('pkmirror_level_db') ?? {});

export function levelOf(stars?: number): PkMirrorLevel {
  return levelRow(mgrCfg.getDbAndSortByField('pkmirror_level_db', 'id'), stars);
}

/** How many stars are lit in the badge of the level. A level above the first begins with one star lit. */
export function brightStarsOf(stars: number): number {
  const { basicStarNum } = levelOf(stars);
  return basicStarNum ? Math.max(stars - basicStarNum, 0) + 1 : Math.max(stars, 0);
}

export function starsInLevel(stars: number): number {
  return Math.min(stars - (levelOf(stars).level - 1) * STARS_PER_LEVEL, STARS_PER_LEVEL);
}

/** Marks levels as achieved after a duel: all below the present one, and that one when its last star is won. */
export function achieveLevels(bWon: boolean): PkMirrorLevel {
  const stars = mgrPkMirror.getStarNum();
  const level = levelOf(stars);
  const { state } = mgrPkMirror;
  for (const { id } of rows()) if (id < level.id) state.levelAchievedDict[id] = true;
  if (bWon && stars === lastStarOf(level)) {
    state.levelAchievedDict[level.id] = true;
    state.dailyLvupCount++;
    mgrStatics.statisCommonEvent(level.staticsId);
  }
  return level;
}

/** Takes stars until the player has `starOffset` of the level's stars. Does nothing if she has fewer. */
export function tryLoseLevelTo(levelId: number, starOffset: number): void {
  const level: PkMirrorLevel | undefined = mgrCfg.get('pkmirror_level_db', levelId);
  const below = rows().filter((row) => level && row.level < level.level);
  const target = below.reduce((sum, { starNum }) => sum + starNum, starOffset);
  const surplus = mgrPkMirror.getStarNum() - target;
  if (!level) console.warn('等级数据不存在');
  else if (starOffset > level.starNum) console.warn('星星偏移量大于了该阶段的最大星数');
  else if (surplus < 0) console.warn('需要扣的星星比现拥有的星星数还多，降级失败');
  else {
    mgrPlayer.addItemAmount(Const.ITEM_ID_MIRROR_STAR, -surplus, LOST_REASON);
    mgrMainQuestTask.refreshMainQuest();
  }
}
