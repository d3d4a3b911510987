import { actionFloat } from '#engine/action';
import { formatDate, formatter } from '#engine/tools/text';
import { Tools } from './Tools';

/** The global utility object. */
export const zu = {
  /** printf-style text: %s, %d, %02d, %x, %.2f and %%. */
  format: formatter(Number),
  formatDate,
  /** An action that calls `fn` every frame with a value on its way from `from` to `to`. */
  actionFloat,
  clone: Tools.clone,
  length: Tools.getTableCount,
  dump: (value: unknown, title = ''): void => console.log(title, value),
};
