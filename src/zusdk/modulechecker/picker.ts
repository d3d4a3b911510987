/*
 * Shows entries in a dialog over a shade that covers the canvas, and hands the value of a tapped
 * row to onPick. showPicker builds the shade, the dialog, the title and the list, and addRows then
 * adds rows as the list scrolls. Destroying the shade closes the whole picker, as the other nodes
 * hang below it. Without a canvas nothing is shown.
 */
import { Color } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { Mask } from '#engine/ui/Mask';
import { ScrollView } from '#engine/ui/ScrollView';
import { ZuTools } from '../utils/ZuTools';
import {
  addFillerSprite,
  addNode,
  addOnTop,
  addText,
  getNodeCanvas,
  onTap,
  registerTouchHandler,
} from './nodes';
import type { PickerEntry } from './types';

const ROW = 40;
const STEP = ROW + 4;
const EDGE = 5;

const SHADE = new Color(0, 0, 0, 127);
const FRAME = new Color(167, 167, 167);
const LIST = new Color(97, 97, 97);
const ROW_FILL = new Color(0, 0, 0, 63);

/** Makes only the rows that can be seen: there may be hundreds. */
const addRows = (list: Node, count: number, addRow: (content: Node, index: number) => void): void => {
  const { width, height } = list;
  const content = addNode(list, { width, height: Math.max(height, count * STEP) });
  content.setAnchorPoint(0.5, 1);
  const scroll = list.addComponent(ScrollView);
  scroll.content = content;
  const made = new Set<number>();
  const fill = () => {
    // For a list 776 high at offset 0, the last index is floor(776 / 44) = 17, so 18 rows are
    // made. The bounds also hold when the offset runs past either end; with no entries, last is -1
    // and no row is made.
    const first = Math.max(0, Math.floor(scroll.offset.y / STEP));
    const last = Math.min(count - 1, Math.floor((scroll.offset.y + height) / STEP));
    for (let i = first; i <= last; i++) {
      if (made.has(i)) continue;
      made.add(i);
      addRow(content, i);
    }
  };
  list.on('scrolling', fill);
  // The first rows have to be there before anything scrolls.
  fill();
};

/** A list of entries over everything; a tap beside it closes it. */
export const showPicker = <T>(
  title: string,
  entries: readonly PickerEntry<T>[],
  onPick: (value: T) => void,
  bKeepOpen: boolean,
): void => {
  const canvas = getNodeCanvas();
  if (!canvas) return;
  const shadow = addOnTop(canvas, canvas.contentSize, 'MCPicker');
  addFillerSprite(shadow, SHADE);
  onTap(shadow, () => shadow.destroy());

  const width = canvas.width - 100;
  const height = ZuTools.scaleInRange(entries.length, 8.5, 17.5, 430, 826);
  const dialog = addNode(shadow, { width, height }, 0, 0, 'dialog');
  addFillerSprite(dialog, FRAME);
  // Without a handler the dialog only swallows touches, so a tap on its title or frame does not
  // reach the shade and close the picker.
  registerTouchHandler(dialog);

  const inner = width - 2 * EDGE;
  const titleNode = addNode(dialog, { width: inner, height: 40 }, 0, height / 2 - 25, 'title');
  // the line is higher than the node, so the text shrinks until even its descenders fit
  addText(titleNode, title, Color.WHITE, { fontSize: 40, lineHeight: 48, wrap: false });

  // The 50 are the 40 of the title and an edge of 5 above and below.
  const listHeight = height - 50;
  const y = -height / 2 + EDGE + listHeight / 2;
  const list = addNode(dialog, { width: inner, height: listHeight }, 0, y, 'list');
  addFillerSprite(list, LIST);
  list.addComponent(Mask);
  list.swallowsTouches = true;

  addRows(list, entries.length, (content, i) => {
    const { text, value } = entries[i]!;
    const row = addNode(content, { width: inner, height: ROW }, 0, -i * STEP - ROW / 2, 'row');
    addFillerSprite(row, ROW_FILL);
    const line = addNode(row, { width: inner - 2 * EDGE, height: ROW }, 0, 0, 'text');
    addText(line, text.replace(/[\r\n]+/g, ' ').trim(), Color.WHITE, {
      ...({ fontSize: 20, lineHeight: 20, horizontalAlign: 'left' } as const),
      ...({ overflow: 'clamp', wrap: false } as const),
    });
    const pick = () => {
      onPick(value);
      if (!bKeepOpen) shadow.destroy();
    };
    onTap(row, pick, true);
  });
};
