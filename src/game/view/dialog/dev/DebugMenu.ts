/*
 * Builds a fixed column of labelled rows on a dark panel and runs a row's command when a touch on
 * it ends. The layout is worked out once in the constructor, so later changes to the entries have
 * no effect.
 */
import { Color } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import { LayerColor } from '#zuframework/view/LayerColor';
import { plainLabel, showPress } from './plainLabel';

export type DebugMenuEntry = readonly [label: string, run: () => void];

const PANEL = new Color(63, 63, 63, 191);
const ROW = new Color(0, 0, 0, 63);

/** A column of plain buttons for testers. It hangs down and to the right of its own place. */
export class DebugMenu extends Node {
  constructor(entries: readonly DebugMenuEntry[], width: number, height: number, gap = 4) {
    super('DebugMenu');
    const panel = new LayerColor(PANEL);
    // With the anchor at the top left, rows lie at positive x and negative y.
    panel.setAnchorPoint(0, 1);
    // Three rows of 150 by 50 with a gap of 4 give 158 by 166: one gap more than there are rows.
    panel.setContentSize(width + 2 * gap, height * entries.length + gap * (entries.length + 1));
    this.addChild(panel);
    for (const [i, [text, run]] of entries.entries()) {
      const row = new LayerColor(ROW);
      row.name = text;
      row.setContentSize(width, height);
      // Rows are placed by their middle: the third of those lies at x = 4 + 75 = 79 and y = -4 -
      // 108 - 25 = -137.
      row.setPosition(gap + width / 2, -gap - i * (gap + height) - height / 2);
      const label = plainLabel(width, height);
      label.string = text;
      row.addChild(label.node);
      Tools.registerTouchHandler(row, (event: TouchLike) => {
        console.log('DebugMenu', text, event.name);
        // a cancelled touch stays visible
        showPress(label, event, false);
        if (event.name === 'ended') run();
      });
      panel.addChild(row);
    }
  }
}
