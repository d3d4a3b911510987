import { collectionScripts, stageScripts, views } from './registry';

let bFilled = false;

/** Only the start-up list loads this: all views stand behind it. */
export const registerClasses = (): void => {
  if (bFilled) return;
  bFilled = true;
  views.fill(
    import.meta.glob(
      // those for testers come through the test door, so that no build for players holds them
      ['./view/**/v*.ts', '!./view/**/*.test.ts', '!./view/**/*.sample.ts', '!./view/devtools/**'],
      { eager: true },
    ),
  );
  stageScripts.fill(import.meta.glob('./struct/dress/StageScript*.ts', { eager: true }));
  collectionScripts.fill(import.meta.glob('./struct/merge/CollectionScript*.ts', { eager: true }));
};
