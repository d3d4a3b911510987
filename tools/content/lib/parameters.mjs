// A remote parameter without a default reads 0, which silently switches off whatever asks for it.
import fs from 'node:fs';
import path from 'node:path';

/** Tables whose rows name remote parameters, and what else than a …CopKey does. */
const TABLES = { ad_event_db: ['cdGroup'], alert_router_db: [], shop_router_db: [] };
const DOORS = 'src/game/view/dialog/main/hud/doors';
const READ = /getCop\w*ByKey\(\s*'([^']+)'/g;

/** What is asked for without a default: "who: parameter". `sources` are the doors' files by name. */
export function missingDefaults(tables, sources) {
  const { fields, values } = tables.cop_db;
  const [key, defaultValue] = ['key', 'defaultValue'].map((name) => fields.indexOf(name));
  const known = new Set(values.filter((row) => row[defaultValue] !== '').map((row) => row[key]));
  const asked = Object.entries(TABLES).flatMap(([name, others]) => {
    const table = tables[name];
    const isKey = (field) => field.endsWith('CopKey') || others.includes(field);
    return table.values.flatMap((row) =>
      row.filter((_, i) => isKey(table.fields[i])).map((text) => [`${name} ${row[0]}`, text]),
    );
  });
  for (const [name, text] of Object.entries(sources))
    for (const [, parameter] of text.matchAll(READ)) asked.push([`door ${name}`, parameter]);
  return asked.filter(([, parameter]) => parameter && !known.has(parameter)).map((pair) => pair.join(': '));
}

export function checkDefaults(tables, root) {
  const folder = path.join(root, DOORS);
  const files = fs.existsSync(folder) ? fs.readdirSync(folder) : [];
  const sources = Object.fromEntries(
    files.map((file) => [file, fs.readFileSync(path.join(folder, file), 'utf8')]),
  );
  const missing = missingDefaults(tables, sources);
  if (missing.length) throw Error(`content/cfg/cop_db.tsv has no default for\n  ${missing.join('\n  ')}`);
}
