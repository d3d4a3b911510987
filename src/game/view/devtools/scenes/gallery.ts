/*
 * Builds a scrolling grid whose cells show live pooled nodes, for any table whose rows the caller
 * can turn into nodes. The creator sets a cell up once; the setter runs when it gets a row or is
 * refreshed, and swaps the node if the row has changed. `takeBack` returns nodes to the pool, both
 * on such a swap and when the caller ends the gallery with `clear`.
 */
import { call, delay, repeatForever, sequence } from '#engine/action';
import { Color } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { Mask } from '#engine/ui/Mask';
import { mgrPool } from '#game/manager/core/mgrPool';
import { plainLabel } from '#game/view/dialog/dev/plainLabel';
import { Tools } from '#zuframework/utils/Tools';
import { LayerColor } from '#zuframework/view/LayerColor';
import { ReuseLayouterVGrid } from '#zuframework/view/list/layouters';
import { listIn } from '#zuframework/view/list/listIn';
import { type ReuseCell, ReuseList } from '#zuframework/view/list/ReuseList';
import { Particle } from '#zuframework/view/node/Particle';
import { rowText, SELECTED, type TestRow } from './rows';

/**
 * Six cells and the five gaps between them take 6 * 292 + 5 * 4 = 1772 in width.
 */
const CELL = { width: 292, height: 300, gap: 4, cols: 6 };
const BACK = new Color(0, 0, 0, 63);
const BURST_TIME = 2;

interface Gallery {
  /** A node from a pool that plays already. */
  create: (row: TestRow) => Node | null;
  isSelected: (row: TestRow) => boolean;
  onSelect: (row: TestRow) => void;
}

/**
 * The reference is dropped before anything else, so a second call finds null and cannot put the
 * same node into the pool twice. A destroyed node is not put back at all.
 */
const takeBack = (cell: ReuseCell<TestRow>): void => {
  const shown: Node | null = cell.shown;
  cell.shown = null;
  if (!shown?.isValid) return;
  shown.removeFromParent();
  mgrPool.put(shown);
};

/** Particles that burst only once would be over before anybody looks, so they start again and again. */
export const burstAgain = (cell: Node, shown: () => Node | null | undefined): void => {
  // Asks for the node at each burst, because a reused cell shows different ones over time.
  const burst = () => {
    const particle = shown();
    if (particle instanceof Particle && particle.particleData?.bPlayOnce) particle.reset();
  };
  cell.runAction(repeatForever(sequence(delay(BURST_TIME), call(burst))));
};

/** Live pictures of all rows of a table, as large as the scene. */
export const openGallery = (
  area: Node,
  { create, isSelected, onSelect }: Gallery,
): { list: ReuseList<TestRow>; clear: () => void } => {
  // Collects the cells as they are created, so that `clear` also reaches those that are not in
  // view.
  const cells: ReuseCell<TestRow>[] = [];
  const { width, height, gap, cols } = CELL;
  const list = new ReuseList<TestRow>()
    .setLayouter(
      new ReuseLayouterVGrid().setCellSize(width, height).setGap(gap, gap).setCols(cols).setPending(gap),
    )
    .setCreator((cell) => {
      cells.push(cell);
      cell.preview = new Node('preview');
      cell.preview.setContentSize(300, 300);
      // many are larger
      cell.preview.addComponent(Mask);
      // The negative order keeps the picture below the tinted back and the label.
      cell.addChild(cell.preview, -1);
      const back = new LayerColor(BACK);
      back.setContentSize(width, height);
      cell.addChild(back);
      cell.label = plainLabel(width, height);
      cell.label.fontSize = 18;
      cell.addChild(cell.label.node);
      burstAgain(cell, () => cell.shown);
      Tools.registerTouchHandler(cell, (event) => {
        // A drag that scrolls the list also ends with a touch, so only a click selects. The row is
        // read at that moment, as the cell may have got another one since it was created.
        if (event.name === 'ended' && event.isClick()) onSelect(cell.data);
      });
    })
    .setSetter((cell, row) => {
      cell.label.string = rowText(row);
      cell.label.node.color = isSelected(row) ? SELECTED : Color.WHITE;
      // A refresh for a new selection changes just text and colour here; the picture goes on
      // playing. If `create` gave null, the next refresh tries again.
      if (cell.shownId === row.id && cell.shown?.isValid) return;
      // The old node leaves before the new one is stored, or its reference would be lost and it
      // would never return to the pool.
      takeBack(cell);
      cell.shownId = row.id;
      cell.shown = create(row);
      if (cell.shown) cell.preview.addChild(cell.shown);
    });
  return { list: listIn(area, list), clear: () => cells.forEach(takeBack) };
};
