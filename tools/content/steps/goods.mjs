// Nothing to build: what the shop sells is checked.
import fs from 'node:fs';
import path from 'node:path';
import { goodsFaults } from '../lib/goods.mjs';
import { readTable } from '../lib/tables.mjs';

export default async function goods({ content }) {
  const file = path.join(content, 'cfg/shop_template_db.tsv');
  if (!fs.existsSync(file)) return;
  // the step of the tables reports how they are written
  const faults = goodsFaults(readTable(file, () => {}));
  if (faults.length) throw Error(`content/cfg/shop_template_db.tsv\n  ${faults.join('\n  ')}`);
}
