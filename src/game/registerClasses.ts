import { collectionScripts, stageScripts, views } from './registry';

let bFilled = false;

/** Registers the main screen and whatever can open together with it. All other views follow in `laterViews.ts`. */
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
  stageScripts.fill(import.meta.glob('./manager/dress/StageScript*.ts', { eager: true }));
  collectionScripts.fill(import.meta.glob('./manager/merge/CollectionScript*.ts', { eager: true }));
};
