/**
 * printf-style text: %s, %d, %02d, %x, %.2f and %%. `toNumber` reads what stands for a number. Placeholders without a value
 * stay as they are.
 */
export const formatter =
  (toNumber: (value: unknown) => number) =>
  (pattern: unknown, ...values: unknown[]): string => {
    let next = 0;
    return String(pattern).replace(
      /%(?:%|\.(\d+)f|(?:0(\d+))?([sdx]))/g,
      (all, places: string | undefined, width: string | undefined, kind: string) => {
        if (all === '%%') return '%';
        if (next >= values.length) return all;
        const value = values[next++];
        if (kind === 's') return String(value);
        if (places) return toNumber(value).toFixed(Number(places));
        const whole = Math.trunc(toNumber(value));
        const sign = whole < 0 ? '-' : '';
        const digits = Math.abs(whole).toString(kind === 'x' ? 16 : 10);
        return sign + digits.padStart(Number(width ?? 0) - sign.length, '0');
      },
    );
  };

const two = (n: number): string => String(n).padStart(2, '0');

/** Local date and time: "yyyy", "MM", "dd", "hh" or "HH" (both 0 to 23), "mm", "ss", and "M", "d" without leading zeros. */
export const formatDate = (date: Date, pattern: string): string => {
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
  return pattern.replace(/yyyy|MM|dd|hh|HH|mm|ss|M|d/g, (field) => fields[field === 'HH' ? 'hh' : field]!);
};
