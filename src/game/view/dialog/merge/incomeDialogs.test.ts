/*
 * Plays two income dialogs through the test harness: the collection, where pieces are spent to
 * raise items, and the reward for time away, which a video can triple. Each test starts its own
 * game and writes amounts and levels straight into the managers, then acts by taps and reads
 * labels, amounts and messages back. The video itself is mocked, so the test sends its result and
 * can send more than one.
 */
import { expect, test, vi } from 'vitest';
import type { Node } from '#engine/scene/Node';
import { unchecked } from '#engine/unchecked';
import { Const } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrCollection } from '#game/manager/merge/mgrCollection';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { advance, dialogNamed, isShown, openDialog, press, startGame, tap, textOf } from '#harness/game';

const gold = () => mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD);
const cards = () => dialogNamed('vCollectionDialog').itemArr;

test('pieces activate a collection item and raise it, up to its last level', async () => {
  await startGame();
  await advance(3);
  // 13 pieces cover two steps: activation takes 3 and leaves 10, the next level takes 8 and leaves
  // 2 of the 15 then needed. Item 502 gets 2 pieces, too few to activate it.
  mgrPlayer._setItemAmount(501, 13);
  mgrPlayer._setItemAmount(502, 2);
  const tip = vi.spyOn(mgrTip, 'showMsgTip');
  const events = vi.spyOn(mgrStatics, 'statisCommonEvent');
  await press('CC_buttonCollection');
  await advance(2);
  const [kit, scissors] = cards();
  // The count on the label stops at the price, so 13 pieces read 3/3 and 10 read 8/8.
  const look = () => [kit!.labelProgress.string, kit!.labelLvup.string, kit!.buttonLvup.node.active];
  const tapAndWait = async (node: Node) => {
    await tap(node);
    await advance(0.6);
  };
  expect(look()).toEqual(['3/3', '激活', true]);

  await tapAndWait(kit!.buttonContent.node);
  expect([mgrCollection.getCollectionCurrLv(501), mgrPlayer.getItemAmount(501)]).toEqual([1, 10]);
  expect(look()).toEqual(['8/8', '升级', true]);
  // after the first of two quick taps the button is gone, and the second one says nothing
  const button = kit!.buttonLvup.node.toWorld();
  // Both taps go to a saved point, since the second has to land where the button was. The list of
  // three messages below proves that it stayed silent.
  await tap(button);
  await tap(button);
  expect(look()).toEqual(['2/15', '升级', false]);
  await tapAndWait(scissors!.buttonContent.node);
  expect(tip.mock.calls.map(([text]) => text)).toEqual(['激活成功', '升级成功', '数量不足']);
  expect(events.mock.calls.filter(([id]) => id === 7091)).toEqual([
    [7091, [0]],
    [7091, [1]],
  ]);

  // Level 5 is the last one, so the tap must leave all 99 pieces unspent.
  mgrCollection.collectionLvDict[501] = 5;
  mgrPlayer._setItemAmount(501, 99);
  await tapAndWait(kit!.buttonContent.node);
  expect(tip).toHaveBeenLastCalledWith('已经是最高级啦');
  expect([mgrPlayer.getItemAmount(501), ...look()]).toEqual([99, '已满级', '升级', false]);
});

// Parts that are zero are left out of the text: 3660 seconds give one hour and one minute, 18000
// just five hours. The other tip is already shown at 21600 seconds, which is six hours, whatever
// its node is called.
test.each([
  [3600 + 60, '1小时1分钟', false],
  [5 * 3600, '5小时', false],
  [45 * 60, '45分钟', false],
  [21600, '6小时', true],
])('an absence of %i seconds reads "%s"', async (time, text, bLong) => {
  await startGame();
  await openDialog('vOfflineRewardDialog', { amount: 5, time });
  expect(['CC_labelRewardAmount', 'CC_labelRewardVideoAmount'].map(textOf)).toEqual(['5', '15']);
  expect([
    textOf('CC_labelGoneTime'),
    isShown('CC_nodeTipOverEightHour'),
    isShown('CC_nodeTipNormal'),
  ]).toEqual([text, bLong, !bLong]);
});

const answers = {
  'pays three times': ['MSG_AD_EVENT_SUCCESSD', 3],
  'fails, and pays once': ['MSG_AD_EVENT_FAILD', 1],
  'is left, and pays once': ['MSG_AD_EVENT_CANCELED', 1],
} as const;

test.each(Object.entries(answers))('the video after an absence %s', async (_what, [answer, times]) => {
  await startGame();
  // The last check wants the exact difference in gold, so income from the board in the meantime
  // would break it.
  mgrMerge.record.states = {};
  mgrMerge.keptOutputs = null;
  let asked: object | null | undefined;
  vi.spyOn(mgrAd, 'triggerAdEvent').mockImplementation((_id, userData) => {
    asked = userData;
    return true;
  });
  await openDialog('vOfflineRewardDialog', { amount: 1000, time: 600 });
  await advance(1);
  const before = gold();
  await press('vOfflineRewardDialog/CC_buttonVideo');
  // The first answer decides. After a failure, the success and the second failure that follow for
  // the same request must leave the payment at 1000.
  for (const name of [answer, 'MSG_AD_EVENT_SUCCESSD', 'MSG_AD_EVENT_FAILD'])
    mgrAd.sendMsg(unchecked(name), { adEventId: 'video_offline_dobule_reward', userData: asked });
  await advance(1);
  expect([gold() - before, isShown('vOfflineRewardDialog')]).toEqual([times * 1000, false]);
});
