// The story stages and their chapters as tables, from the file that also the tests of the balance read.
import { readJson } from './files.mjs';
import { addRows, readParts } from './wardrobe.mjs';

/** Statistics: a stage's own number follows. */
const JOINED = 210_000;
const PASSED = 220_000;
/** The kind of task that asks for a stage, by `data1`. */
const TO_PASS = '1';
/** Shares of the target from which the income of a stage rises. */
const INCOME = [0.6, 0.8, 1];

/** Adds the stages behind those that the table of stages has of its own. */
export function addStages(tables, content) {
  const chapters = readJson(content, 'stages/stages.json');
  const parts = readParts(content);
  const idBy = (table, field, value) => {
    const { fields, values } = tables[table];
    const row = values.find((cells) => cells[fields.indexOf(field)] === value);
    if (!row) throw Error(`content/stages/stages.json: there is no ${value} in ${table}`);
    return row[fields.indexOf('id')];
  };

  const stages = chapters.flatMap((chapter) => chapter.stages);
  addRows(
    tables,
    'stage_db',
    stages.map(
      ({ id, name, theme, hint, hintView, background, light, tags, target, diamonds, reward, script }) => {
        if (!parts.has(reward))
          throw Error(`content/stages/stages.json: stage ${id}: there is no part ${reward}`);
        return {
          id,
          name,
          theme,
          hint,
          hintView,
          background: `2d/stage/${background}`,
          light,
          targetScore: target,
          gradeIdsStr: tags.map((tag) => idBy('cosmetic_subject_tag_db', 'name', tag)).join(';'),
          joinReportEventId: JOINED + id,
          successReportEventId: PASSED + id,
          scriptName: script,
          stageProgress: id,
          rewardGoldNum: diamonds,
          firstRewardPartId: parts.get(reward).id,
          ...Object.fromEntries(INCOME.map((share, i) => [`income${i + 1}`, Math.ceil(target * share)])),
        };
      },
    ),
  );

  const { fields, values } = tables.achievement_db;
  const [kind, stageId, desc] = ['targetType', 'data1', 'desc'].map((field) => fields.indexOf(field));
  for (const row of values) {
    if (row[kind] !== TO_PASS) continue;
    const stage = stages.find(({ id }) => id === Number(row[stageId]));
    if (!stage) throw Error(`content/cfg/achievement_db.tsv: there is no stage ${row[stageId]}`);
    row[desc] = row[desc].replace('%s', stage.name);
  }

  addRows(
    tables,
    'stage_chapter_db',
    chapters.map(({ id, name, story, suit, stages: own }) => {
      const stageIds = own.map((stage) => stage.id);
      const suitId = idBy('suit_db', 'name', suit);
      return { id, name, story, suitId, hardLevel: 1, stageIds, pathStageIds: stageIds };
    }),
  );
}
