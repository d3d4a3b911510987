/*
 * Drives the name dialog through the harness, from opening it to reading what was saved. The first
 * test follows one accepted name through a restart, the second feeds the confirm button names it
 * must refuse, and the third runs the native ad with a stubbed ad manager. Each test begins with
 * its own startGame, and spies are placed just before the step they observe.
 */
import { expect, test, vi } from 'vitest';
import { ClipPlayer } from '#engine/animation';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrAdNative, type NativeData } from '#game/manager/ad/mgrAdNative';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { advance, openDialog, press, startGame, tap } from '#harness/game';
import { CLICK, startAgain } from '#harness/player';
import type { vInputNameDialog } from './vInputNameDialog';

const open = (fOnDialogClose = () => {}) =>
  openDialog<vInputNameDialog>('vInputNameDialog', { fOnDialogClose });

test('the drawn name and the chosen head are saved, and the dialog closes once', async () => {
  const device = await startGame();
  const goOn = vi.fn();
  const dialog = await open(goOn);
  const first = dialog.labelName.string;
  expect(first.length).toBeGreaterThan(1);
  // Nine characters are supplied for one draw, so the label must show the first eight: the cut
  // happens in the dialog and not in the name generator.
  vi.spyOn(mgrPlayer, 'createRandomName').mockReturnValueOnce('一二三四五六七八九');
  await press('CC_buttonRandom');
  expect(dialog.labelName.string).toBe('一二三四五六七八');
  await press('CC_toggleButtonHead5');
  // Choosing 5 and then 3 shows that the earlier head is dimmed again and that the single
  // highlight has moved along.
  await press('CC_toggleButtonHead3');
  const heads = [...dialog.descendants()].filter(({ name }) => /Head\d$/.test(name));
  const bright = heads.filter(({ opacity }) => opacity === 255).map(({ name }) => name);
  expect([heads.length, bright]).toEqual([8, ['CC_toggleButtonHead3']]);
  const highlighted = heads.filter((head) => head.getComponentsInChildren(ClipPlayer).length);
  expect(highlighted.map(({ name }) => name)).toEqual(bright);
  const setName = vi.spyOn(mgrPlayer, 'setName');
  await tap('CC_buttonConfrim');
  // This second click arrives while the dialog is still closing. It must neither save the name
  // again nor call the close callback twice.
  dialog.onTouchButtonConfrim(CLICK);
  await advance(0.6);
  expect({
    named: setName.mock.calls.length,
    wentOn: goOn.mock.calls.length,
    isValid: dialog.isValid,
  }).toEqual({ named: 1, wentOn: 1, isValid: false });

  await startAgain(device);
  expect([mgrPlayer.getName(), mgrPlayer.getHeadIconIndex()]).toEqual(['一二三四五六七八', 3]);
});

test('a name that is too short or has banned words is refused', async () => {
  await startGame();
  const dialog = await open();
  const tip = vi.spyOn(mgrTip, 'showMsgTip');
  // A word from the game's own table keeps the test valid when the table changes. The names below
  // are cut to eight characters to stay within the length limit.
  const banned = (mgrCfg.getDb('banned_word_db') as { word: string }[])[0]!.word;
  const names = {
    汐: '请输入喜欢的名字',
    '': '请输入喜欢的名字',
    '小 汐': '名字中含有敏感字，请检查',
    [`小${banned}`.slice(0, 8)]: '名字中含有敏感字，请检查',
  };
  for (const [name, refusal] of Object.entries(names)) {
    tip.mockClear();
    // Writing to the label directly skips the dialog's own cutting and tips, so the single tip
    // expected below comes from the confirm click.
    dialog.labelName.string = name;
    await press('CC_buttonConfrim');
    expect(tip.mock.calls).toEqual([[refusal]]);
    expect([dialog.bClosing, mgrPlayer.getName()]).toEqual([false, null]);
  }
  // Two characters is the shortest length accepted, and the same dialog still takes a name after
  // four refusals.
  dialog.labelName.string = '小汐';
  await press('CC_buttonConfrim');
  expect(mgrPlayer.getName()).toBe('小汐');
});

test('a native ad makes the panel longer until the player closes it', async () => {
  await startGame();
  const resting = (await open()).nodeContentUI.height;
  let refresh: (data?: NativeData) => void = () => {};
  vi.spyOn(mgrAd, 'isAdEventHasChanceTrigger').mockReturnValue(true);
  // Keeps the callback for later and calls it once without data, which puts the panel in its
  // waiting state.
  vi.spyOn(mgrAdNative, 'registerNativeBannerRefreshFun').mockImplementation((_id, fun) => {
    refresh = fun;
    fun();
  });
  const dialog = await open();
  expect(dialog.nodeContentUI.height).toBe(resting + dialog.nodeNativeAd.height);
  expect([dialog.nodeNativeAdReadying.active, dialog.nodeNativeAdContent.active]).toEqual([true, false]);
  refresh({ title: '新游戏', adSource: '朋友' });
  expect([dialog.nodeNativeAdReadying.active, dialog.nodeNativeAdContent.active]).toEqual([false, true]);
  expect([dialog.labelNativeAdTitle.string, dialog.labelNativeAdTargetTitle.string]).toEqual([
    '新游戏',
    '查看',
  ]);
  await press('vInputNameDialog/CC_buttonNativeAdClose');
  // Data arriving after the close must not bring the panel back or change the height again.
  refresh({ title: '又一个' });
  expect([dialog.nodeNativeAd.active, dialog.nodeContentUI.height]).toEqual([false, resting]);
});
