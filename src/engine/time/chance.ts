/** The one random source of the program: a number in [0, 1). Tests put scripted draws in its place. */
export let chance: () => number = Math.random;

export const setChance = (next: (() => number) | null): void => {
  chance = next ?? Math.random;
};
