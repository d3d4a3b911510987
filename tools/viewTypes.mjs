// Tells the code which views there are, each by the name that opens it: build/types/views.d.ts.
import fs from 'node:fs';
import path from 'node:path';
import { filesBelow } from './content/lib/files.mjs';

const VIEWS = 'src/game/view';

/** Follows `NameRegistry`: a view is called as its file, or as its `viewName` says. */
export function writeViewTypes(root) {
  const files = filesBelow(path.join(root, VIEWS)).filter((name) => /(^|\/)(v[A-Z]|Test)\w*\.ts$/.test(name));
  const lines = files.map((name) => {
    const file = path.basename(name, '.ts');
    const own = /static viewName = '(.+)';/.exec(fs.readFileSync(path.join(root, VIEWS, name), 'utf8'));
    return `  '${own?.[1] ?? file}': import('../../${VIEWS}/${name.slice(0, -3)}').${file};\n`;
  });
  const text = `// Made of the files in ${VIEWS} by tools/viewTypes.mjs.\ninterface Views {\n${lines.join('')}}\n`;
  const target = path.join(root, 'build/types/views.d.ts');
  if (fs.existsSync(target) && fs.readFileSync(target, 'utf8') === text) return;
  fs.mkdirSync(path.dirname(target), { recursive: true });
  fs.writeFileSync(target, text);
}
