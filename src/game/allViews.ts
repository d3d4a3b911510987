/**
 * All views but two kinds: `testAccess.ts` loads those for testers, so that they stay out of the players' build, and only
 * apps have the patch screens.
 */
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
