/*
 * Picks a random theme from the table or finds a theme's id by name, with 1 for an unknown name.
 */
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg, type Row } from '../core/mgrCfg';

const rows = (): Row<'pvp_offline_subject_db'>[] =>
  Object.values(mgrCfg.getDb('pvp_offline_subject_db') ?? {});

/** The themes of the contest. */
export const subjects = {
  random: (): Row<'pvp_offline_subject_db'> => Tools.randomGotOneArrayData(rows())!,
  idOf: (name: string): number => rows().find((row) => row.name === name)?.id ?? 1,
};
