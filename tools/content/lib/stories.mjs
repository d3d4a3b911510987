// The scenes before the stages as steps of the table `story_db`; a story has the id of its stage.
import fs from 'node:fs';
import path from 'node:path';
import { readJson } from './files.mjs';
import { inLines } from './lines.mjs';
import { addRows } from './wardrobe.mjs';

const PICTURE = 4;
const LEFT = 2;
const RIGHT = 3;

const HER = '苏小汐';
/** Signs that a line of the bubble has room for. */
const LINE = 16;
const PICTURE_TIME = 3;
/** Seconds for whoever only reads along, once the bubble stands: to look at it, and for each sign. */
const TALK_TIME = 1.5;
const READING_TIME = 0.16;
const FILE = 'stages/stories.json';

const pictureStep = (name) => ({
  type: PICTURE,
  stepDuration: PICTURE_TIME,
  duration: PICTURE_TIME,
  imgPaths: [`2d/story/${name}`],
  pos: [0, 0],
  efffect: 1,
  effectDuration: 0.4,
});

const talkStep = ({ speaker, text, move }, cast, { fields, values }) => {
  const step = {
    texts: [inLines(text, LINE, [HER, ...Object.keys(cast)])],
    name: speaker,
    stepDuration: TALK_TIME + READING_TIME * text.length,
    animation: move,
  };
  const column = fields.indexOf(move);
  if (move && column < 0) throw Error(`there is no move "${move}"`);
  if (speaker === HER) return { ...step, type: LEFT, bSelf: true };
  const { figure } = cast[speaker] ?? {};
  const row = values.find(([id]) => id === figure);
  if (!row) throw Error(`nobody has drawn ${speaker}`);
  if (move && !row[column]) throw Error(`${speaker} has no move "${move}"`);
  return { ...step, type: RIGHT, spineId: figure, bFlipSpineX: true };
};

/** All that is wrong with the lines is told together, with the place of each. */
function readTalk(lines, cast, figures, content) {
  const text = fs.readFileSync(path.join(content, FILE), 'utf8');
  const places = [...text.matchAll(/"speaker"/g)].map(({ index }) => text.slice(0, index).split('\n').length);
  const faults = [];
  const steps = new Map();
  for (const [i, line] of lines.entries())
    try {
      steps.set(line, talkStep(line, cast, figures));
    } catch ({ message }) {
      faults.push(`content/${FILE}:${places[i]}: ${message}`);
    }
  if (faults.length) throw Error(faults.join('\n'));
  return steps;
}

/** Adds the stories, and tells the stages of them. */
export function addStories(tables, content) {
  const { cast, stories } = readJson(content, FILE);
  const talk = readTalk(
    stories.flatMap(({ lines }) => lines),
    cast,
    tables.spine_db,
    content,
  );
  addRows(
    tables,
    'story_db',
    stories.flatMap(({ stage, picture, lines }) =>
      [...(picture ? [pictureStep(picture)] : []), ...lines.map((line) => talk.get(line))].map(
        (step, index) => ({ id: stage, index, ...step }),
      ),
    ),
  );

  const { fields, values } = tables.stage_db;
  for (const { stage } of stories) {
    const row = values.find((cells) => Number(cells[fields.indexOf('id')]) === stage);
    if (!row) throw Error(`content/${FILE}: there is no stage ${stage}`);
    row[fields.indexOf('movieId')] = `${stage}`;
  }
}
