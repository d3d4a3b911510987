import frames from '../art/ui/frames/frames.json';
import type roles from '../art/ui/icons/icons.json';
import tokens from '../art/ui/tokens.json';

/** A frame of the kit. */
export type Frame = keyof typeof frames;
/** A role of icons.json, or a picture beside it. */
export type Icon =
  | keyof typeof roles
  | 'coin'
  | 'go'
  | 'gold-up'
  | 'refresh'
  | 'star-off'
  | 'star-on'
  | 'tick'
  | 'tick-white'
  | 'video';
/** A text style of tokens.json. */
export type Style = keyof typeof tokens.text;
/** What a button says by its colour: next step, free for a video, real money, the other way, not now. */
export type Kind = keyof typeof tokens.button;

interface FrameInfo {
  size: number[];
  slice?: number[];
}

export const frameInfo = (name: Frame): FrameInfo => {
  const info = (frames as Record<string, FrameInfo>)[name];
  if (!info) throw new Error(`there is no frame "${name}"`);
  return info;
};

/** A frame that the kit has a pressed look for. */
export const pressedFrame = (name: string): string | undefined =>
  `${name}-down` in frames ? `frame:2d/ui/${name}-down` : undefined;

export interface TextStyle {
  font: string;
  weight: number;
  size: number;
  fill: string;
  line?: string;
  lineWidth?: number;
  drop?: [x: number, y: number, color: string];
}

const tone = (kind: Kind): string => (tokens.color[tokens.button[kind] as 'sun'] as string[])[4]!;

/** A style by its name; on a button the outline is the dark tone of its kind. */
export const textStyle = (name: Style, kind?: Kind): TextStyle => {
  const style = tokens.text[name] as unknown as TextStyle | undefined;
  if (!style) throw new Error(`there is no text style "${name}"`);
  if (!kind) return style;
  const dark = tone(kind);
  return style.line === '@' ? { ...style, line: dark, drop: [0, 2, dark] } : { ...style, fill: dark };
};

export const colors = tokens.color;
