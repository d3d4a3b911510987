// Where a text really has its signs, and whether it was cut.
import { bounds } from '#engine/math';
import { fontFace, signWidth, splitSigns } from '#engine/text/fonts';
import { layoutText } from '#engine/text/layout';

/** The height of a sign, as a share of the font's size. */
const HIGH = 0.84;

/**
 * The node's height counts only for shrink and clamp; with overflow none the width is 0 and
 * nothing wraps.
 */
const layoutOf = (label) => {
  const { node, overflow } = label;
  const free = overflow === 'none';
  const fixed = overflow === 'shrink' || overflow === 'clamp';
  return layoutText([{ text: label.string }], {
    font: label.font,
    weight: label.weight,
    size: label.fontSize,
    lineHeight: label.lineHeight,
    horizontal: label.horizontalAlign,
    vertical: label.verticalAlign,
    width: free ? 0 : node.width,
    height: fixed ? node.height : 0,
    wrap: label.wrap && !free,
    minScale: fixed ? (overflow === 'shrink' ? label.minScale : 1) : null,
  });
};

/** null for a text without signs. */
export const inkOf = (label) => {
  const { runs, size } = layoutOf(label);
  const face = fontFace(label.font, label.weight);
  const boxes = runs
    .filter(({ text }) => text.trim())
    .map(({ text, x, y }) => {
      // Sign widths are shares of the font size, so they are multiplied by the size that the
      // layout gave back, not by `label.fontSize`.
      const width = splitSigns(text).reduce((sum, sign) => sum + signWidth(face, sign), 0) * size;
      // The band is centred on `face.middle`: at size 100 and a middle of 0.3 it runs from y - 12
      // to y + 72.
      const bottom = y + (face.middle - HIGH / 2) * size;
      return { left: x, bottom, right: x + width, top: bottom + HIGH * size };
    });
  // Without boxes the minimum below would be Infinity; `checkText` passes over a null.
  if (!boxes.length) return null;
  const left = Math.min(...boxes.map((box) => box.left));
  const bottom = Math.min(...boxes.map((box) => box.bottom));
  const width = Math.max(...boxes.map((box) => box.right)) - left;
  const height = Math.max(...boxes.map((box) => box.top)) - bottom;
  const { node } = label;
  const box = { x: left + node.box.x, y: bottom + node.box.y, width, height };
  // A text whose own string ends with an ellipsis does not count as cut.
  const lost = runs.at(-1).text.endsWith('…') && !/…\s*$/.test(label.string);
  return { lost, box: bounds(node.worldMatrix(), box) };
};
