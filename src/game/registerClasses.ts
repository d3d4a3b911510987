import { collectionScripts, stageScripts, views } from './registry';

let bFilled = false;

/** Only the start-up list loads this: the main screen stands behind it, and all that can come up with it. */
export const registerClasses = (): void => {
  if (bFilled) return;
  bFilled = true;
  views.fill(
    import.meta.glob(
      [
        './view/*/core/v*.ts',
        './view/dialog/main/v{Hud,AgeTip}Dialog.ts',
        './view/node/{main,promotion}/v*.ts',
        './view/node/**/v{Avatar,GoldUp,NativeBanner}.ts',
        '!./view/**/*.{test,sample}.ts',
      ],
      { eager: true },
    ),
  );
  stageScripts.fill(import.meta.glob('./struct/dress/StageScript*.ts', { eager: true }));
  collectionScripts.fill(import.meta.glob('./struct/merge/CollectionScript*.ts', { eager: true }));
};
