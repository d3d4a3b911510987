// Assets that are asked for but not made yet: the game only warns about these.
import fs from 'node:fs';
import path from 'node:path';

export default async function toCome({ content, list }) {
  const file = path.join(content, 'to-come.txt');
  if (!fs.existsSync(file)) return;
  const lines = fs.readFileSync(file, 'utf8').split('\n');
  list.toCome = lines.map((line) => line.replace(/#.*/, '').trim()).filter(Boolean);
}
