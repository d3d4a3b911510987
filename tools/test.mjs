// Everything that must hold, side by side where possible. Plain Node: it installs the packages first.
import { spawn, spawnSync } from 'node:child_process';
import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs';
import path from 'node:path';
import { ended } from './ended.mjs';

const root = path.resolve(import.meta.dirname, '..');
/** Of the whole, since the start. */
const limit = 14 * 60_000;
/**
 * Filled by `stage` alone; the exit code at the end follows from `failed`.
 */
const total = { passed: 0, failed: 0 };

/**
 * Never rejects: a command that can't start, fails or takes too long gives `ok: false` with what
 * it has said so far. `end` may be called twice, but the first call settles the promise.
 */
function run(command, args) {
  return new Promise((done) => {
    let output = '';
    const options = { cwd: root, stdio: ['ignore', 'pipe', 'pipe'] };
    const child = spawn(command, args, options);
    const timer = setTimeout(() => {
      output += `\nStopped: the tests take more than ${limit / 60_000} minutes.\n`;
      // Does not wait for 'close', which could be held up by grandchildren that keep the pipes
      // open.
      child.kill('SIGKILL');
      end(1);
    }, limit - performance.now());
    // The clock starts with this process and not with the child, so all share one deadline: a
    // command begun after 4 minutes has 10 left.
    const end = (code) => {
      clearTimeout(timer);
      done({ ok: code === 0, output });
    };
    for (const stream of [child.stdout, child.stderr]) {
      // Decoding in the stream keeps a character whole when its bytes come in two pieces.
      stream.setEncoding('utf8').on('data', (text) => {
        output += text;
      });
    }
    child.on('error', (error) => {
      output += error.message;
      end(1);
    });
    // 'close' comes after both streams have ended, so no output is lost as it could be with
    // 'exit'. After a signal the code is null, which is not ok.
    child.on('close', (code, signal) => {
      if (signal) output += `\nThe process ${ended(code, signal)}.\n`;
      end(code);
    });
  });
}

/** Runs one stage, says how it went, with its output when it failed, and adds it to the sum. */
async function stage(name, work) {
  const begin = performance.now();
  const result = await work();
  // Work that brings no counts of its own is counted as one check, passed or failed.
  const { ok, output, passed = ok ? 1 : 0, failed = ok ? 0 : 1, skipped = 0, notes = [] } = result;
  const seconds = ((performance.now() - begin) / 1000).toFixed(1);
  // A zero drops out in the filter below, but the passed ones are a text and stay even as '0
  // passed'.
  const counts = [`${passed} passed`, failed && `${failed} failed`, skipped && `${skipped} skipped`];
  console.log(`${ok ? 'ok    ' : 'FAILED'} ${name}: ${counts.filter(Boolean).join(', ')} (${seconds} s)`);
  for (const note of notes) console.log(`       skipped: ${note}`);
  if (!ok) console.log(`\n${output.trim()}\n`);
  total.passed += passed;
  total.failed += failed;
  return ok;
}

const bin = (name) => path.join(root, 'node_modules', name);
const node = (...args) => run(process.execPath, args);

async function tests(project) {
  // The process id keeps runs side by side from reading each other's report.
  const report = path.join(root, `build/tests/${project}-${process.pid}.json`);
  mkdirSync(path.dirname(report), { recursive: true });
  const options = ['--reporter=default', '--reporter=json', `--outputFile.json=${report}`];
  const args = [bin('vitest/vitest.mjs'), 'run', '--project', project, ...options];
  const { ok, output } = await node(...args);
  // Vitest ended before it could write; the stage then counts one failure and shows the output.
  if (!existsSync(report)) return { ok: false, output };
  const { numPassedTests, numFailedTests, numPendingTests, numTodoTests, testResults } = JSON.parse(
    readFileSync(report, 'utf8'),
  );
  rmSync(report);
  // A file that does not load has no tests to count; errors outside of tests fail the run alone.
  const broken = testResults.filter((file) => file.status === 'failed' && !file.assertionResults.length);
  // Two failed tests and one file that does not load make 3. When the run fails with nothing to
  // count, the result below still says 1, or the sum would hide it.
  const failed = numFailedTests + broken.length;
  return {
    ok: ok && !failed,
    output,
    passed: numPassedTests,
    failed: ok ? failed : Math.max(1, failed),
    skipped: numPendingTests + numTodoTests,
    notes: testResults
      .flatMap((file) => file.assertionResults)
      .filter(({ status }) => status === 'skipped')
      .map(({ fullName }) => fullName),
  };
}

async function all() {
  // Blocks until the packages are there, as the stages below start programs from node_modules.
  const setup = spawnSync(process.execPath, ['tools/setup.mjs'], {
    cwd: root,
    stdio: ['ignore', 'inherit', 'inherit'],
  });
  if (setup.status !== 0) {
    return stage('set-up', () => ({ ok: false, output: 'It stops, see above.' }));
  }

  const types = stage('types', () => node(bin('typescript/bin/tsc')));
  // One after another, and all three even when the first fails, so that one run shows every
  // complaint.
  const lint = stage('lint', async () => {
    const style = await node(bin('@biomejs/biome/bin/biome'), 'check', '--error-on-warnings');
    const imports = await node('tools/check-imports.mjs');
    const unused = await node(bin('knip/bin/knip.js'));
    const checks = [style, imports, unused];
    return { ok: checks.every(({ ok }) => ok), output: checks.map(({ output }) => output).join('') };
  });
  // Only the first program decides whether the page tests can run; the result of the second is
  // dropped.
  const browser = stage('browser', async () => {
    const found = await node('tools/browser.mjs');
    // what these lack is skipped
    await node('tools/webdriver.mjs');
    return found;
  });
  const content = stage('content', () => node('tools/content/build.mjs'));

  // These wait for the content and are left out if it fails, which is already in the sum. The page
  // tests need the browser as well.
  const afterContent = content.then((built) => {
    if (!built) return;
    // what changes from now on waits for the next run
    process.env.CONTENT_IS_BUILT = '1';
    // Children started from here on inherit the variable set above; those already running don't
    // have it.
    return Promise.all([
      stage('tests', () => tests('game')),
      stage('assets', () => node('tools/check-assets.mjs')),
      stage('portraits', () => node('tools/portraits.mjs', '--check')),
      browser.then((found) => found && stage('page', () => tests('page'))),
    ]);
  });
  await Promise.all([types, lint, browser, afterContent]);
}

await all();
console.log(`\n${total.passed} passed, ${total.failed} failed`);
// Ends at once, even if a killed command has left pipes open.
process.exit(total.failed ? 1 : 0);
