// Tables may be ahead of the game: what leads to a view that does not exist yet waits for it.
import path from 'node:path';
import { filesBelow } from './files.mjs';

const TASKS_OF_A_DAY = '3';
const GROUP_REWARD = /^mainLineReward/;

/** `isBuilt(name)`: there is such a view. */
export const builtViews = (root) => {
  const files = filesBelow(path.join(root, 'src/game/view'));
  const names = new Set(files.map((file) => path.basename(file, '.ts')));
  return (name) => names.has(name);
};

const list = (text) => {
  const value = text ? JSON.parse(text) : [];
  return Array.isArray(value) ? value.filter(Boolean) : [];
};

/** A group keeps its reward, which stands in its first row, and counts on without gaps. */
function closeRanks({ fields, values }, before) {
  const [group, index] = ['groupId', 'index'].map((name) => fields.indexOf(name));
  const reward = fields.flatMap((name, at) => (GROUP_REWARD.test(name) ? [at] : []));
  const counts = {};
  return values.map((row) => {
    const place = (counts[row[group]] = (counts[row[group]] ?? 0) + 1);
    const moved = row.with(index, `${place}`);
    const first = before.find((each) => each[group] === row[group] && each[index] === '1');
    if (place === 1 && first) for (const at of reward) moved[at] = first[at];
    return moved;
  });
}

/** Takes the tasks out of the tables that can't be done yet. */
export function leaveOutAhead(tables, isBuilt, log) {
  const leaveOut = (name, missingOf) => {
    const table = tables[name];
    const missing = new Set();
    const before = table.values;
    table.values = before.filter((cells) => {
      const row = Object.fromEntries(table.fields.map((field, i) => [field, cells[i]]));
      const views = missingOf(row).filter((view) => !isBuilt(view));
      for (const view of views) missing.add(view);
      return !views.length;
    });
    const count = before.length - table.values.length;
    if (count) log(`${name}: ${count} rows wait for ${[...missing].sort().join(', ')}`);
    return before;
  };

  const { fields, values } = tables.achievement_db;
  const viewsOf = ({ guideSceneData, guideDialogData }) => [
    ...list(guideSceneData),
    ...list(guideDialogData),
  ];
  const goals = new Map(
    values.map((cells) => {
      const row = Object.fromEntries(fields.map((field, i) => [field, cells[i]]));
      return [row.id, viewsOf(row)];
    }),
  );
  const notices = leaveOut('daily_quest_main_line_db', ({ achId }) => goals.get(achId) ?? []);
  tables.daily_quest_main_line_db.values = closeRanks(tables.daily_quest_main_line_db, notices);
  leaveOut('daily_quest_main_task_db', ({ jumpName }) => [jumpName]);
  leaveOut('achievement_db', (row) => (row.category === TASKS_OF_A_DAY ? viewsOf(row) : []));
}
