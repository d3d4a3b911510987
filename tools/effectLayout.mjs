// Takes the effects that the part effect editor has placed, and keeps them in the project's own file.
import { readFileSync, writeFileSync } from 'node:fs';

export const EFFECT_LAYOUT = 'cfg/cpart/cpart_effect_layout.json';

const LARGEST = 1_000_000;
const isText = (value) => typeof value === 'string';
const FIELDS = {
  resType: (value) => [1, 2, 3, 4].includes(value),
  id: (value) => isText(value) && value !== '',
  name: isText,
  order: Number.isInteger,
  posX: Number.isFinite,
  posY: Number.isFinite,
  scaleX: Number.isFinite,
  scaleY: Number.isFinite,
  rotate: Number.isFinite,
};
const NAMES = Object.keys(FIELDS);

const isObject = (value) => typeof value === 'object' && value !== null && !Array.isArray(value);
const isEntry = (entry) =>
  isObject(entry) &&
  Object.keys(entry).length === NAMES.length &&
  NAMES.every((name) => Object.hasOwn(entry, name) && FIELDS[name](entry[name]));

/** Lists of effects by the id of their part, with all fields of each. */
export const isLayout = (value) =>
  isObject(value) &&
  Object.entries(value).every(
    ([partId, entries]) => /^\d{5}$/.test(partId) && Array.isArray(entries) && entries.every(isEntry),
  );

/** A line for each effect, so that changes are easy to read. */
export function layoutText(layout) {
  const line = (entry) => {
    const fields = Object.entries(entry).map(([name, value]) => `"${name}": ${JSON.stringify(value)}`);
    return `  {${fields.join(', ')}}`;
  };
  const parts = Object.entries(layout).map(([partId, entries]) =>
    entries.length ? `"${partId}": [\n${entries.map(line).join(',\n')}\n]` : `"${partId}": []`,
  );
  return `{\n${parts.join(',\n')}\n}\n`;
}

/** A page of another site may send requests here, too, but the browser says where they come from. */
function isFromHere({ headers }) {
  try {
    return new URL(headers.origin).host === headers.host;
  } catch {
    return false;
  }
}

async function read(request) {
  const pieces = [];
  let size = 0;
  for await (const piece of request) {
    size += piece.length;
    if (size > LARGEST) return null;
    pieces.push(piece);
  }
  try {
    return JSON.parse(Buffer.concat(pieces).toString());
  } catch {
    return null;
  }
}

/** `written` hears of each change of the file. */
export const keepEffects = (file, written) => async (request, answer) => {
  const end = (status, text = '') => {
    answer.statusCode = status;
    answer.end(text);
  };
  if (!isFromHere(request)) return end(403, 'only for pages of this server');
  const parts = await read(request);
  if (!isLayout(parts)) return end(400, 'this is no layout');
  try {
    const before = readFileSync(file, 'utf8');
    const text = layoutText({ ...JSON.parse(before), ...parts });
    if (text !== before) {
      written(text);
      writeFileSync(file, text);
    }
    end(200);
  } catch (error) {
    end(500, error.message);
  }
};
