// What is written in the end.
import { writeFileSync } from 'node:fs';
import path from 'node:path';
import { isNew, now, result } from './notes.mjs';
import { height, options, out, scale, seed, width } from './options.mjs';
import { sheet } from './page.mjs';

/**
 * Builds the text from `result` alone, so `report` must have set `seconds` and `noWayBack` before.
 */
function summary() {
  const { views, buttons, errors: faults, deadEnds, restarts, memory } = result;
  const names = Object.keys(views);
  const all = Object.values(buttons);
  const lines = [`# ${names.length} views in ${Math.round(result.seconds / 6) / 10} minutes`, ''];
  // A title without items is left out altogether.
  const list = (title, items) => items.length && lines.push(`## ${title}`, '', ...items, '');
  lines.push(
    `${result.touches} touches; ${all.filter((b) => b.touches).length} of ${all.length} buttons touched; seed ${seed}, ${width} x ${height}, scale ${scale}${options.slow ? ', slow' : ''}${options['slow-host'] ? ', slow host' : ''}.`,
    '',
  );
  // Only the last five touches before a fault are told here; `result.json` has the full trail.
  const steps = (touches) => touches.slice(-5).map((t) => `  - ${t}`);
  list(
    'Errors',
    faults.flatMap((e) => [
      `- ${e.count} x in ${e.view || 'the start'}: \`${e.text.split('\n')[0].slice(0, 300)}\``,
      ...steps(e.touches),
    ]),
  );
  list(
    'Dead ends',
    deadEnds.flatMap((d) => [`- ${d.count} x ${d.view} (${d.picture})`, ...steps(d.touches)]),
  );
  list(
    'Without a way back',
    result.noWayBack.map((v) => `- ${v.view}, after ${v.touches} touches there`),
  );
  list(
    'Never finished opening',
    names.filter((n) => views[n].neverOpened).map((n) => `- ${n}`),
  );
  // Restarts because of a dead end are left out, as dead ends have a section of their own.
  const broken = restarts.filter(({ why }) => !why.startsWith('dead end'));
  list(
    'Broken, and loaded again',
    broken.flatMap((r) => [`- ${r.at} s: ${r.why}`, ...steps(r.touches)]),
  );
  // The two header rows count as items, so this table is written even if nothing was measured.
  list(
    'Memory',
    ['| Minute | Heap, MB | Nodes | Active | In |', '|---|---|---|---|---|'].concat(
      memory.map((m) => `| ${m.minute} | ${m.heapMB} | ${m.nodes} | ${m.active} | ${m.view} |`),
    ),
  );
  list('Views', [
    '| View | First, s | Touches | Left by |',
    '|---|---|---|---|',
    ...names.map(
      (n) =>
        `| ${n} | ${views[n].first} | ${views[n].touches} | ${Object.keys(views[n].waysOut).slice(0, 4).join(', ')} |`,
    ),
  ]);
  // Goes by kind as well as by key: once a kind such as "nodePart#" is in `kinds`, its untouched
  // cells are not listed.
  const never = Object.keys(buttons).filter(isNew);
  list(
    'Never touched',
    never.map((key) => `- ${key}`),
  );
  return lines.join('\n');
}

export async function report() {
  result.seconds = Math.round(now());
  // A view counts from its 8th touch on; with 7 it is too early to say that nothing leads out.
  // `vHudDialog` is exempt.
  result.noWayBack = Object.entries(result.views)
    .filter(([name, v]) => name !== 'vHudDialog' && v.touches >= 8 && !Object.keys(v.waysOut).length)
    .map(([view, { touches }]) => ({ view, touches }));
  writeFileSync(path.join(out, 'result.json'), `${JSON.stringify(result, null, 1)}\n`);
  writeFileSync(path.join(out, 'summary.md'), summary());
  // Errors from before the first look have an empty view and so colour no label.
  const bad = new Set([...result.errors, ...result.deadEnds, ...result.noWayBack].map((fault) => fault.view));
  const cells = Object.entries(result.views)
    .filter(([, v]) => v.picture)
    .map(([name, v]) => ({ file: path.join(out, v.picture), text: name, bad: bad.has(name) }));
  // Comes last, so the two text files are already written if a picture can't be read.
  await sheet(path.join(out, 'sheet.png'), cells);
}
