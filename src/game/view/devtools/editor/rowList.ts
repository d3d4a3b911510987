/*
 * Builds the text lists of the editors: a column of tinted rows, each of which calls back with its
 * data when a touch on it ends. The list keeps no selection of its own but asks its owner which
 * row is chosen.
 */
import { Color } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { plainLabel } from '#game/view/dialog/dev/plainLabel';
import { Tools } from '#zuframework/utils/Tools';
import { LayerColor } from '#zuframework/view/LayerColor';
import { ReuseLayouterVBox } from '#zuframework/view/list/layouters';
import { listIn } from '#zuframework/view/list/listIn';
import { ReuseList } from '#zuframework/view/list/ReuseList';

const GAP = 4;
const MARGIN = 10;
const FONT_SIZE = 25;
const ROW = new Color(0, 0, 0, 63);
const CHOSEN = new Color(0, 255, 0);

/**
 * isChosen is asked anew at every fill of a row, so it has to answer from the owner's current
 * state.
 */
interface Rows<T> {
  width: number;
  height: number;
  text: (data: T) => string;
  isChosen: (data: T) => boolean;
  choose: (data: T) => void;
}

/** A list of texts to choose from, as large as the area. The chosen one is green. */
export const newRowList = <T>(
  area: Node,
  { width, height, text, isChosen, choose }: Rows<T>,
): ReuseList<T> => {
  const list = new ReuseList<T>()
    .setLayouter(new ReuseLayouterVBox().setCellSize(width, height).setGap(GAP).setPending(MARGIN))
    .setCreator((cell) => {
      const back = new LayerColor(ROW);
      back.setContentSize(width, height);
      cell.addChild(back);
      cell.label = plainLabel(width, height);
      cell.label.fontSize = FONT_SIZE;
      cell.addChild(cell.label.node);
      Tools.registerTouchHandler(cell, (event) => {
        // The data is read at the touch, because a reused cell may hold another row by then.
        if (event.name === 'ended') choose(cell.data);
      });
    })
    .setSetter((cell, data) => {
      cell.name = text(data);
      cell.label.string = text(data);
      // The colour changes only when a row is filled, so the owner has to refresh the active cells
      // after a choice.
      cell.label.node.color = isChosen(data) ? CHOSEN : Color.WHITE;
    });
  return listIn(area, list);
};
