// Breaks a text into lines as a reader would: at a pause, or at least between two words.
const words = new Intl.Segmenter('zh', { granularity: 'word' });
/** What never begins a line, and what never ends one. */
const CLOSES = /^[，。！？；：、…—～~”’》）]/;
const OPENS = /[“‘《（]$/;
const PAUSE = /[，。！？；：…—～~][”’》）]?$/;

/** Signs count as one, those of Latin words as half. */
const widthOf = (text) => [...text].reduce((sum, sign) => sum + (sign < '\u0250' ? 0.6 : 1), 0);

/** Words with the marks around them. Names are never cut, with or without the family's. */
function piecesOf(text, people) {
  const names = people.flatMap((name) => [name, name.slice(-2)]);
  const parts = text.split(new RegExp(`(${names.join('|')})`)).filter(Boolean);
  const all = parts.flatMap((part) =>
    names.includes(part) ? part : [...words.segment(part)].map(({ segment }) => segment),
  );
  const pieces = [];
  for (const piece of all)
    if (pieces.length && (CLOSES.test(piece) || OPENS.test(pieces.at(-1)))) pieces.push(pieces.pop() + piece);
    else pieces.push(piece);
  return pieces;
}

/** As few lines as possible, then as many of them ending at a pause, then lines of the same length. */
export function inLines(text, most, people) {
  const pieces = piecesOf(text, people);
  const best = [{ cost: 0, lines: [] }];
  for (let end = 1; end <= pieces.length; end++)
    for (let start = end - 1; start >= 0; start--) {
      const line = pieces.slice(start, end).join('');
      const free = most - widthOf(line);
      if (free < 0 && start < end - 1) break;
      const cost = best[start].cost + 1000 + free ** 2 + (PAUSE.test(line) ? 0 : 60);
      if (!(cost >= best[end]?.cost)) best[end] = { cost, lines: [...best[start].lines, line] };
    }
  return best.at(-1).lines.join('\n');
}
