/*
 * Shows one comment of the live room as a bubble that fits its text. `setContextData` writes the
 * coloured name and the text into one label, stretches the background by the lines beyond the
 * first, and reports its serial number to `fOnLoadedHandler` after a short delay. `reset` empties
 * the context and takes the flag back.
 */
import { splitSigns } from '#engine/text/fonts';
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
const COLOR = { own: '#D3FFD0', other: '#BBE9FF' };
const SETTLE_TIME = 0.1;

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
    // an emoji is never cut in two
    const signs = splitSigns(commentStr);
    // The width is fixed at 11 * 20 = 220, so that a longer text wraps and only the height grows.
    this.nodeStartHolder.width = PER_LINE_MAX_COUNT * FONT_SIZE;
    const label = this.nodeStartHolder.addComponent(Label);
    label.overflow = 'resizeHeight';
    label.horizontalAlign = 'left';
    label.fontSize = FONT_SIZE;
    label.lineHeight = FONT_SIZE + LINE_SPACE_Y;
    // Name and colon use up part of the 110 signs that fit: a head of 6 leaves room for 104 signs
    // of the comment, and the rest is dropped.
    label.spans = [
      { text: head, color: bSelf ? COLOR.own : COLOR.other },
      { text: signs.slice(0, PER_LINE_MAX_COUNT * MOST_LINES - head.length).join('') },
    ];
    const { width, height } = this.nodeBg;
    // The background already has room for one line. A holder that has grown to 72, three lines of
    // 24, therefore adds 48.
    this.setContentSize(width, height + this.nodeStartHolder.height - label.lineHeight);
    this.nodeBg.height = this.height;
    Timer.callLater(
      SETTLE_TIME,
      () => {
        // Set before the handler runs, so that the handler already finds the size marked as known.
        this.bCaculateCompleted = true;
        fOnLoadedHandler(serialNumber);
      },
      this,
    );
  }

  reset(): void {
    this.context = {};
    this.bCaculateCompleted = false;
  }
}
