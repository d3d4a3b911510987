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
  const stages = chapters.flatMap((chapter) => chapter.stages);
  const parts = readParts(content);
  addRows(
    tables,
    'stage_db',
    stages.map((stage) => stageRow(stage, tables, parts)),
  );
  nameStagesInTasks(tables.achievement_db, stages);
  addRows(
    tables,
    'stage_chapter_db',
    chapters.map((chapter) => chapterRow(chapter, tables)),
  );
}

function idByName(tables, table, name) {
  const { fields, values } = tables[table];
  const row = values.find((cells) => cells[fields.indexOf('name')] === name);
  if (!row) throw Error(`content/stages/stages.json: there is no ${name} in ${table}`);
  return row[fields.indexOf('id')];
}

function stageRow(stage, tables, parts) {
  const { id, name, theme, hint, hintView, background, light, tags, target, diamonds, reward, script } =
    stage;
  if (!parts.has(reward)) throw Error(`content/stages/stages.json: stage ${id}: there is no part ${reward}`);
  return {
    id,
    name,
    theme,
    hint,
    hintView,
    background: `2d/stage/${background}`,
    light,
    targetScore: target,
    gradeIdsStr: tags.map((tag) => idByName(tables, 'cosmetic_subject_tag_db', tag)).join(';'),
    joinReportEventId: JOINED + id,
    successReportEventId: PASSED + id,
    scriptName: script,
    stageProgress: id,
    rewardGoldNum: diamonds,
    firstRewardPartId: parts.get(reward).id,
    ...Object.fromEntries(INCOME.map((share, i) => [`income${i + 1}`, Math.ceil(target * share)])),
  };
}

function nameStagesInTasks({ fields, values }, stages) {
  const [kind, stageId, desc] = ['targetType', 'data1', 'desc'].map((field) => fields.indexOf(field));
  for (const row of values) {
    if (row[kind] !== TO_PASS) continue;
    const stage = stages.find(({ id }) => id === Number(row[stageId]));
    if (!stage) throw Error(`content/cfg/achievement_db.tsv: there is no stage ${row[stageId]}`);
    row[desc] = row[desc].replace('%s', stage.name);
  }
}

function chapterRow({ id, name, story, suit, stages }, tables) {
  const stageIds = stages.map((stage) => stage.id);
  const suitId = idByName(tables, 'suit_db', suit);
  return { id, name, story, suitId, hardLevel: 1, stageIds, pathStageIds: stageIds };
}
