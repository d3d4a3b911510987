import { Tools } from '#zuframework/utils/Tools';

export interface AmountInfo {
  amount: number;
  unit: '' | '万' | '亿';
}

const WAN = 10_000;
const YI = 100_000_000;

/** At most two decimals, cut and not rounded; large amounts have fewer. */
const share = (n: number, unit: number): number => {
  const whole = Math.floor(n / unit);
  if (whole < 100) return Math.floor((100 * n) / unit) / 100;
  if (whole < 1000) return Math.floor((10 * n) / unit) / 10;
  return whole;
};

export function amountInfo(n = 0): AmountInfo {
  if (n < 10 * WAN) return { amount: n, unit: '' };
  return n >= YI ? { amount: share(n, YI), unit: '亿' } : { amount: share(n, WAN), unit: '万' };
}

/** Whole units only: 12万, 1234万, 10万亿. */
export function amountText(n = 0): string {
  const outer = amountInfo(n);
  const inner = amountInfo(Math.floor(outer.amount));
  return `${Math.floor(inner.amount)}${inner.unit}${outer.unit}`;
}

/** For purses, gifts and prices. Between 1亿 and 100亿 it has decimals, as a single 亿 takes hours to earn: 1.23亿. */
export function fineAmountText(n = 0): string {
  return n < YI || n >= 100 * YI ? amountText(n) : `${amountInfo(n).amount}亿`;
}

/** 1:05:09 reads "01:05:09", less than an hour "05:09". */
export function timeText(seconds: number): string {
  return Tools.formatTime(seconds, seconds >= 3600 ? '%H:%M:%S' : '%M:%S');
}
