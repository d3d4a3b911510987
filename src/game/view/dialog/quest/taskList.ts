/*
 * Builds a scrolling list of task rows in one column and brings its rows in. The caller supplies
 * how a row is made and filled; `enterRows` then works on the cells that the list holds.
 */
import { call, delay, ease, moveTo, sequence } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import type { QuestType } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { ReuseLayouterVGrid } from '#zuframework/view/list/layouters';
import { listIn } from '#zuframework/view/list/listIn';
import { ReuseList } from '#zuframework/view/list/ReuseList';

const ROW = { height: 93, gap: 8 };
const ENTRANCE = { wait: 0.35, time: 0.7, elasticPeriod: 1.2 };

export interface TaskEntry {
  type: QuestType;
  id: number;
}

interface TaskRow extends Node {
  tryActionRewardButton(): void;
}

export const addTaskList = <Row extends TaskRow>(
  place: Node,
  width: number,
  createRow: () => Row,
  fill: (row: Row, entry: TaskEntry) => void,
): ReuseList<TaskEntry> => {
  const list = new ReuseList<TaskEntry>()
    .setLayouter(new ReuseLayouterVGrid().setCols(1).setCellSize(width, ROW.height).setGap(ROW.gap, ROW.gap))
    .setCreator((cell) => {
      cell.item = cell.addChild(createRow());
    })
    .setSetter((cell, entry) => fill(cell.item, entry));
  return listIn(place, list);
};

/** The rows slide in from the right, one after another. */
export const enterRows = (list: ReuseList<TaskEntry>): void => {
  // Row `i` starts after 0.35 × `i` s, so a sixth row waits 1.75 s and stands at 2.45 s. Only then
  // is its reward button animated.
  for (const [i, { item }] of list.cells.entries()) {
    // The resting place must be read before the row is moved, as the slide ends there.
    const { x, y } = item;
    item.x = x + mgrDirector.width;
    item.runAction(
      sequence(
        delay(ENTRANCE.wait * i),
        moveTo(ENTRANCE.time, { x, y }).easing(ease.elasticOut(ENTRANCE.elasticPeriod)),
        call(() => item.tryActionRewardButton()),
      ),
    );
  }
};
