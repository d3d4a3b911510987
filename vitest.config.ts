import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    projects: [
      {
        test: {
          name: 'game',
          include: ['{src,content,test,tools}/**/*.test.{ts,mjs}'],
          exclude: ['test/page/**'],
        },
      },
      {
        test: {
          name: 'page',
          include: ['test/page/**/*.test.ts'],
          globalSetup: 'test/page/site.ts',
          testTimeout: 60_000,
        },
      },
    ],
  },
});
