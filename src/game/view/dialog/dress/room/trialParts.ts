import { Tools } from '../../../../../zuframework/utils/Tools';
import type { Row } from '../../../../manager/core/cfg/CfgParser';
import { mgrCfg } from '../../../../manager/core/mgrCfg';
import { mgrPlayer } from '../../../../manager/core/mgrPlayer';

export type PartIdDict = Record<number | string, boolean>;

const matches = (stage: Row, part: Row): number => {
  const asked = (stage.gradeIds ?? []).map(Number);
  return part.topSubjectIds.filter((tag: number) => asked.includes(tag)).length;
};

/** Those that suit the stage come first. */
const pickOfTab = (stage: Row, candidates: Row[], count: number): Row[] => {
  if (candidates.length <= count) return candidates;
  const matched: Row[] = [];
  const others: Row[] = [];
  for (const part of candidates.reverse()) {
    part.__matchedSubjectCount = matches(stage, part);
    (part.__matchedSubjectCount > 0 ? matched : others).push(part);
  }
  if (matched.length >= count) return Tools.randomGotArrayDatas(matched, count);
  return [...matched, ...Tools.randomGotArrayDatas(others, count - matched.length)];
};

/** Parts she lacks and may try on for a video: up to `count` for each tab. */
export const pickTrialParts = (stage: Row, banned: PartIdDict, count: number): PartIdDict => {
  const missing: Row[] = [];
  mgrCfg.forDb('cosmetic_part_db', (id, part) => {
    if (!part.bIgnoreInGrade && !banned[id] && mgrPlayer.getItemAmount(id) <= 0) missing.push(part);
  });
  const offers: PartIdDict = {};
  mgrCfg.forDb('cosmetic_part_type_db', (_type, tab) => {
    if (!(tab.listOrder > 0)) return;
    const candidates = missing.filter(({ type }) => tab.containTypeDict[type]);
    for (const { id } of pickOfTab(stage, candidates, count)) offers[id] = true;
  });
  return offers;
};
