import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    silent: 'passed-only',
    projects: [
      {
        test: {
          name: 'game',
          include: ['{src,content,test,tools}/**/*.test.{ts,mjs}'],
          exclude: ['test/page/**'],
          // each game starts clean by itself, so files may share the modules that are loaded already
          isolate: false,
          pool: 'threads',
          // on a busy machine a whole game takes its time
          testTimeout: 30_000,
        },
      },
      {
        test: {
          name: 'page',
          include: ['test/page/**/*.test.ts'],
          globalSetup: 'test/page/site.ts',
          testTimeout: 120_000,
        },
      },
    ],
  },
});
