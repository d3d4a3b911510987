// Runs the content build in a process of its own, so that vite goes on serving.
import { spawn } from 'node:child_process';
import path from 'node:path';
import { ended } from '../ended.mjs';

export const root = path.resolve(import.meta.dirname, '../..');
export const built = path.join(root, 'build/content');

export interface ContentBuild {
  whole: Promise<void>;
  /** Settles when the game can be played: the asset list is there, and files that are not yet will follow. */
  listed: Promise<void>;
  /** A file that somebody waits for is made next. */
  hurry(file: string): void;
  stop(): void;
}

export function buildContent(...options: '--served'[]): ContentBuild {
  const args = ['tools/content/build.mjs', ...options];
  const child = spawn(process.execPath, args, { cwd: root, stdio: ['ignore', 'inherit', 'inherit', 'ipc'] });
  const whole = new Promise<void>((done, fail) => {
    child.on('error', fail).on('exit', (code, signal) => {
      if (code === 0) done();
      else fail(Error(`The content build ${ended(code, signal)}.`));
    });
  });
  const listed = Promise.race([whole, new Promise<void>((done) => child.once('message', () => done()))]);
  // whoever waits for the whole hears of it there
  listed.catch(() => {});
  return {
    whole,
    listed,
    hurry: (file) => void (child.connected && child.send(file, () => {})),
    stop: () => void child.kill(),
  };
}
