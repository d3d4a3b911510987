// Colours as #rrggbb.

const channels = (color) => [1, 3, 5].map((at) => parseInt(color.slice(at, at + 2), 16));
const hex = (values) => `#${values.map((value) => Math.round(value).toString(16).padStart(2, '0')).join('')}`;

/** A colour between two others; `part` runs from 0, the first, to 1, the second. */
export const mix = (from, to, part) => {
  const end = channels(to);
  return hex(channels(from).map((value, i) => value * (1 - part) + end[i] * part));
};

/** Hue in degrees, saturation and lightness from 0 to 1. */
export const toHsl = (color) => {
  const [r, g, b] = channels(color).map((value) => value / 255);
  const most = Math.max(r, g, b);
  const least = Math.min(r, g, b);
  const range = most - least;
  const light = (most + least) / 2;
  if (!range) return [0, 0, light];
  const turn =
    most === r ? ((g - b) / range + 6) % 6 : most === g ? (b - r) / range + 2 : (r - g) / range + 4;
  return [turn * 60, range / (1 - Math.abs(2 * light - 1)), light];
};
export const fromHsl = ([hue, saturation, light]) =>
  hex(
    [0, 8, 4].map((offset) => {
      const place = (offset + hue / 30) % 12;
      const reach = saturation * Math.min(light, 1 - light);
      return 255 * Math.min(1, Math.max(0, light - reach * Math.max(-1, Math.min(place - 3, 9 - place, 1))));
    }),
  );
