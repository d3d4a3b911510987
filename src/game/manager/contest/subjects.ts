import { Tools } from '../../../zuframework/utils/Tools';
import type { Row } from '../core/cfg/CfgParser';
import { mgrCfg } from '../core/mgrCfg';

const rows = (): Row[] => Object.values(mgrCfg.getDb('pvp_offline_subject_db') ?? {});

/** The themes of the contest. */
export const subjects = {
  random: (): Row => Tools.randomGotOneArrayData(rows())!,
  idOf: (name: string): number => rows().find((row) => row.name === name)?.id ?? 1,
};
