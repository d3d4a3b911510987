import { writeSync } from 'node:fs';

/** With BALANCE=1 the measurements say what they found. */
export const tell = (line: string): void => void (process.env.BALANCE && writeSync(1, `${line}\n`));
