/**
 * Contexts for three sample bars, lit to 1, 3 and 5.
 */
export default () => [1, 3, 5].map((level) => ({ level }));
