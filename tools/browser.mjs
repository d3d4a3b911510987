// Chromium: finds it or installs it, and opens the game's page in it.
import { spawnSync } from 'node:child_process';
import { accessSync, constants, statSync } from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { chromium } from 'playwright-core';

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];
const advice = 'Install Chromium or Chrome, or set CHROMIUM to the full path of its program.';

/** How the package managers of the usual systems install without asking. */
const managers = {
  'apt-get': [['update'], ['install', '-y', '--no-install-recommends']],
  dnf: [['install', '-y']],
  apk: [['add']],
  pacman: [['-Sy', '--noconfirm']],
  zypper: [['--non-interactive', 'install']],
};

export function onPath(name) {
  for (const folder of (process.env.PATH ?? '').split(path.delimiter)) {
    const file = path.join(folder, process.platform === 'win32' ? `${name}.exe` : name);
    try {
      accessSync(file, constants.X_OK);
      if (statSync(file).isFile()) return file;
    } catch {
      // Not in this folder.
    }
  }
}

function find() {
  const chosen = process.env.CHROMIUM;
  if (!chosen) return names.map(onPath).find(Boolean);
  const file = path.isAbsolute(chosen) ? chosen : onPath(chosen);
  try {
    accessSync(file, constants.X_OK);
    return file;
  } catch {
    throw Error(`CHROMIUM is set to "${chosen}", but there is no such program. ${advice}`);
  }
}

export function install(...packages) {
  const manager = Object.keys(managers).find(onPath);
  const root = process.getuid?.() === 0;
  const sudo = !root && onPath('sudo') && spawnSync('sudo', ['-n', 'true'], { stdio: 'ignore' }).status === 0;
  if (!manager || !(root || sudo)) throw Error(`There is no ${packages.join(', ')}.`);
  console.log(`Installing ${packages.join(', ')} with ${manager} ...`);
  const steps = managers[manager];
  for (const step of [...steps.slice(0, -1), [...steps.at(-1), ...packages]]) {
    const command = [
      ...(sudo ? ['sudo', '-n'] : []),
      'env',
      'DEBIAN_FRONTEND=noninteractive',
      manager,
      ...step,
    ];
    const { status, stdout, stderr } = spawnSync(command[0], command.slice(1), { encoding: 'utf8' });
    if (status !== 0) throw Error(`"${manager} ${step.join(' ')}" failed.\n${stdout}${stderr}`);
  }
}

/** The path of Chromium, which is installed first when the machine has none and that is possible. */
function findChromium() {
  const there = find();
  if (there) return there;
  try {
    install('chromium');
  } catch (error) {
    throw Error(`${advice}\n${error.message}`);
  }
  const file = find();
  if (!file) throw Error(`Chromium was installed but is not on PATH. ${advice}`);
  return file;
}

/** Software rendering, so that pictures are the same on all machines. */
export function launch() {
  const args = ['--use-angle=swiftshader', '--enable-unsafe-swiftshader'];
  return chromium.launch({ executablePath: findChromium(), args, timeout: PATIENCE });
}

/** Milliseconds; software rendering on a busy machine is slow. */
const PATIENCE = 90_000;

/**
 * Opens the page, waits until its first screen stands, and gives the list in which its errors gather from now on. The
 * tutorials, which cover the screen of a new player, are off unless the address says "guide=on".
 */
export async function openGame(page, address) {
  const url = new URL(address);
  if (!url.searchParams.has('guide')) url.searchParams.set('guide', 'off');
  page.setDefaultTimeout(PATIENCE);
  const errors = [];
  page.on('pageerror', (error) => errors.push(error.stack ?? String(error)));
  page.on('console', (message) => {
    // drawing that fails is only a warning to the browser
    if (message.type() === 'error' || message.text().includes('GL_INVALID'))
      errors.push(`${message.text()} (${message.location().url})`);
  });
  page.on('requestfailed', (request) => {
    const reason = request.failure()?.errorText;
    // The page cancelled it.
    if (reason !== 'net::ERR_ABORTED') errors.push(`${request.url()}: ${reason}`);
  });
  try {
    await page.goto(url.href);
    // polling in every frame would slow it down
    const stands = () => window.__bench || window.__game?.ready.then(() => true);
    await page.waitForFunction(stands, null, { polling: 100 });
  } catch (error) {
    throw Error(['The page does not start.', ...errors, error.message].join('\n'));
  }
  return errors;
}

if (import.meta.url === pathToFileURL(process.argv[1]).href) {
  try {
    console.log(findChromium());
  } catch (error) {
    console.error(error.message);
    process.exitCode = 1;
  }
}
