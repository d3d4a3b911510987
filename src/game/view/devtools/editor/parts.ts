import type { Node } from '#engine/scene/Node';
import type { CPartType } from '#game/Const';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { vDebugPickerDialog } from '#game/view/dialog/dev/vDebugPickerDialog';
import { zu } from '#zuframework/utils/zu';
import type { ReuseList } from '#zuframework/view/list/ReuseList';
import { newRowList } from './rowList';

export const partRow = (partId: number): Row<'cosmetic_part_db'> => mgrCfg.get('cosmetic_part_db', partId);

/** Skeletons of clothes are called by the id of their part. */
export const isSpineOfPart = (id: string): boolean => id.length >= 5 && !!Number.parseInt(id.slice(0, 5), 10);

/** The parts of a type that count in grading, sorted as text. */
export const partIdsOfType = (partType: CPartType): number[] =>
  Object.values(mgrCfg.getDb('cosmetic_part_db') ?? {})
    .filter(({ type, bIgnoreInGrade }) => type === partType && !bIgnoreInGrade)
    .map(({ id }) => id)
    .sort();

/** Asks for one of the types that fit and have parts. */
export const pickType = (
  title: string,
  fits: (type: Row<'cosmetic_part_type_db'>) => boolean,
  callback: (type: CPartType) => void,
  bEnableShadowClose: boolean,
): void => {
  const types = mgrCfg
    .getDbAndSortByField('cosmetic_part_type_db', 'id')
    .filter((type) => fits(type) && partIdsOfType(type.id).length);
  const conf = types.map(({ id, name }) => ({ text: name, value: id }));
  // a picker without entries could not be left otherwise
  const context = { title, conf, callback, bEnableShadowClose: bEnableShadowClose || !conf.length };
  vDebugPickerDialog.with(context).openDialog(true);
};

export const newPartList = (
  area: Node,
  chosen: () => number | null,
  choose: (partId: number) => void,
): ReuseList<number> =>
  newRowList<number>(area, {
    width: 280,
    height: 100,
    text: (partId) => zu.format('%d-%s', partId, partRow(partId).name),
    isChosen: (partId) => partId === chosen(),
    choose,
  });
