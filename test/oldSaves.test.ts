/*
 * Starts the game from saves that no longer fit, with broken rows or ids that the tables don't
 * know, and checks that it recovers. Each test passes a function that damages a freshly written
 * save in place; startWith then loads the result, and the test looks at the screen or the manager
 * concerned.
 */
import { expect, test } from 'vitest';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { mgrDailyQuest } from '#game/manager/quest/mgrDailyQuest';
import { advance, isShown, openDialog, press, startGame } from './harness/game';
import { SAVE } from './harness/player';

/** Starts with the save of a player who has a name, after `change` has damaged it. */
const startWith = async (change: (save: any) => void, time = new Date(2027, 0, 13, 9)): Promise<void> => {
  // A first game serves only to produce a genuine save, with a name set and a moment given for it
  // to be written.
  const { storage } = await startGame({ time });
  mgrPlayer.setName('小汐');
  await advance(0.2);
  const save = JSON.parse(storage.get(SAVE)!);
  change(save);
  await startGame({ time, storage: { [SAVE]: JSON.stringify(save) } });
  await advance(3);
};

test.each([
  ['offline_collection', 'CC_buttonSuit', 'vSubjectSuitDressCategoryDialog'],
  ['offline_pkmirror', 'CC_buttonPkMirror', 'vPkMirrorDialog'],
  ['offline_sg_game', 'CC_buttonSmallGame', 'vSmallGameMainDialog'],
  ['offline_pvp_v2', 'CC_buttonPvp', 'vPvpListDialog'],
])('a board of %s with damaged rows still opens', async (key, door, view) => {
  await startWith((save) => {
    const rows: Record<string, unknown>[] = save[key].pvpDatas;
    // Inserts after the first row and removes none: rows a, b become a, null, 5, the half row, b.
    // The last one then loses its params.
    rows.splice(1, 0, null as never, 5 as never, { uid: 'half' });
    delete rows.at(-1)!.params;
  });
  await press(door);
  await advance(6);
  expect(isShown(view)).toBe(true);
});

test('a duel theme that is gone from the tables is replaced', async () => {
  await startWith((save) => {
    save.offline_pkmirror.seasonSubjectStageId = 99999;
  });
  expect(mgrCfg.get('stage_db', mgrPkMirror.seasonSubjectStageId!)).toBeTruthy();
});

test('a notice that is gone from the tables is replaced by that of its group', async () => {
  await startWith((save) => {
    const { dailyQuestDict: notices } = save.daily_quest;
    const [first] = Object.keys(notices);
    // The copy keeps the fields of a real notice, so its id is the only thing that is wrong with
    // it.
    notices[99999] = { ...notices[first!], id: 99999 };
    delete notices[first!];
    save.achievement.questAchievementDatas[99999] = { count: 1, state: 1 };
  });
  const group = Object.values<{ achId: number }>(mgrCfg.getDb('daily_quest_main_line_db')![1] as never);
  const ids = mgrDailyQuest.getDailyQuestArr().map(({ id }) => id);
  // Sorted as numbers, since the default sort compares texts and would put 1000 before 999. The
  // unknown id must be gone and the removed one back.
  expect(ids).toEqual(group.map(({ achId }) => achId).sort((a, b) => a - b));
  // No expectation follows: the test fails if opening the screen throws.
  await openDialog('vDailyQuestDialog');
});
