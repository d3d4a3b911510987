// Sheets that travel as drawings: the browser makes their pixels, which would weigh five to twenty times as much.
import { resized } from './picture.mjs';

/** Signs of a drawing that a phone paints in less time than it takes to fetch the pixels: for each of these, and at most. */
const PLAIN = { always: 500, pixel: 0.2, most: 30_000 };

/** Blurs take long, too, and what is put together from pictures stays one. */
export const isDrawing = ({ svg, width, height }) =>
  !!svg &&
  !/<(filter|image)\b/.test(svg) &&
  svg.length < Math.min(PLAIN.most, PLAIN.always + PLAIN.pixel * width * height);

const reachesEdge = ({ width, height, data }) => {
  const isPainted = (x, y) => data[(y * width + x) * 4 + 3] > 0;
  for (let x = 0; x < width; x++) if (isPainted(x, 0) || isPainted(x, height - 1)) return true;
  for (let y = 0; y < height; y++) if (isPainted(0, y) || isPainted(width - 1, y)) return true;
  return false;
};

/** `box` is what is cut out of the drawing, `rect` its place on the sheet; what reaches the edge goes on for `gap` more. */
function place({ svg, box, picture, rect: [x, y, w, h] }, id, gap) {
  // ids count for the whole sheet
  const art = svg.replace(/ xmlns="[^"]*"/, '').replace(/\bid="|url\(#|href="#/g, `$&${id}-`);
  const at = `x="${x}" y="${y}" width="${w}" height="${h}"`;
  const piece = `<svg id="${id}" ${at} viewBox="${box.x} ${box.y} ${w} ${h}" preserveAspectRatio="none">${art}</svg>`;
  if (!reachesEdge(picture)) return piece;
  const [wide, high] = [w + 2 * gap, h + 2 * gap];
  const ring = `M${x - gap} ${y - gap}h${wide}v${high}h${-wide}zM${x} ${y}v${h}h${w}v${-h}z`;
  const larger = `translate(${x - gap} ${y - gap})scale(${wide / w} ${high / h})translate(${-x} ${-y})`;
  return `<clipPath id="${id}e"><path d="${ring}"/></clipPath><g clip-path="url(#${id}e)"><use href="#${id}" transform="${larger}"/></g>${piece}`;
}

export const drawSheet = ({ width, height }, pieces, gap) => {
  const art = pieces.map((piece, n) => place(piece, `p${n}`, gap)).join('');
  return resized(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">${art}</svg>`,
    width,
    height,
  );
};
