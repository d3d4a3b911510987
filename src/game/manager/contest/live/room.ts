import { calendar } from '#engine/time/calendar';
import { listLike } from '#zuframework/utils/readRecord';
import { Tools } from '#zuframework/utils/Tools';

/** How long a show lasts, in seconds. */
export const SHOW_TIME = 7200;

export enum E_PLAYER_BOX_STATE {
  locked = 1,
  ready = 2,
  showing = 3,
  end = 4,
  cd = 5,
}

/** One of the player's live rooms. Times are seconds since the epoch. */
export interface PlayerBox {
  state: E_PLAYER_BOX_STATE;
  avatarText: string;
  avatarPartIds: number[];
  beginTime: number;
  nextBeginTime: number;
  /** The number of gifts at the end of the show, and at its start. */
  score: number;
  initScore: number;
  subject: string;
}

const { locked, ready, showing, end, cd } = E_PLAYER_BOX_STATE;
const empty = () => ({ avatarText: '', avatarPartIds: [], nextBeginTime: 0, score: 0, initScore: 0 });
export const LOCKED: PlayerBox = {
  ...empty(),
  state: locked,
  beginTime: 0,
  subject: '',
  avatarPartIds: listLike(0),
};

const passedTime = ({ beginTime }: PlayerBox): number => Tools.time() - beginTime;
/** After a show the room stays closed until midnight. */
const reopenTime = (beginTime: number): number => calendar.nextMidnight(beginTime + SHOW_TIME);

/** The life of a single room. `rooms.ts` has what concerns the player: rewards, tips and her place on the board. */
export const room = {
  begin(box: PlayerBox, outfit: Pick<PlayerBox, 'avatarText' | 'avatarPartIds'>, gifts: number): void {
    const initScore = Math.floor((gifts / 100) * Tools.random(1, 3));
    const beginTime = Tools.time();
    const times = { beginTime, nextBeginTime: reopenTime(beginTime) };
    Object.assign(box, { ...outfit, ...times, state: showing, initScore, score: gifts + initScore });
  },

  /** The number of gifts now. It rises steadily during a show. */
  scoreOf(box?: PlayerBox): number {
    if (box?.state === end) return box.score;
    if (box?.state !== showing) return 0;
    return Math.floor(Tools.scaleInRange(passedTime(box), 0, SHOW_TIME, box.initScore, box.score));
  },

  timeLeft: (box: PlayerBox): number => Math.max(0, SHOW_TIME - passedTime(box)),

  /** Ends the show or opens the room again if it is time. Returns whether anything has changed. */
  refresh(box: PlayerBox): boolean {
    if (box.state === showing && passedTime(box) > SHOW_TIME) box.state = end;
    else if (box.state === cd && box.nextBeginTime < Tools.time())
      Object.assign(box, { state: ready, ...empty() });
    else return false;
    return true;
  },

  /** After the clock went back: a show can't have begun later than now. */
  cutTimes(box: PlayerBox): void {
    box.beginTime = Tools.cutTime(box.beginTime);
    box.nextBeginTime = Math.min(box.nextBeginTime, reopenTime(Tools.time()));
  },
};
