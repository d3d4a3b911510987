import { format } from 'node:util';
import { onTestFinished } from 'vitest';

let seen: string[] = [];
let expected: (string | RegExp)[] = [];
let watching = false;

/** The running test causes these errors, and must cause each of them. A text is part of the message. */
export const expectErrors = (...messages: (string | RegExp)[]): void => void expected.push(...messages);

const fits = (message: string, wanted: string | RegExp): boolean =>
  typeof wanted === 'string' ? message.includes(wanted) : wanted.test(message);

/** From here to the end of the test no error goes unnoticed. */
export const watchErrors = (): void => {
  // a second game in the same test
  if (watching) return;
  watching = true;
  const { error, log } = console;
  seen = [];
  expected = [];
  console.error = (...args: unknown[]) => void seen.push(format(...args));
  // nobody reads what a game tells, and it takes time to hand it on
  console.log = () => {};
  onTestFinished(() => {
    watching = false;
    Object.assign(console, { error, log });
    const surprising = seen.filter((message) => !expected.some((wanted) => fits(message, wanted)));
    const missing = expected.filter((wanted) => !seen.some((message) => fits(message, wanted)));
    if (surprising.length) throw new Error(`errors on the console:\n${surprising.join('\n')}`);
    if (missing.length) throw new Error(`expected errors did not come: ${missing.join(', ')}`);
  });
};
