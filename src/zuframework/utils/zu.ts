import { actionFloat } from '../../engine/action';
import { Tools } from './Tools';

/** printf-style text: %s, %d, %02d, %x and %%. */
const format = (pattern: unknown, ...values: unknown[]): string => {
  let next = 0;
  return String(pattern).replace(/%(?:%|(?:0(\d+))?([sdx]))/g, (all, width = 0, kind: string) => {
    if (all === '%%') return '%';
    if (next >= values.length) return all;
    const value = values[next++];
    if (kind === 's') return String(value);
    const whole = Math.trunc(Number(value));
    const sign = whole < 0 ? '-' : '';
    const digits = Math.abs(whole).toString(kind === 'x' ? 16 : 10);
    return sign + digits.padStart(Number(width) - sign.length, '0');
  });
};

const two = (n: number): string => format('%02d', n);

/** Local date and time; "yyyy", "MM", "dd", "hh", "mm", "ss", and "M", "d" without leading zeros. */
const formatDate = (date: Date, pattern: string): string => {
  const fields: Record<string, string> = {
    yyyy: String(date.getFullYear()),
    MM: two(date.getMonth() + 1),
    dd: two(date.getDate()),
    hh: two(date.getHours()),
    mm: two(date.getMinutes()),
    ss: two(date.getSeconds()),
    M: String(date.getMonth() + 1),
    d: String(date.getDate()),
  };
  return pattern.replace(/yyyy|MM|dd|hh|mm|ss|M|d/g, (field) => fields[field]!);
};

/** The global utility object. */
export const zu = {
  format,
  formatDate,
  /** An action that calls `fn` every frame with a value on its way from `from` to `to`. */
  actionFloat,
  clone: Tools.clone,
  length: Tools.getTableCount,
  dump: (value: unknown, title = ''): void => console.log(title, value),
};
