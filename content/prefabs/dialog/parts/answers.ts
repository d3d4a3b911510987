import { button, type Item, spot } from '../../../kit';

type Kind = 'plain' | 'main';

/** Up to three buttons of a prompt. Code shows those it needs and lays them side by side. */
export const answers = (y: number, texts: readonly [string, string, string], ...more: Item[]): Item => {
  const answer = (n: 1 | 2 | 3, kind: Kind, x: number) =>
    button(kind, 'l', texts[n - 1]!, x, y, 210, {
      name: `CC_button${n}`,
      label: `CC_labelButton${n}`,
      hidden: n === 3,
    });
  return spot(288, y, {}, answer(1, 'plain', 178), answer(2, 'main', 398), answer(3, 'plain', 398), ...more);
};
