import type { Point } from '#engine/math';
import { Widget } from '#engine/ui/Widget';
import type { CPartType } from '#game/Const';
import type { Row } from '#game/manager/core/mgrCfg';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { vRoomListItemPart } from '#game/view/node/dress/vRoomListItemPart';
import { vRoomListItemType } from '#game/view/node/dress/vRoomListItemType';
import { ReuseLayouterVBox } from '#zuframework/view/list/layouters';
import { listIn } from '#zuframework/view/list/listIn';
import { type ReuseCell, ReuseList } from '#zuframework/view/list/ReuseList';
import type { vRoomDialog } from '../vRoomDialog';
import { tapPart } from './tapPart';

const GAP = 10;
/** What the panel of the parts is longer than their list. */
const MARGINS = 30;

/** Names a cell after what it shows now, so that tutorials find that. */
export const nameForGuide = <T>(cell: ReuseCell<T>, name: string): void => {
  const older = cell.guideName;
  if (older && older !== name && mgrGuide.getGuideNode(older) === cell) mgrGuide.unregisterGuideNode(older);
  cell.guideName = cell.name = name;
  mgrGuide.registerGuideNode(name, cell);
};

/** The list of the kinds of clothes. A kind is marked as used when something of it is worn that isn't a default. */
export const createTypeList = (room: vRoomDialog): ReuseList<Row<'cosmetic_part_type_db'>> => {
  const list = new ReuseList<Row<'cosmetic_part_type_db'>>()
    .setLayouter(new ReuseLayouterVBox().setCellSize(104, 107).setGap(GAP))
    .setReuseEnabled(false)
    .setCreator((cell) => {
      cell.item = vRoomListItemType.with({ fOnClick: (type: CPartType) => room.onClickPartType(type) });
      cell.addChild(cell.item);
    })
    .setSetter((cell, { id, containTypeDict }) => {
      cell.item.fillByType(id);
      cell.item.setSelected(id === room.selectedPartType);
      const types = Object.keys(containTypeDict);
      cell.item.setUsed(types.some((type) => !room.structAvatar.isEmptyPartType(type, true)));
      nameForGuide(cell, `vRoomDialog.nodePartType${id}`);
    });
  return listIn(room.nodeListType, list);
};

export const createPartList = (room: vRoomDialog): ReuseList<Row<'cosmetic_part_db'>> => {
  const { gradeIds, bDisableSubject } = room.stage;
  const wantedTagIds = bDisableSubject ? [] : (gradeIds ?? []).map(Number);
  const list = new ReuseList<Row<'cosmetic_part_db'>>()
    .setLayouter(new ReuseLayouterVBox().setCellSize(152, 169).setGap(GAP))
    .setCreator((cell) => {
      cell.item = vRoomListItemPart.with({
        fOnClick: (partId: number, iconPos: Point) => tapPart(room, partId, iconPos),
        fOnOpenHover: (partId: number) => room.openHover(partId),
        fOnCloseHover: () => room.closeHover(),
        wantedTagIds,
      });
      cell.addChild(cell.item);
    })
    .setSetter((cell, { id, type, bIgnoreInGrade, __b_trial_using }) => {
      cell.item.fillByPartId(id, __b_trial_using, room.bestPartIds.includes(id));
      cell.item.setUsed(!bIgnoreInGrade && Number(room.structAvatar.getPartId(type)) === id);
      nameForGuide(cell, `vRoomDialog.nodePart${id}`);
    });
  return listIn(room.nodeListPart, list);
};

/** The panel of the parts ends below the last one, so that more of the stage can be seen. */
export const fitPartPanel = ({ listPart, nodePartPanel: panel }: vRoomDialog): void => {
  const { length } = listPart.getDatas();
  const used = listPart.layouter!.getContainerSize(length).height + MARGINS;
  const widget = panel.getComponent(Widget)!;
  widget.bottom = length ? Math.max(0, panel.parent!.height - used) : 0;
  widget.updateAlignment();
};
