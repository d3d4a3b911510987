import { Node } from '#engine/scene/Node';
import { splitSigns, splitWords } from '#engine/text/fonts';
import { Label } from '#engine/ui/Label';
import { Timer } from '#zuframework/utils/Timer';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

export interface CommentContext extends Context {
  name: string;
  /** The player has written it. */
  bSelf: boolean;
  commentStr: string;
  serialNumber: number;
  fOnLoadedHandler: (serialNumber: number) => void;
}

const FONT_SIZE = 20;
const LINE_SPACE_Y = 4;
const PER_LINE_MAX_COUNT = 11;
const MOST_LINES = 10;
const COLOR = { own: '#D3FFD0', other: '#BBE9FF', text: '#FFFFFF' };
const SETTLE_TIME = 0.1;
/** Characters that no line begins with. */
const CLOSING = '，。！？、；：…～~”’）》」』】,.!?;:)';

/** Fills one line after the other. The first one has less room, as the name stands there. */
const fillLines = (pieces: readonly string[], nameLength: number): string[] => {
  const lines = [''];
  let room = PER_LINE_MAX_COUNT - nameLength;
  for (const piece of pieces) {
    // such a character stays on the line before
    const bHangs = CLOSING.includes(piece) && !!lines.at(-1);
    if (piece.length > room && room < PER_LINE_MAX_COUNT && !bHangs) {
      if (lines.length === MOST_LINES) break;
      lines.push('');
      room = PER_LINE_MAX_COUNT;
    }
    lines[lines.length - 1] += piece;
    room -= piece.length;
  }
  return lines;
};

/** Breaks a comment into lines: between words where that takes no further line. An emoji is never cut in two. */
export const cutLines = (text: string, nameLength: number): string[] => {
  const lines = fillLines(splitSigns(text), nameLength);
  const words = splitWords(text);
  const whole = fillLines(words, nameLength);
  const bFits = words.every(({ length }) => length <= PER_LINE_MAX_COUNT) && whole.length <= lines.length;
  return bFits ? whole : lines;
};

/** A comment in the live room. */
export class vPvpPlayerCommentNode extends withPrefab(ViewBase, 'node/vPvpPlayerCommentNode') {
  static override waits = ['setContextData', 'reset'];
  declare context: Partial<CommentContext>;

  /** Its size is known. */
  bCaculateCompleted = false;

  /** The upper left corner becomes the origin, so that the comment grows downwards. */
  override onResourceLoaded(): void {
    const { width, height } = this.nodeResource!;
    this.nodeResource!.setPosition(width / 2, -height / 2);
    this.setAnchorPoint(0, 1);
  }

  setContextData(context: CommentContext): void {
    this.context = context;
    const { bSelf, commentStr, fOnLoadedHandler, name, serialNumber } = context;
    const head = `${name}：`;
    const lines = cutLines(commentStr, head.length);
    for (const [i, text] of lines.entries()) {
      const label = this.#addLine(i);
      const spans = [{ text, color: COLOR.text }];
      if (!i) spans.unshift({ text: head, color: bSelf ? COLOR.own : COLOR.other });
      label.spans = spans;
    }
    const { width, height } = this.nodeBg;
    this.setContentSize(width, height + (lines.length - 1) * (FONT_SIZE + LINE_SPACE_Y));
    this.nodeBg.height = this.height;
    Timer.callLater(
      SETTLE_TIME,
      () => {
        this.bCaculateCompleted = true;
        fOnLoadedHandler(serialNumber);
      },
      this,
    );
  }

  #addLine(index: number): Label {
    const node = this.nodeStartHolder.addChild(new Node(`line${index}`));
    node.setAnchorPoint(0, 1);
    node.setPosition(0, -index * (FONT_SIZE + LINE_SPACE_Y));
    const label = node.addComponent(Label);
    label.fontSize = label.lineHeight = FONT_SIZE;
    label.horizontalAlign = 'left';
    return label;
  }

  reset(): void {
    this.context = {};
    this.bCaculateCompleted = false;
  }
}
