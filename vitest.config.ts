import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    silent: 'passed-only',
    // what each game tells while it starts would bury the message of the failing test; errors and other warnings stay
    onConsoleLog: (text, type) => type === 'stderr' && !text.includes("browser can't register"),
    projects: [
      {
        test: {
          name: 'game',
          include: ['{src,content,test,tools}/**/*.test.{ts,mjs}'],
          exclude: ['test/page/**'],
          globalSetup: 'tools/content/lib/current.mjs',
          // each game starts clean by itself, so files may share the modules that are loaded already
          isolate: false,
          pool: 'threads',
          restoreMocks: true,
          // on a busy machine a whole game takes its time
          testTimeout: 120_000,
          hookTimeout: 120_000,
        },
      },
      {
        test: {
          name: 'page',
          include: ['test/page/**/*.test.ts'],
          globalSetup: 'test/page/site.ts',
          testTimeout: 300_000,
          hookTimeout: 300_000,
        },
      },
    ],
  },
});
