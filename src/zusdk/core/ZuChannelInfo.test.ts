/*
 * Starts a whole SDK and reads what its channelInfo tells the game, either from toResponseData or
 * through the command that the loading page sends. Remote settings are put in with
 * updateValueByCop, which starts from the shipped ones at each call.
 */
import { expect, test, vi } from 'vitest';
import { startSdk } from '#harness/sdk';
import { ZuConfig } from './ZuConfig';

test('the device keeps its user id', () => {
  const first = startSdk();
  const { _sdkUserId: id, isNewUser } = first.sdk.channelInfo;
  expect([id, isNewUser]).toEqual([expect.stringMatching(/^1_[0-9A-Za-z]{22}_0$/), true]);
  // The second start gets the texts that the first one stored, so the same id can be expected and
  // the user is no longer new.
  const again = startSdk({ storage: Object.fromEntries(first.storage.texts), draws: [0.9] });
  expect([again.sdk.channelInfo._sdkUserId, again.sdk.channelInfo.isNewUser]).toEqual([id, false]);
});

test('the game is told which features the host has and the settings allow', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { channelInfo } = startSdk({ modules: [] }).sdk;
  Object.assign(channelInfo, {
    appName: 'WEIXIN',
    isSupportJumpList: true,
    isSupportRecommendationBtn: true,
    jumpInfo: [
      { index: '01', url: 'a.png', id: 'game01_id' },
      { index: '02', url: '' },
    ],
  });
  // The 0 overrules the flag that was set to true above, and 90 replaces the default banner
  // height.
  ZuConfig.updateValueByCop({ i_sdk_moregame_mode: 0, i_sdk_adv_reference_banner_height: 90 });
  expect(channelInfo.toResponseData()).toMatchObject({
    appName: 'weixin',
    isSupportJumpList: true,
    isSupportRecommendationBtn: false,
    isSupportVibrate: false,
    referenceBannerHeight: 90,
    jumpInfo: [{ index: '01', url: 'a.png', rewards: [], bReceived: false, appName: '' }],
  });
  // The second game has no url. It is left out of jumpInfo, whose length toMatchObject compares
  // too, and is named in a warning.
  expect(warn).toHaveBeenCalledWith(expect.stringContaining('jump data error'), expect.anything());
  ZuConfig.updateValueByCop({});
  // The setting is back at its default, but the earlier call wrote false into the flag itself, and
  // a false flag is not raised again.
  expect(channelInfo.toResponseData().isSupportRecommendationBtn).toBe(false);
});

test('the loading page gets the licence with its line breaks', () => {
  const { ask } = startSdk({ modules: [], open: false });
  ZuConfig.updateValueByCop({ s_sdk_licence_info: 'a/nb' });
  expect(ask('/c/getBaseChannelInfo')[0]!.data).toMatchObject({
    gameName: '澜星绮梦',
    licenceInfo: 'a\\nb',
    isShowAgeLevelInfo: true,
    ageLevelInfo: expect.stringContaining('8周岁'),
  });
  // a server may send a number
  ZuConfig.updateValueByCop({ s_sdk_licence_info: 2027 });
  expect(ask('/c/getBaseChannelInfo')[0]!.data.licenceInfo).toBe('2027');
});
