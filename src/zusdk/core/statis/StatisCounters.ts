/*
 * Tallies in memory what a run has reported and turns the tallies into text lines. The two count
 * methods write to the maps, whose keys are mostly several values joined with "-". The gen and get
 * methods only read them, so they can be called at any time and repeatedly. Nothing here saves or
 * clears a count.
 */
import { ZuTools } from '#zusdk/utils/ZuTools';
import { ZuConsts } from '../ZuConsts';

type Counts = Map<string, number>;

/**
 * A key that is not there yet starts from 0, so its first report makes it 1. The leading void
 * drops the map that set returns.
 */
const raise = (counts: Counts, key: string): void => void counts.set(key, (counts.get(key) ?? 0) + 1);

/**
 * Compares keys as numbers, so "9" comes before "10". A key that is no number gives NaN, which
 * sort treats as equal.
 */
const byNumber = ([a]: [string, unknown], [b]: [string, unknown]): number => Number(a) - Number(b);

/** One line for each key, the keys sorted as text. */
const lines = <T>(log: Map<string, T>, line: (key: string, value: T) => string): string[] => {
  console.debug('statistics of this run', log);
  // Sorting as text puts "10-1" before "9-1". The keys come from the same map, so each get finds a
  // value.
  return [...log.keys()].sort().map((key) => line(key, log.get(key)!));
};

const countLine = (key: string, count: number): string => ZuTools.format('%s: %d', key, count);

/** What was reported in this run, for the checker panel. */
export class StatisCounters {
  /** Counts by event and parameter. */
  pointEventLog = new Map<string, Counts>();
  commonEventLog: Counts = new Map();
  levelStartLog: Counts = new Map();
  levelCompletetLog = new Map<string, { count: number; playTime: number }>();
  videoPointLog: Counts = new Map();
  buyActionLog: Counts = new Map();
  coinChangeLog = new Map<string, { count: number; changeCount: number }>();

  countPointEvent(eventId: string, paramId: string): void {
    // The first report of an event creates its inner map. Storing it again on later reports
    // changes nothing.
    const params = this.pointEventLog.get(eventId) ?? new Map();
    this.pointEventLog.set(eventId, params);
    raise(params, paramId);
  }

  /**
   * What a position in the values means depends on the type. A type without a case here is passed
   * over silently.
   */
  countUserAction(type: string, values: readonly unknown[]): void {
    const [first, second, third, fourth] = values;
    switch (type) {
      case ZuConsts.STATIS_TYPE_COMMON_EVENT:
        raise(this.commonEventLog, [first, second].join('-'));
        break;
      case ZuConsts.STATIS_TYPE_LEVEL_START_EVENT:
        raise(this.levelStartLog, String(first));
        break;
      case ZuConsts.STATIS_TYPE_VIDEO_POINT_EVENT:
        raise(this.videoPointLog, [first, second].join('-'));
        break;
      case ZuConsts.STATIS_TYPE_BUY_ACTION:
        raise(this.buyActionLog, [first, second, third].join('-'));
        break;
      case ZuConsts.STATIS_TYPE_LEVEL_COMPLETE_EVENT: {
        const key = [first, second].join('-');
        const { count, playTime } = this.levelCompletetLog.get(key) ?? { count: 0, playTime: 0 };
        // The play time is the last value however many stand before it. With 12, 1, "why", 0, 34
        // the key is "12-1" and the time is taken from 34.
        const played = ZuTools.leadingInt(values.at(-1));
        this.levelCompletetLog.set(key, { count: count + 1, playTime: playTime + played });
        break;
      }
      case ZuConsts.STATIS_TYPE_COIN_CHANGE_EVENT: {
        // The third value is the amount, so it is summed and kept out of the key. Two reports of
        // 2, 0, 150, 1 share the key "2-0-1" and give a count of 2 and a sum of 300.
        const key = [first, second, fourth].join('-');
        const { count, changeCount } = this.coinChangeLog.get(key) ?? { count: 0, changeCount: 0 };
        this.coinChangeLog.set(key, {
          count: count + 1,
          changeCount: changeCount + ZuTools.leadingInt(third),
        });
        break;
      }
    }
  }

  genPointEventLog(): string[] {
    console.debug('statistics of this run', this.pointEventLog);
    // The spreads make copies, so sorting leaves the order of the maps alone. Events are sorted
    // first, then the parameters within each event.
    return [...this.pointEventLog]
      .sort(byNumber)
      .flatMap(([eventId, params]) =>
        [...params]
          .sort(byNumber)
          .map(([paramId, count]) => ZuTools.format('%d-%d: %d', eventId, paramId, count)),
      );
  }
  getCommonEventLog(): string[] {
    return lines(this.commonEventLog, countLine);
  }
  getLevelStartLog(): string[] {
    return lines(this.levelStartLog, countLine);
  }
  getLevelCompletetLog(): string[] {
    return lines(this.levelCompletetLog, (key, { count, playTime }) =>
      ZuTools.format('%s: %d   时长：%d', key, count, playTime),
    );
  }
  getVideoPointLog(): string[] {
    return lines(this.videoPointLog, countLine);
  }
  getBuyActionLog(): string[] {
    return lines(this.buyActionLog, countLine);
  }
  getCoinChangeLog(): string[] {
    return lines(this.coinChangeLog, (key, { count, changeCount }) =>
      ZuTools.format('%s  次数：%d   货币数量：%d', key, count, changeCount),
    );
  }
}
