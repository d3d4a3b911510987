/*
 * Plays the wearing of a part: the item swells, shrinks into the heroine and pops up again in its
 * cell. The cell is disabled for the whole run, and only the last step enables it.
 */
import { call, delay, ease, moveTo, parallel, scaleTo, sequence } from '#engine/action';
import { mergeRow, type vMergeItem } from '#game/view/node/merge/vMergeItem';
import type { vMergeDialog } from '../vMergeDialog';

declare global {
  interface Messages {
    MSG_MERGE_DIALOG_WEAR: number;
  }
}

/** The heroine puts the part on, and the item returns to its cell. */
export const wearItem = (view: vMergeDialog, item: vMergeItem): void => {
  const { board, items, nodeWearGuide } = view;
  const enable = board.disable(item.index);
  // The item moves in its parent's coordinates, so her place is converted from the world's.
  const her = item.parent!.toLocal(nodeWearGuide.toWorld());
  const wear = (): void => {
    view.sendMsg('MSG_MERGE_DIALOG_WEAR', mergeRow(board.type, board.levelAt(item.index)).partId);
    view.guidePoint('mergePartWear');
  };
  const comeBack = (): void => {
    const { x, y } = items.placeOf(item.index);
    item.setPosition(x, y);
  };
  item.runAction(
    sequence(
      scaleTo(0.3, 2),
      parallel(moveTo(0.15, her), scaleTo(0.15, 0)),
      call(wear),
      delay(0.3),
      call(comeBack),
      scaleTo(0.25, 1).easing(ease.backOut()),
      call(enable),
    ),
  );
};
