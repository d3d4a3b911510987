/*
 * Paints one layer of a text on a canvas and tells where that picture lies relative to the start
 * of the baseline. `styleKey` gives the part of a cache key that depends on the style; `drawText`
 * measures, makes room and paints. All calls share one canvas, so a returned drawing holds its
 * pixels only until the next call.
 */
import type { TextStyle } from '../draw';
import type { Color } from '../math';
import { families } from '../text/fonts';
import { Atlas, type Drawing, PICTURE_MARGIN } from './atlas';

/** A text is drawn from below upwards: its dropped copy, its outline, its letters. 'under' is the first two together. */
export type Layer = 'drop' | 'outline' | 'under' | 'fill';

let context: CanvasRenderingContext2D | null = null;

const css = ({ r, g, b, a }: Color): string => `rgba(${r}, ${g}, ${b}, ${a / 255})`;

/**
 * Leaves out what a layer doesn't show, so that more texts share a picture: 'fill' ignores
 * outline, copy and colours, 'outline' ignores the copy. 'drop' still names the outline, because
 * the copy is as thick as the outlined letters.
 */
export const styleKey = (style: TextStyle, layer: Layer, scale: number): string => {
  const { font, weight, size, outline, drop } = style;
  const letters = `${font} ${weight} ${size} ${scale}`;
  if (layer === 'fill') return `${letters}|`;
  const line = outline ? `${css(outline.color)} ${outline.width}` : '';
  const copy = drop && layer !== 'outline' ? `${drop.x} ${drop.y} ${css(drop.color)}` : '';
  return `${letters} ${layer} ${line} ${copy}|`;
};

/** Letters are white, so that one picture serves texts of all colours. */
export const drawText = (text: string, style: TextStyle, layer: Layer, wanted: number): Drawing => {
  context ??= document.createElement('canvas').getContext('2d', { willReadFrequently: true })!;
  const g = context;
  const { outline } = style;
  const drop = layer === 'drop' || layer === 'under' ? style.drop : null;
  let scale = wanted;
  const setFont = () => {
    g.font = `${style.weight} ${style.size * scale}px ${families(style.font, style.weight)}`;
    g.fontKerning = 'none';
    g.textBaseline = 'alphabetic';
  };
  setFont();
  let box = g.measureText(text);
  const longest = box.actualBoundingBoxLeft + box.actualBoundingBoxRight + 64;
  if (longest > Atlas.LARGEST) {
    // A text too long for the atlas is drawn smaller: at twice the limit, `scale` is halved. The
    // result carries the scale really used, which may be below `wanted`.
    scale *= Atlas.LARGEST / longest;
    setFont();
    box = g.measureText(text);
  }

  const stroke = layer === 'fill' ? 0 : (outline?.width ?? 0) * scale;
  const dropX = drop ? drop.x * scale : 0;
  // The style counts y upwards and the canvas downwards, so a drop of -3 at scale 2 lies 6 pixels
  // lower.
  const dropY = drop ? -drop.y * scale : 0;
  // Half the line lies outside the letters, and the box must hold both the text and its shifted
  // copy. With letters from 0 to 50, a line of 4 and a copy 3 to the left, `left` is -6 and
  // `width` 59, one spare pixel on each side included.
  const left = Math.floor(-box.actualBoundingBoxLeft - stroke / 2 + Math.min(0, dropX)) - 1;
  const top = Math.floor(-box.actualBoundingBoxAscent - stroke / 2 + Math.min(0, dropY)) - 1;
  const width = Math.ceil(box.actualBoundingBoxRight + stroke / 2 + Math.max(0, dropX)) + 1 - left;
  const height = Math.ceil(box.actualBoundingBoxDescent + stroke / 2 + Math.max(0, dropY)) + 1 - top;

  const { canvas } = g;
  const outerWidth = width + 2 * PICTURE_MARGIN;
  const outerHeight = height + 2 * PICTURE_MARGIN;
  // The canvas only grows, so most of it may hold older drawings; just the part needed now is
  // cleared.
  if (canvas.width < outerWidth || canvas.height < outerHeight) {
    canvas.width = Math.max(canvas.width, outerWidth);
    canvas.height = Math.max(canvas.height, outerHeight);
    // a canvas that changes its size forgets its font
    setFont();
  }
  g.clearRect(0, 0, outerWidth, outerHeight);
  g.lineJoin = 'round';
  g.lineWidth = stroke;
  const x = PICTURE_MARGIN - left;
  const y = PICTURE_MARGIN - top;
  if (drop) {
    g.fillStyle = g.strokeStyle = css(drop.color);
    // The copy is painted first, so that the outline of 'under' covers it.
    if (outline) g.strokeText(text, x + dropX, y + dropY);
    g.fillText(text, x + dropX, y + dropY);
  }
  if (outline && (layer === 'outline' || layer === 'under')) {
    g.strokeStyle = css(outline.color);
    g.strokeText(text, x, y);
  }
  if (layer === 'fill') {
    g.fillStyle = '#fff';
    g.fillText(text, x, y);
  }
  return { canvas, width, height, left, top, scale };
};
