/** Says how a process ended that should not have, also when it had no time for a word. */
export function ended(code, signal) {
  if (signal === 'SIGKILL') return 'was killed (SIGKILL): probably the machine ran out of memory';
  return signal ? `was ended by ${signal}` : `ended with exit code ${code}`;
}
