import { expect, test } from 'vitest';
import { advance, launchGame, tap } from '../../../../../test/harness/game';
import { systemEvents } from '../../../../engine/events';
import { headlessHost } from '../../../../engine/host/headless';
import { setHost } from '../../../../engine/host/host';
import { nodesNamed } from '../../../../engine/input/reach';
import { Label } from '../../../../engine/ui/Label';
import { Sprite } from '../../../../engine/ui/Sprite';
import { DialogBase } from '../../../../zuframework/view/DialogBase';
import type { vLoadingDialog } from './vLoadingDialog';

const page = () => nodesNamed('vLoadingDialog').find((node) => node instanceof DialogBase) as vLoadingDialog;
const digits = (): string =>
  [1, 2, 3, 4]
    .map((n) => nodesNamed(`CC_labelProgressPercent${n}`)[0]!)
    .map((node) => (node.opacity ? node.getComponent(Label)!.string : ''))
    .join('');

test('the page shows her, the title and whole percents', async () => {
  launchGame();
  await advance(0.1);
  const pictures = ['CC_spriteBg', 'CC_spriteLogo'].map(
    (name) => nodesNamed(name)[0]!.getComponent(Sprite)!.spriteFrame?.path,
  );
  expect(pictures).toEqual(['2d/loadingbig/bg_face_new', '2d/loadingafter/game_logo']);
  const shown = [0.0099, 0.053, 0.0999, 0.1, 0.579, 1].map((fraction) => {
    page().updateProgressByPercent(fraction);
    return digits();
  });
  expect(shown).toEqual(['', '5%', '9%', '10%', '57%', '100%']);
});

test('the progress of patches counts all of them', async () => {
  launchGame();
  await advance(0.1);
  const { labelProcess, progressBar } = page();
  const show = (data?: object) => {
    page().onUiMsg('UPDATER_UI_MSG_DOWNLOAD_PROGRESS', data);
    return progressBar.progress;
  };
  expect([show({ bytePercent: 0.5, patchIdx: 1, patchCount: 4 }), digits()]).toEqual([0.375, '37%']);
  expect([show(), show({ bytePercent: 0.25, patchCount: 0 }), labelProcess.string]).toEqual([
    0.375,
    0.25,
    '舞台建设中',
  ]);
});

test('a native build waits for a tap before it enters', async () => {
  launchGame({ prepare: () => setHost(headlessHost({ isBrowser: false })) });
  await advance(3);
  // the platform's answer, which only a device gives
  systemEvents.emit('MSG_SDK_CHANNEL_INFO_RESULT');
  await advance(3);
  expect(DialogBase.getDialogReferenceCount('vHudDialog')).toBe(0);
  await tap('CC_nodeMask');
  await advance(2);
  expect(DialogBase.getDialogReferenceCount('vHudDialog')).toBe(1);
});
