import { Color } from '../math';

/** Prefabs write colours as text: "#rrggbb" or "#rrggbbaa". */
export type Paint = Color | string;

export const toColor = (paint: Paint): Color => (typeof paint === 'string' ? Color.hex(paint) : paint);
