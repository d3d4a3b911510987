/** Those for testers come through the test door, so that no build for players holds them; patches are for apps only. */
export const allViews = import.meta.glob<Record<string, unknown>>(
  [
    './view/**/v*.ts',
    '!./view/**/*.test.ts',
    '!./view/**/*.sample.ts',
    '!./view/devtools/**',
    '!./view/updater/**',
  ],
  { eager: true },
);
