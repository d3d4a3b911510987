// Tasks lead to views. A name without a view would be a button that does nothing.
import path from 'node:path';
import { filesBelow } from './files.mjs';

const namesIn = (text) => {
  const value = text ? JSON.parse(text) : [];
  return Array.isArray(value) ? value.filter(Boolean) : [];
};

/** Table and column: the views that a cell names. */
const GOALS = {
  achievement_db: { guideSceneData: namesIn, guideDialogData: namesIn },
  daily_quest_main_task_db: { jumpName: (text) => [text] },
};

/** `views`: names of those that exist. */
export const missingGoals = (tables, views) =>
  Object.entries(GOALS).flatMap(([table, columns]) => {
    const { fields, values } = tables[table];
    return values.flatMap((row, r) =>
      Object.entries(columns).flatMap(([field, read]) =>
        read(row[fields.indexOf(field)])
          .filter((name) => !views.has(name))
          .map((name) => `content/cfg/${table}.tsv:${r + 3}: there is no view "${name}"`),
      ),
    );
  });

export function checkGoals(tables, root) {
  const files = filesBelow(path.join(root, 'src/game/view'));
  const faults = missingGoals(tables, new Set(files.map((file) => path.basename(file, '.ts'))));
  if (faults.length) throw Error(faults.join('\n'));
}
