import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrSound } from '#game/manager/core/mgrSound';
import { Tools } from '#zuframework/utils/Tools';

const PRAISE = [728, 729];
const DOUBT = [730, 731];
/** Percent of the parts that get a comment, and the seconds between two comments. */
const CHANCE = 33;
const PAUSE = 5;

/** The heroine knows what the stage asks for: she praises a part that has all of it, and doubts one that has nothing. */
const soundsFor = (stage: Row<'stage_db'>, partId: number): number[] => {
  if (stage.bDisableSubject || !stage.gradeIds?.length) return [];
  const tags = mgrCfg.get('cosmetic_part_db', partId, 'topSubjectIds');
  const asked: number[] = stage.gradeIds.map(Number);
  const matches = asked.filter((tag) => tags.includes(tag)).length;
  if (!matches) return DOUBT;
  return matches === asked.length ? PRAISE : [];
};

/** Now and then a part that is put on gets a comment. */
export const playCommentSound = (
  room: { stage: Row<'stage_db'>; lastPlayCommentSoundTime: number },
  partId: number,
): void => {
  const sounds = soundsFor(room.stage, partId);
  if (!sounds.length || Tools.random(100) >= CHANCE) return;
  if (!Tools.hasPassed(room.lastPlayCommentSoundTime, PAUSE)) return;
  room.lastPlayCommentSoundTime = Tools.time();
  mgrSound.play(Tools.randomGotOneArrayData(sounds)!);
};
