/*
 * Opens views in a started game and checks which banner is on screen while views open, close and
 * cover each other, time passes, and the player closes or taps the banner. `start` sets the remote
 * values, `open` and `close` each let half a second pass, and `banner` then tells what can be
 * seen. The last two tests go through the config tables instead: one looks for ads without a view,
 * the other measures buttons against the banner.
 */
import { expect, test, vi } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import type { Node } from '#engine/scene/Node';
import { Const } from '#game/Const';
import { views } from '#game/registry';
import { sleep } from '#harness/engine';
import { advance, isShown, openDialog, openTestView, press, startGame } from '#harness/game';
import { ScleableButton } from '#zuframework/component/ScleableButton';
import { Tools } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import type { DialogBase } from '#zuframework/view/DialogBase';
import { mgrCfg } from '../core/mgrCfg';
import { mgrCop } from '../core/mgrCop';
import { mgrDirector } from '../core/mgrDirector';
import { mgrSdk } from '../core/mgrSdk';
import { mgrStage } from '../dress/mgrStage';
import { mgrAd } from './mgrAd';
import { mgrBannerInt } from './mgrBannerInt';

const set = (values: Record<string, number>) => {
  for (const [key, value] of Object.entries(values)) mgrCop.setRemoteValue(key, value);
};

/** With ads of the host, but none over the whole screen. */
const start = async (values: Record<string, number> = {}) => {
  const device = await startGame();
  // `values` comes last, so a test can override a default, as the full-screen test does with an
  // ad_int_ratio of 100.
  set({ b_host_ads: 1, ad_int_ratio: 0, banner_open_gap: 0, ...values });
  return device;
};

/**
 * Gives false while the banner's content can't be seen, whatever id the manager holds, and
 * otherwise that id.
 */
const banner = () => isShown('vNativeBanner/CC_nodeNativeAdContent') && mgrBannerInt.currShowingBannerEventId;

const open = async (name: string, context?: Context): Promise<DialogBase> => {
  const dialog = await openDialog(name, context);
  await advance(0.5);
  return dialog;
};
const close = async (dialog: DialogBase): Promise<void> => {
  dialog.closeDialog(true);
  await advance(0.5);
};

test('the top view decides about the banner, whichever closes first; the main screen has none', async () => {
  await start();
  const sign = await open('vSignDialog');
  expect(banner()).toBe('banner_sign_dialog');
  const setting = await open('vSettingDialog');
  expect(banner()).toBe('banner_setting_dialog');
  // This view has no banner, and the two views below it must not lend it theirs.
  const unknown = await open('vBirthdayGiftDialog');
  expect(banner()).toBe(false);
  await close(unknown);
  expect(banner()).toBe('banner_setting_dialog');
  // The view closed here lies under the settings, so the banner must not change.
  await close(sign);
  expect(banner()).toBe('banner_setting_dialog');
  await close(setting);
  expect([banner(), nodesNamed('vNativeBanner').length]).toEqual([false, 0]);
});

test('banners still open after the device clock was set back', async () => {
  const { clock } = await start({ banner_open_gap: 30 });
  await close(await open('vSignDialog'));
  // One hour back, so the time of the last banner now lies in the future. Measured from there, the
  // 30-second gap would last more than an hour.
  clock.setWall(new Date(clock.now() - 3_600_000));
  await advance(1.1);
  sleep(30);
  await open('vSignDialog');
  expect(banner()).toBe('banner_sign_dialog');
});

test('a banner that the player closes stays away from that view for a while', async () => {
  await start({ banner_open_gap: 30, banner_user_closed_valid_gap: 60 });
  const told = vi.spyOn(mgrSdk, 'closeNativeAdv');
  let sign = await open('vSignDialog');
  await press('vNativeBanner/CC_buttonNativeAdClose');
  expect([banner(), told.mock.lastCall![2]]).toEqual([false, true]);
  await close(sign);
  const setting = await open('vSettingDialog');
  expect(banner()).toBe(false);
  await close(setting);
  // After these 40 seconds the general gap of 30 is over, but not the 60 that this view has to
  // wait since the player closed its banner. The next 60 bring the total to about 100, and the
  // banner returns.
  sleep(40);
  sign = await open('vSignDialog');
  expect(banner()).toBe(false);
  await close(sign);
  sleep(60);
  await open('vSignDialog');
  expect(banner()).toBe('banner_sign_dialog');
});

test.each([0, 30])('a tapped banner is reported once (banner_open_gap: %d s)', async (banner_open_gap) => {
  await start({ banner_open_gap });
  const [clicked, asked] = [vi.spyOn(mgrSdk, 'clickNativeAdv'), vi.spyOn(mgrSdk, 'openAdv')];
  await open('vSignDialog');
  await press('vNativeBanner/CC_buttonGo');
  await advance(1);
  // Both gaps lead to two calls of openAdv, though a banner is seen again only where the gap is 0.
  expect([clicked.mock.calls.length, asked.mock.calls.length]).toEqual([1, 2]);
  expect(banner()).toBe(banner_open_gap ? false : 'banner_sign_dialog');
  sleep(30);
  await open('vSettingDialog');
  expect(banner()).toBe('banner_setting_dialog');
});

test('a full-screen ad opens with its view unless the context forbids it, and can close the banner', async () => {
  await start({ ad_int_ratio: 100 });
  mgrStage.record.stageProgress = 3;
  // Changes the row in place, so that this view has a full-screen ad as well as its banner.
  Object.assign(mgrCfg.get('ad_banner_int_ui_db', 'vSignDialog'), { intEventId: 'int_result_dialog' });
  const asked = vi.spyOn(mgrAd, 'triggerAdEvent');
  const sign = await open('vSignDialog', { bDisableInt: true });
  // The spy shows that the ad was not even asked for, which a look at the screen alone could not
  // prove.
  expect([asked.mock.calls.some(([id]) => id === 'int_result_dialog'), banner()]).toEqual([
    false,
    'banner_sign_dialog',
  ]);
  await close(sign);
  set({ b_int_banner_mute: 1, native_insert_show_mode: 2 });
  // The same view without bDisableInt: the ad now opens and the banner goes, until the ad is
  // closed.
  await open('vSignDialog');
  expect([isShown('vNativeDialog'), banner()]).toEqual([true, false]);
  await press('vNativeDialog/CC_buttonClose');
  await advance(0.5);
  expect([isShown('vNativeDialog'), banner()]).toEqual([false, 'banner_sign_dialog']);
});

test('a view with an ad panel of its own has no banner; a warp closes the banner', async () => {
  await start();
  // With a banner in its row, a closed status can't come from a missing entry.
  Object.assign(mgrCfg.get('ad_banner_int_ui_db', 'vPkMirrorDialog'), {
    bannerEventId: 'banner_sign_dialog',
  });
  // A function, so that the status is worked out again after the remote value changes.
  const status = () => mgrBannerInt.getAdInfoByViewName('vPkMirrorDialog').bannerStatus;
  expect(status()).toBe(Const.VIEW_BANNER_STATUS_CLOSE);
  set({ ad_native_ratio: 0 });
  expect(status()).toBe(Const.VIEW_BANNER_STATUS_OPEN);
  await open('vSignDialog');
  // The view is left without a call of `close`. The count of one button below proves that its
  // banner has not stayed behind under the new one.
  mgrDirector.warpDialogWithEffect('vHudRankDialog');
  await advance(4);
  // the ranking asks a new player for her name
  expect([banner(), nodesNamed('vNativeBanner/CC_buttonGo').length]).toEqual(['banner_input_name_dialog', 1]);
});

test('each banner and full-screen ad of the ads table comes with a view', async () => {
  await startGame();
  // Table rows, which hide the imported registry of the same name within this test.
  const views = Object.values(mgrCfg.getDb('ad_banner_int_ui_db')!);
  // The check goes one way: an ad that no row names fails, but a row naming an unknown ad goes
  // unnoticed here.
  const named = new Set(views.flatMap(({ bannerEventId, intEventId }) => [bannerEventId, intEventId]));
  const ads = Object.keys(mgrCfg.getDb('ad_event_db')!).filter((id) => /^(banner|int)_/.test(id));
  // the way home asks for its ad itself
  expect(ads.filter((id) => !named.has(id))).toEqual(['int_back_to_hud_dialog']);
});

/** The buttons that can be seen on a screen, with their names. */
const buttonsOn = (node: Node): Node[] => {
  // Leaving here drops the whole subtree, as nothing below a hidden or fully transparent node can
  // be seen.
  if (!node.active || !node.opacity) return [];
  const below = node.children.flatMap(buttonsOn);
  // A disabled button is left out, but buttons below it still count.
  return node.getComponent(ScleableButton)?.enabled ? [node, ...below] : below;
};

test('no banner covers a button of its screen', async () => {
  await startGame();
  const wanted = Object.values(mgrCfg.getDb('ad_banner_int_ui_db')!).filter(
    ({ viewName, bannerEventId }) => mgrCfg.get('ad_event_db', bannerEventId) && views.get(viewName),
  );
  // With an empty list the loop would check nothing and the test would pass.
  expect(wanted.length).toBeGreaterThan(20);
  const covered: string[] = [];
  for (const { viewName } of wanted) {
    await start();
    await openTestView(viewName);
    await advance(4);
    const [banner] = nodesNamed('vNativeBanner/CC_nodeNativeAdContent');
    // A banner that fails to appear is listed too, or its view would pass unmeasured.
    if (!banner?.activeInScene) {
      covered.push(`${viewName}: no banner`);
      continue;
    }
    const top = Tools.calcNodeBoundingBoxToWorld(banner);
    for (const button of buttonsOn(nodesNamed(`root_${viewName}`)[0]!)) {
      const { y, height } = Tools.calcNodeBoundingBoxToWorld(button);
      // Only heights are compared, with the banner taken to reach from 0 up to its height. For a
      // banner 200 high, a button at 180 is covered, one at 200 just touches and passes, and one
      // that ends at 0 or lower is off the screen.
      if (y < top.height && y + height > 0)
        covered.push(`${viewName}/${button.name} ${y} ${height} ${top.height}`);
    }
  }
  // Comparing the whole list shows all covered buttons in one run, with their positions.
  expect(covered).toEqual([]);
});
