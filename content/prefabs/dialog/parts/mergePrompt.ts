/*
 * Builds a prompt with a titled panel, the caller's items and two buttons in a column, one with a
 * price and one for a video. The caller places its items in screen coordinates, as they aren't
 * moved along with the panel. The button for giving up lies below the panel and starts hidden.
 */
import {
  blank,
  box,
  button,
  close,
  frame,
  type Item,
  type Items,
  layer,
  row,
  screen,
  tap,
  text,
  title,
} from '../../../kit';

const X = 288;

export interface PromptLook {
  title: string;
  /** The text of the button that plays a video. */
  free: string;
  /**
   * Upper edge of the panel; the title starts 28 above it.
   */
  y: number;
  /**
   * Height of the panel. The buttons are placed from the lower edge, so a taller panel leaves more
   * room for items.
   */
  h: number;
}

/** Offers something for gold or, with the button below, for a video. */
export const mergePrompt = ({ title: string, free, y, h }: PromptLook, ...items: Items[]): Item => {
  // The middle of the button column, measured from the panel's lower edge: with `y` 200 and `h`
  // 500 it is 568, and the column spans 469 to 667, 33 short of the edge. The look's `title` is
  // renamed to `string` because `title` must stay the kit's function, which is called below.
  const at = y + h - 132;
  return screen(
    layer(
      { name: 'CC_nodeUIContentBase' },
      frame('panel', 38, y, 500, h, { on: [{ type: 'TouchBlocker' }] }),
      title(string, y - 28, 390, { name: 'CC_nodeTitle' }),
      items,
      box(
        X - 150,
        at - 99,
        300,
        198,
        {
          name: 'CC_nodeLayoutButtons',
          on: [{ type: 'Layout', direction: 'column', spacingY: 8, align: 'center' }],
        },
        tap(
          frame('button-main-l', X - 150, at - 98, 300, 94),
          { name: 'CC_button1' },
          row(
            X - 130,
            at - 80,
            260,
            48,
            { name: 'CC_nodeReward1', gap: 8 },
            blank(0, at - 76, 42, 42, { name: 'CC_spriteItemIcon1' }),
            text('0', 0, at - 57, 'button-l', { name: 'CC_labelReward1', c: 'main' }),
          ),
        ),
        button('free', 'l', free, X, at + 51, 300, {
          name: 'CC_button2',
          label: 'CC_labelButton2',
          icon: 'CC_nodeAdButtonFlag',
          picture: 'video',
        }),
      ),
      close(538, y),
      button('plain', 'm', '放弃', X, y + h + 46, 180, {
        name: 'CC_buttonAdClose',
        label: 'CC_labelBtnAdClose',
        hidden: true,
      }),
    ),
  );
};
