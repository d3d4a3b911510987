// The scenes before the stages as steps of the table `story_db`; a story has the id of its stage.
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
/** The doll's movements that a friend has under another key. */
const MOVES = { mov_8: 'mov_2' };

const pictureStep = (name) => ({
  type: PICTURE,
  stepDuration: PICTURE_TIME,
  duration: PICTURE_TIME,
  imgPaths: [`2d/story/${name}`],
  pos: [0, 0],
  efffect: 1,
  effectDuration: 0.4,
});

const talkStep = ({ speaker, text, move }, cast) => {
  const step = {
    texts: [inLines(text, LINE, [HER, ...Object.keys(cast)])],
    name: speaker,
    stepDuration: TALK_TIME + READING_TIME * text.length,
  };
  if (speaker === HER) return { ...step, type: LEFT, bSelf: true, animation: move };
  const { figure } = cast[speaker] ?? {};
  if (!figure) throw Error(`content/stages/stories.json: nobody has drawn ${speaker}`);
  return { ...step, type: RIGHT, spineId: figure, animation: MOVES[move] ?? move, bFlipSpineX: true };
};

/** Adds the stories, and tells the stages of them. */
export function addStories(tables, content) {
  const { cast, stories } = readJson(content, 'stages/stories.json');
  addRows(
    tables,
    'story_db',
    stories.flatMap(({ stage, picture, lines }) =>
      [...(picture ? [pictureStep(picture)] : []), ...lines.map((line) => talkStep(line, cast))].map(
        (step, index) => ({ id: stage, index, ...step }),
      ),
    ),
  );

  const { fields, values } = tables.stage_db;
  for (const { stage } of stories) {
    const row = values.find((cells) => Number(cells[fields.indexOf('id')]) === stage);
    if (!row) throw Error(`content/stages/stories.json: there is no stage ${stage}`);
    row[fields.indexOf('movieId')] = `${stage}`;
  }
}
