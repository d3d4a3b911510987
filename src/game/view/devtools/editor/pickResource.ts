/*
 * Shows a dialog with a grid of resources and hands the clicked one to the caller. The ids of a
 * kind come sorted from its config table, and the dialog's cells are built once by createCell and
 * then filled by fillCell whenever they get an id. What a cell shows and which id it holds can
 * therefore change during its life, so handlers read both from the cell at the moment of the
 * touch.
 */
import { Color } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { Mask } from '#engine/ui/Mask';
import { ResourceType } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { plainLabel, showPress } from '#game/view/dialog/dev/plainLabel';
import { type PickerContext, vDebugPickerDialog } from '#game/view/dialog/dev/vDebugPickerDialog';
import { Tools } from '#zuframework/utils/Tools';
import { LayerColor } from '#zuframework/view/LayerColor';
import type { ReuseCell } from '#zuframework/view/list/ReuseList';
import { burstAgain } from '../scenes/gallery';
import { isSpineOfPart } from './parts';

const CELL = { width: 300, height: 300 };
const CELL_COLOR = new Color(0, 0, 0, 63);
const LABEL_Y = 100;
const MARGIN = 100;

const KINDS = {
  particle: { title: '选择粒子：', table: 'particle_db', resType: ResourceType.PARTICLE },
  spine: { title: '选择spine动画：', table: 'spine_db', resType: ResourceType.SPINE },
  animNode: { title: '选择AnimNode：', table: 'anim_node_db', resType: ResourceType.ANINODE },
} as const;
export type ResourceKind = keyof typeof KINDS;

const isLate = (id: string): boolean => /^(map|pet)/.test(id);

/**
 * Part skeletons are left out of the spines, and ids starting with map or pet go last: "10023_a",
 * "hero", "map1", "walk" gives hero, walk, map1. Both groups stay sorted, as filter keeps the
 * order.
 */
const idsOf = (kind: ResourceKind): string[] => {
  const ids = Object.keys(mgrCfg.getDb(KINDS[kind].table) ?? {}).sort();
  if (kind !== 'spine') return ids;
  const free = ids.filter((id) => !isSpineOfPart(id));
  return [...free.filter((id) => !isLate(id)), ...free.filter(isLate)];
};

const createCell = (cell: ReuseCell<string>, choose: (id: string) => void): void => {
  const back = new LayerColor(CELL_COLOR);
  back.setContentSize(CELL.width, CELL.height);
  cell.addChild(back);
  const area = new Node('preview');
  area.setContentSize(CELL.width, CELL.height);
  // large ones would cover the other cells
  area.addComponent(Mask);
  // The z of -1 keeps the preview beneath the tinted back and the label, although it is added
  // after the back.
  cell.addChild(area, -1);
  cell.area = area;
  cell.label = plainLabel(CELL.width, 0);
  cell.label.node.height = 40;
  cell.label.node.y = LABEL_Y;
  cell.addChild(cell.label.node);
  // A function rather than the particle itself, since fillCell replaces the shown node.
  burstAgain(cell, () => cell.shown?.particle);
  Tools.registerTouchHandler(cell, (event) => {
    showPress(cell.label, event);
    if (event.name === 'ended' && event.isClick()) choose(cell.data);
  });
};

const fillCell = (cell: ReuseCell<string>, id: string, resType: ResourceType): void => {
  // The same id again leaves the running preview alone instead of starting it anew.
  if (cell.shown?.resId === id) return;
  mgrCosmetic.removeResNode(cell.shown);
  cell.name = id;
  cell.label.string = id;
  cell.shown = mgrCosmetic.createResNode(resType, id);
  // A finished particle stays in its cell, where burstAgain can still find it.
  cell.shown.particle?.setAutoRemoveOnFinish(false);
  cell.area.addChild(cell.shown);
};

/** A gallery of all resources of a kind, each of them playing. */
export const pickResource = (
  kind: ResourceKind,
  callback: (entry: { resType: ResourceType; id: string; name: string }) => void,
): void => {
  const { title, resType } = KINDS[kind];
  const { width, height } = mgrDirector.size;
  const context: PickerContext<string> = {
    title,
    conf: idsOf(kind),
    customSize: { width: width - MARGIN, height },
    customCellSize: CELL,
    bEnableShadowClose: true,
    cellCreator: (cell, dialog) =>
      createCell(cell, (id) => {
        // The id serves as the first name of the entry.
        callback({ resType, id, name: id });
        dialog.closeDialog(true);
      }),
    cellSetter: (cell, id) => fillCell(cell, id, resType),
  };
  vDebugPickerDialog.with(context).openDialog(true);
};
