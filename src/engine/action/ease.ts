/** From the share of time that has passed to the share of the way; both run from 0 to 1. */
export type Ease = (t: number) => number;

const OVERSHOOT = 1.70158;

/** Ease-out is ease-in played backwards. */
const out =
  (way: Ease): Ease =>
  (t) =>
    1 - way(1 - t);

const inOut =
  (way: Ease): Ease =>
  (t) =>
    t < 0.5 ? way(2 * t) / 2 : 1 - way(2 - 2 * t) / 2;

const power =
  (rate: number): Ease =>
  (t) =>
    t ** rate;

const back =
  (overshoot: number): Ease =>
  (t) =>
    t * t * ((overshoot + 1) * t - overshoot);

const sine: Ease = (t) => 1 - Math.cos((t * Math.PI) / 2);

/** `moveTo(0.3, p).easing(ease.backOut())` */
export const ease = {
  linear: (): Ease => (t) => t,
  sineIn: (): Ease => sine,
  sineOut: (): Ease => out(sine),
  sineInOut: (): Ease => inOut(sine),
  /** Draws back before it goes. */
  backIn: (): Ease => back(OVERSHOOT),
  /** Goes a little too far and comes back. */
  backOut: (): Ease => out(back(OVERSHOOT)),
  backInOut: (): Ease => inOut(back(OVERSHOOT * 1.525)),
  /** Rate 1 is linear, higher rates are stronger. */
  powerIn: (rate: number): Ease => power(rate),
  powerOut: (rate: number): Ease => out(power(rate)),
  powerInOut: (rate: number): Ease => inOut(power(rate)),
  /** Swings around the goal; a longer period swings less often. */
  elasticOut:
    (period = 0.3): Ease =>
    (t) =>
      t <= 0 ? 0 : 2 ** (-10 * t) * Math.sin(((t - period / 4) * 2 * Math.PI) / period) + 1,
};
