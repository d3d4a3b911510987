// Installs the packages when they are missing or older than package-lock.json asks for, and writes the types that follow
// from the content and from the names of the views. Plain Node: it runs before anything is installed.
import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';

const root = path.resolve(path.dirname(fileURLToPath(import.meta.url)), '..');
const read = (name) => JSON.parse(readFileSync(path.join(root, name), 'utf8'));

/**
 * Holds package.json against the root entry of the lock, then each locked package against the note
 * npm leaves in node_modules. One that is not there passes only if it is optional.
 */
function upToDate() {
  const note = 'node_modules/.package-lock.json';
  if (!existsSync(path.join(root, note))) return false;
  const wanted = read('package-lock.json').packages;
  const there = read(note).packages;
  const { dependencies, devDependencies } = read('package.json');
  // Compared as text, so the order of the names counts too; a missing part equals an empty one.
  const asked = (part, locked) => JSON.stringify(part ?? {}) === JSON.stringify(locked ?? {});
  return (
    asked(dependencies, wanted[''].dependencies) &&
    asked(devDependencies, wanted[''].devDependencies) &&
    Object.entries(wanted).every(
      ([name, { version, optional }]) =>
        name === '' || (there[name] ? there[name].version === version : optional),
    )
  );
}

if (!upToDate()) {
  console.log('Installing packages ...');
  // `ci` keeps strictly to the lock but deletes node_modules first, so it is taken only when there
  // is none.
  const way = existsSync(path.join(root, 'node_modules')) ? 'install' : 'ci';
  // On Windows npm is a command script, which spawn can't start without a shell.
  const options = { cwd: root, stdio: ['ignore', 'inherit', 'inherit'], shell: process.platform === 'win32' };
  const { status, error } = spawnSync('npm', [way, '--no-audit', '--no-fund', '--loglevel=error'], options);
  if (error) console.error(`npm does not start: ${error.message}`);
  // The status is null when npm did not start or was killed, and that counts as failed.
  process.exitCode = status ?? 1;
}

// Unset when nothing had to be installed, 0 after a good installation.
if (!process.exitCode) {
  try {
    // Static imports would be resolved before the installation above has run.
    const { writeTypes } = await import('./content/types.mjs');
    const { writePrefabTypes } = await import('./content/prefabTypes.mjs');
    const { writeViewTypes } = await import('./viewTypes.mjs');
    writeTypes(root);
    writeViewTypes(root);
    await writePrefabTypes(root);
  } catch (error) {
    console.error(error.message);
    process.exitCode = 1;
  }
}
