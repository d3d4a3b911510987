import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg } from '../mgrCfg';
import { mgrWordFilter } from '../mgrWordFilter';

const MOST_TRIES = 999;

export type NameList = 'random_name_part1_db' | 'random_name_part2_db';

const isAllowed = (name: string): boolean =>
  !!name && !mgrWordFilter.hasSymbol(name) && mgrWordFilter.checkStr(name);

/** Joins a random word of each list, and draws again until the word filter allows the name. */
export const drawName = (...lists: NameList[]): string => {
  const words = lists.map((list) => mgrCfg.getDb(list) ?? []);
  let name = '';
  for (let tries = 0; tries < MOST_TRIES && !isAllowed(name); tries++)
    name = words.map((list) => Tools.randomGotOneArrayData(list) ?? '').join('');
  return name;
};
