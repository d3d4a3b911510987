import { Tools } from '../../../zuframework/utils/Tools';
import { CPartType } from '../../Const';
import type { Row } from '../../manager/core/cfg/CfgParser';
import { mgrCfg } from '../../manager/core/mgrCfg';

const ALWAYS: readonly CPartType[] = [CPartType.BODY, CPartType.HAIR, CPartType.DRESS];
const OPTIONAL: readonly CPartType[] = [
  CPartType.HAND_DECO,
  CPartType.HAIR_DECO,
  CPartType.WING,
  CPartType.SHOE,
  CPartType.GLOVES,
  CPartType.DECOR_BELT,
];

const evenChance = (): boolean => Tools.random(100) <= 50;

const pick = (types: readonly CPartType[], leastLevel: (type: CPartType) => number = () => 0): Row[] =>
  types.flatMap((type) => {
    const fitting: Row[] = [];
    mgrCfg.forDb('cosmetic_part_db', (_id, part) => {
      if (part.type === type && !part.bIgnoreInGrade && part.level >= leastLevel(type)) fitting.push(part);
    });
    return Tools.randomGotOneArrayData(fitting) ?? [];
  });

/** Parts for an opponent's outfit: face, hair and dress always, the rest by chance. */
export const randomParts = {
  any: (): Row[] => pick([...ALWAYS, ...OPTIONAL.filter(evenChance)]),

  amongTypes: (types: readonly CPartType[]): Row[] =>
    pick([...ALWAYS, ...OPTIONAL.filter((type) => types.includes(type) && evenChance())]),

  ofLevels: (levels: Readonly<Record<string, number>>): Row[] =>
    pick([...ALWAYS, ...OPTIONAL.filter((type) => levels[type])], (type) => levels[type] || 1),
};
