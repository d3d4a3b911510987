// Buttons: a body on a lip of a darker tone, with a white edge. A pressed one has sunk onto its lip.
import { buttons, circle, colors, frame, linear, mix, path, rect, shade } from './frame.mjs';

/**
 * Takes the look first and returns the function that draws at a given size. Inside, colors is one
 * list of five tones and hides the imported table of that name.
 */
const button = (colors, big, down) => (w, h) => {
  const lip = big ? 8 : 6;
  const r = big ? 30 : 24;
  const edge = 3.5;
  const top = down ? lip - 1 : 0;
  const y = edge + top;
  // The lower edge of the lip stays put in both states. At height 94 a big button has withLip 82
  // and body 74; pressed, top is 7, withLip 75 and body again 74. The body thus moves down by 7
  // without changing size, and 1 unit of lip is left.
  const withLip = h - 5 - 2 * edge - top;
  const body = withLip - (down ? 1 : lip);
  let drawing = shade(1, down ? top + 3 : 6, w - 2, h - (down ? top + 3 : 6), r + edge, down ? 0.14 : 0.2);
  drawing += rect(0, top, w, h - 5 - top, r + edge, '#fff');
  drawing += rect(edge, y, w - 2 * edge, withLip, r, linear([colors[3], mix(colors[3], colors[4], 0.55)]));
  drawing += rect(
    edge,
    y,
    w - 2 * edge,
    body,
    r,
    down
      ? linear([
          mix(colors[3], colors[4], 0.25),
          [mix(colors[2], colors[3], 0.55), 1, 0.3],
          mix(colors[2], colors[3], 0.3),
        ])
      : linear([
          mix(colors[1], '#ffffff', 0.45),
          [mix(colors[1], colors[2], 0.25), 1, 0.1],
          [colors[2], 1, 0.62],
          mix(colors[2], colors[3], 0.42),
        ]),
  );
  // A pressed button ends here, without the lighter upper half and the highlight.
  if (down) return drawing;
  const m = edge + 4;
  const g = r - 4;
  // the upper half is a little lighter, down to a curved edge
  drawing += path(
    `M${m} ${y + body * 0.5}V${y + 4 + g * 0.8}Q${m} ${y + 4} ${m + g} ${y + 4}H${w - m - g}Q${w - m} ${y + 4} ${w - m} ${y + 4 + g * 0.8}V${y + body * 0.5}Q${w - m - 2} ${y + body * 0.42} ${w - m - g} ${y + body * 0.42}H${m + g}Q${m + 2} ${y + body * 0.42} ${m} ${y + body * 0.5}Z`,
    '#fff',
    'fill-opacity=".17"',
  );
  // Scales the highlight for the smaller size, position and stroke alike.
  const k = big ? 1 : 0.8;
  const hx = edge + 9 * k;
  const hy = y + 20 * k;
  drawing +=
    `<path d="M${hx} ${hy}Q${hx + 1.5 * k} ${y + 9.5 * k} ${hx + 12 * k} ${y + 8 * k}" fill="none" stroke="#fff" stroke-width="${4.6 * k}" stroke-linecap="round"/>` +
    circle(hx + 21 * k, y + 7.8 * k, 2.4 * k, '#fff');
  return drawing;
};
for (const [name, tone] of Object.entries(buttons))
  for (const [s, w, h, i] of [
    ['l', 120, 94, 44],
    ['m', 100, 72, 36],
  ]) {
    frame(`button-${name}-${s}`, w, h, [0, i, 0, i], button(colors[tone], s === 'l'));
    // The off button gets no pressed frame, so nothing may ask for one by name.
    if (name !== 'off')
      frame(`button-${name}-${s}-down`, w, h, [0, i, 0, i], button(colors[tone], s === 'l', true));
  }
