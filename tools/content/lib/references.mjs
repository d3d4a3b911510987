// What a row names must be there: otherwise a prize would be nothing, and a button would lead nowhere.
import path from 'node:path';
import { filesBelow } from './files.mjs';

/** What columns of these names hold, in any table, and the tables whose first column has it. `type`: its type in the code. */
export const KINDS = {
  item: {
    columns:
      /(itemIds?(_?\d+)?|partIds?)$|^(items|needItems|displayItems|displayIds|rewards|rewardIds|adRewardIds|upLevelRewardId|rebuyCheckIds|currencyId|defaultId)$/i,
    tables: ['item_template_db', 'cosmetic_part_db'],
  },
  suit: { columns: /suitId$/i, tables: ['suit_db'] },
  stage: { columns: /stageIds?$/i, tables: ['stage_db'] },
  story: { columns: /^movieId$/, tables: ['story_db'] },
  plot: { columns: /^plotIds$/, tables: ['plot_db'] },
  talk: { columns: /^talkContentIds$/, tables: ['plot_talk_content_db'] },
  task: { columns: /^(achId|unlockAchievementId|unlockAid)$/, tables: ['achievement_db'] },
  target: { columns: /^targetType$/, tables: ['achievement_target_db'] },
  condition: { columns: /^aluIds?$/, tables: ['alu_db'] },
  video: { columns: /^adEvent(Id|WhenNoCount)$/, tables: ['ad_event_db'], type: 'AdEventId' },
  box: { columns: /BoxId$/, tables: ['item_box_db'] },
  song: { columns: /^songId$/, tables: ['songs_db'] },
  sound: { columns: /soundId$/i, tables: ['sound_db'] },
  figure: { columns: /spineId$/i, tables: ['spine_db'] },
  fragment: { columns: /^fragmentIds$/, tables: ['jigsaw_fragment_db'] },
  view: { columns: /^(guideSceneData|guideDialogData|jumpName|goView|hintView|gotJumpViewName|uiViewName)$/ },
};

/** 5, [5, 6], [[5, amount], [6, amount]] or {"any": [5, 6]}; 0 is none. */
function namesIn(cell) {
  const value = /^[[{]/.test(cell) ? JSON.parse(cell) : [cell];
  const names = Array.isArray(value) ? value.map((one) => [one].flat()[0]) : Object.values(value).flat();
  return names.filter((name) => name && name !== '0').map(String);
}

/** `views`: names of those that exist. */
export function missingReferences(tables, views) {
  const idsOf = (table) => tables[table]?.values.map(([id]) => id) ?? [];
  return Object.entries(KINDS).flatMap(([kind, { columns, tables: homes }]) => {
    const known = homes ? new Set(homes.flatMap(idsOf)) : views;
    return Object.entries(tables).flatMap(([table, { fields, values, written }]) =>
      fields.flatMap((field, i) =>
        (i && columns.test(field) ? values : []).flatMap((row, r) =>
          namesIn(row[i])
            .filter((name) => !known.has(name))
            .map((name) => {
              // the rows behind those of the file are made of other lists
              const place = r < written ? `content/cfg/${table}.tsv:${r + 3}` : `${table}, ${row[0]}`;
              return `${place}: ${field}: there is no ${kind} "${name}"`;
            }),
        ),
      ),
    );
  });
}

export function checkReferences(tables, root) {
  const files = filesBelow(path.join(root, 'src/game/view'));
  const faults = missingReferences(tables, new Set(files.map((file) => path.basename(file, '.ts'))));
  if (faults.length) throw Error(faults.join('\n'));
}
