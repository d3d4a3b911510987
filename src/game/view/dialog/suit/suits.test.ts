/*
 * Plays the suit dialogs as a player would: each test starts a game, hands out parts through
 * `mgrPlayer`, opens a dialog, presses nodes by name and reads labels, dots and visibility. Game
 * time moves on by `advance`, so a step that opens, closes or animates something is usually
 * followed by one. Expected values come partly from the config tables and partly from fixed ids
 * and amounts, so a change to that data can fail a test without any change to the code.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { systemEvents } from '#engine/events';
import { nodesNamed } from '#engine/input/reach';
import { Label } from '#engine/ui/Label';
import { Sprite } from '#engine/ui/Sprite';
import { unchecked } from '#engine/unchecked';
import { Const } from '#game/Const';
import { mgrOfflineCollection } from '#game/manager/contest/mgrOfflineCollection';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { operations } from '#game/manager/main/popUps';
import { views } from '#game/registry';
import { slowHost } from '#harness/ads';
import { advance, isShown, openDialog, press, startGame, textOf } from '#harness/game';
import { hasDot } from '#harness/player';
import { DialogBase } from '#zuframework/view/DialogBase';
import type { vSubjectSuitDressDialog } from './vSubjectSuitDressDialog';
import type { vSubjectSuitDressExchangeDialog } from './vSubjectSuitDressExchangeDialog';

const DIAMONDS = Const.ITEM_ID_RMB;
/**
 * The suits of category 1 in ascending order of id, which is the order the page uses once a reward
 * has been claimed.
 */
const STAGE_SUITS = [1001, 1002, 1003, 1101, 1154, 1213, 1214, 1215, 1216, 2152, 3013];
/**
 * Has to be longer than the opening of the page plus its set-up delay of half a second; before
 * that the page has no list and no suit.
 */
const PAGE_TIME = 2;

const partsOf = (suitId: number): number[] => mgrCfg.get('suit_db', suitId, 'displayIds');
/**
 * Gives only the parts that are still lacking, so the amount of an owned part does not grow.
 */
const complete = (...suitIds: number[]): void => {
  for (const id of suitIds.flatMap(partsOf)) if (!mgrPlayer.getItemAmount(id)) mgrPlayer.addItemAmount(id, 1);
};
const diamonds = () => mgrPlayer.getItemAmount(DIAMONDS);
const openPage = async (context = {}): Promise<vSubjectSuitDressDialog> => {
  const page = await openDialog<vSubjectSuitDressDialog>('vSubjectSuitDressDialog', context);
  await advance(PAGE_TIME);
  return page;
};

test('from the main screen through the covers to a full suit, which pays once', async () => {
  await startGame();
  complete(1003);
  await advance(3);
  await press('CC_buttonSuit');
  await advance(4);
  const owned = STAGE_SUITS.flatMap(partsOf).filter((id) => mgrPlayer.getItemAmount(id)).length;
  // Worked out from parts, not from whole suits, and rounded down like the label.
  const share = Math.floor((100 * owned) / STAGE_SUITS.flatMap(partsOf).length);
  expect(textOf('CC_labelProgress1')).toBe(`${share}%`);
  // Only suit 1003 is complete and unclaimed, so the dot is on the first category alone.
  expect([1, 2, 3, 4].map((n) => hasDot(`CC_buttonCategory${n}`))).toEqual([true, false, false, false]);
  expect(isShown('CC_nodePartFlag')).toBe(!!mgrOfflineCollection.getPlayerData());

  await press('CC_buttonCategory1');
  await advance(PAGE_TIME);
  expect(textOf('vSubjectSuitDressDialog/CC_labelSuitName')).toBe('星光加冕夜');
  expect([textOf('CC_labelProcessReward'), textOf('CC_labelRewardCount')]).toEqual(['100%', '50']);
  const before = diamonds();
  vi.spyOn(mgrPlayer, 'tryGotAdGotExternalAmount').mockReturnValue(0);
  await press('vSubjectSuitDressDialog/CC_buttonRewardPower');
  await advance(0.5);
  // Declining the video takes the plain reward, which is why the purse grows by 50 and not by 100.
  await press('vPromptAdDialog/CC_buttonCancel');
  await advance(1.5);
  expect(diamonds()).toBe(before + 50);
  await press('vGotCoinDialog/CC_buttonClose');
  await advance(1);
  // The claim removes both signs of a waiting reward: the panel on the page and the dot on its
  // tab.
  expect([isShown('CC_nodeReward'), hasDot('CC_toggleButtonSubject1')]).toEqual([false, false]);

  // she owns this part, so nothing leads to where it is won
  await press('vPartRankItem/CC_buttonBg');
  await advance(1);
  expect(isShown('vGotItemDialog/CC_buttonJumpDialog')).toBe(false);
  await press('vGotItemDialog/CC_buttonClose');
  await advance(1);

  await press('vSubjectSuitDressDialog/CC_buttonClose');
  await advance(0.5);
  // The covers lie under the page and must have noticed the claim by the time it closes.
  expect(hasDot('CC_buttonCategory1')).toBe(false);
  await press('vSubjectSuitDressCategoryDialog/CC_buttonClose');
  await advance(4);
  expect([isShown('vSubjectSuitDressCategoryDialog'), isShown('vHudDialog')]).toEqual([false, true]);
});

test.each([
  ['while it is open', {}, true],
  ['not while it is closed', { b_show_concert: 0 }, false],
  ['not while it has no wheel', { b_show_lottery_dialog: 0 }, false],
])('clothes of the concert lead there %s', async (_when, parameters, bLeads) => {
  await startGame();
  // Set after the start of the game and before the page opens, as the way to the concert is
  // decided by these values.
  for (const [key, value] of Object.entries(parameters)) mgrCop.setRemoteValue(key, value);
  // Nothing is pressed here: the player lacks a part of 3013, so the page opens the details of
  // that part by itself.
  await openPage({ category: 1, suitId: 3013 });
  expect([isShown('vGotItemDialog'), isShown('vGotItemDialog/CC_buttonJumpDialog')]).toEqual([true, bLeads]);
});

test('the covers say when a player owns everything', async () => {
  await startGame();
  const parts = Object.values(mgrCfg.getDb('cosmetic_part_db')!);
  // Sets every part to 1, so that the count on the covers equals the size of the table.
  for (const { id } of parts) mgrPlayer._setItemAmount(id, 1);
  await openDialog('vSubjectSuitDressCategoryDialog');
  expect([textOf('CC_labelPlayerPartCount'), textOf('CC_labelPlayerPartTip')]).toEqual([
    `${parts.length}/${parts.length}`,
    '超过100%的玩家',
  ]);
});

describe('a video', () => {
  beforeEach(async () => {
    await startGame();
    // Two complete suits, both claimable: 1001 is shown first and 1003 is one step further.
    complete(1001, 1003);
  });

  test('doubles the reward of the suit that it was asked for, whichever suit shows by then', async () => {
    // Keeps the video from ending until `answer` is called, which leaves time to turn to another
    // suit.
    const { answer } = slowHost();
    const page = await openPage();
    expect(page.suit!.id).toBe(1001);
    await press('vSubjectSuitDressDialog/CC_buttonRewardPower');
    await advance(0.5);
    await press('vPromptAdDialog/CC_buttonVideo');
    await advance(0.5);
    await press('vAdWaitingDialog/CC_button1');
    // Changes the suit on show while the reward is still pending; a claim that read the current
    // suit would now go wrong.
    await press('vSubjectSuitDressDialog/CC_buttonNext');
    expect(page.suit!.id).toBe(1003);
    const before = diamonds();
    answer();
    await advance(1);
    // 1001 pays 20, doubled to 40. Had the claim followed the suit on show, 1003 with its 50 would
    // have brought 100.
    expect(diamonds()).toBe(before + 40);
    expect([1001, 1003].map((id) => mgrPlayer.isRewardedSuit(id))).toEqual([true, false]);
    // A doubled reward must not come with another offer to raise it.
    expect(isShown('CC_nodeExternalGot')).toBe(false);
  });

  test('that ends early pays nothing, and the button works again', async () => {
    const { answer } = slowHost();
    await openPage();
    const before = diamonds();
    await press('vSubjectSuitDressDialog/CC_buttonRewardPower');
    await advance(0.5);
    await press('vPromptAdDialog/CC_buttonVideo');
    // Answering with 0 stands for a video that was not watched to its end.
    answer(0);
    await advance(1);
    expect(diamonds()).toBe(before);
    // A second press has to bring the prompt again; an offer that still counted as running would
    // block it.
    await press('vSubjectSuitDressDialog/CC_buttonRewardPower');
    await advance(0.5);
    expect(isShown('vPromptAdDialog')).toBe(true);
  });
});

test('full suits stand first in a category until one is claimed; the arrows go round', async () => {
  await startGame();
  complete(2152);
  const page = await openPage();
  const ids = () => page.listSuitDataArr.map(({ id }) => id);
  // No reward has been claimed yet, so the full suit 2152 leads and the others follow by id.
  expect(ids()).toEqual([2152, ...STAGE_SUITS.filter((id) => id !== 2152)]);
  mgrPlayer.tryRewardSuit(2152);
  // The order is made only when a category is selected, so the claim shows in the list after
  // selecting it again.
  page.selectCategory(1);
  expect(ids()).toEqual(STAGE_SUITS);
  await press('vSubjectSuitDressDialog/CC_buttonPrevious');
  // With no reward waiting the page stands at index 0, and one step back goes round to the last of
  // the 11 suits: (0 - 1 + 11) % 11 = 10.
  expect(page.suit!.id).toBe(STAGE_SUITS.at(-1));
  await press('vSubjectSuitDressDialog/CC_buttonNext');
  expect(page.suit!.id).toBe(STAGE_SUITS[0]);
  // The tab must replace the whole list: eight suits, all of category 3.
  await press('CC_toggleButtonSubject3');
  expect(page.listSuitDataArr.map(({ category }) => category)).toEqual(Array(8).fill(3));
});

test('the tip of a suit leads to it, its last missing part opens and leads to where it is won', async () => {
  await startGame();
  const [SUIT, LAST] = [2004, 19006];
  complete(2001, SUIT);
  // With a first reward claimed, full suits no longer lead the list, so 2004 is shown because it
  // was asked for and not because of its place.
  mgrPlayer.tryRewardSuit(2001);
  // Takes away the first and the last part, leaving 4 of 6. With two gaps the test can tell which
  // of them opens.
  for (const id of [partsOf(SUIT)[0]!, LAST]) mgrPlayer._setItemAmount(id, 0);
  await openDialog('vSuitCollectionTipDialog', { suitId: SUIT });
  expect(textOf('CC_labelProcess')).toBe('4/6');
  // The spy has to be in place before the press, since the page opens the part on its own during
  // the wait.
  const detail = vi.spyOn(mgrTip, 'showItemDetailDialog');
  await press('vSuitCollectionTipDialog/CC_buttonConfirm');
  await advance(PAGE_TIME);
  expect([isShown('vSuitCollectionTipDialog'), textOf('CC_labelSuitName')]).toEqual([false, '天鹅雪国']);
  // Exactly one call: the first missing part is passed over in favour of the last.
  expect(detail.mock.calls).toEqual([[LAST, 1, { bCanBuy: false, showJump: 'vStageDialog' }]]);
  await press('vGotItemDialog/CC_buttonJumpDialog');
  await advance(5);
  expect(isShown('vStageDialog')).toBe(true);
});

test.each(['vSubjectSuitDressDialog', 'vSubjectSuitDressCategoryDialog'])(
  'a quest puts %s in the place of the main screen, which comes back after it',
  async (name) => {
    await startGame();
    mgrDirector.warpDialogWithEffect(unchecked(name), { bFromQuest: true });
    await advance(5);
    // The main screen is really gone, not just covered, so closing the page has to bring it back.
    expect([isShown(name), isShown('vHudDialog')]).toEqual([true, false]);
    await press(`${name}/CC_buttonClose`);
    await advance(4);
    expect([isShown(name), isShown('vHudDialog')]).toEqual([false, true]);
  },
);

test('asked for a suit of another category, the page shows its first one and no part', async () => {
  await startGame();
  const detail = vi.spyOn(mgrTip, 'showItemDetailDialog');
  const page = await openPage({ category: 1, suitId: 3003 });
  // 3003 is not among the suits of category 1, so the search gives -1: the first suit stays on
  // show and no part opens, though the player may lack some.
  expect([page.suit!.id, detail.mock.calls]).toEqual([1001, []]);
});

test('the covers tell of the collection, and nothing of a category without suits', async () => {
  await startGame();
  // Moves the suits of category 4 elsewhere in the loaded table, which leaves that category empty
  // before the covers are opened.
  for (const suit of Object.values(mgrCfg.getDb('suit_db')!)) if (suit.category === 4) suit.category = 9;
  const board = vi.spyOn(mgrOfflineCollection, 'getPlayerData');
  // The shares are rounded down and stop at 100: 10 of 310 is 3.2% and reads 3, 155 is exactly 50,
  // and 400 would be 129.
  for (const [score, count, tip] of [
    [0, '10/310', '超过3%的玩家'],
    [155, '155/310', '超过50%的玩家'],
    [400, '400/310', '超过100%的玩家'],
  ] as const) {
    board.mockReturnValue({ ...mgrOfflineCollection.getPvpDatas(1)[0]!, score });
    await openDialog('vSubjectSuitDressCategoryDialog');
    expect([textOf('CC_labelPlayerPartCount'), textOf('CC_labelPlayerPartTip')]).toEqual([count, tip]);
    // An empty category has no parts to divide by and must read 0% all the same.
    expect(textOf('CC_labelProgress4')).toBe('0%');
  }
});

test('a reward that waits leads to its category', async () => {
  await startGame();
  // One complete suit in category 2 is enough: the page opens at the first suit with a waiting
  // reward, which is 2001.
  complete(2001);
  await openDialog('vSuitCategoryRewardTipDialog', { categoryId: 2 });
  await press('vSuitCategoryRewardTipDialog/CC_buttonConfirm');
  await advance(PAGE_TIME);
  expect([isShown('vSuitCategoryRewardTipDialog'), textOf('CC_labelSuitName')]).toEqual([
    false,
    mgrCfg.get('suit_db', 2001, 'name'),
  ]);
});

test('from a card that has come up above the notices the way to the merge board is free', async () => {
  await startGame();
  await advance(3);
  // The order of opening matters: the card must lie above the quests, so that its jump has a
  // dialog beneath it to clear away.
  await openDialog('vDailyQuestDialog');
  await openDialog('vSuitPropagateCardDialog');
  await press('CC_buttonJumpDialog2');
  await advance(2);
  // Checks both halves, as a merge board that opens under a remaining dialog would be of no use.
  expect([isShown('vMergeDialog'), isShown('vDailyQuestDialog')]).toEqual([true, false]);
});

test('three cards lead to where their suits are won, full ones nowhere', async () => {
  await startGame();
  const CARD = 'vSuitPropagateCardDialog';
  const merge = vi.fn();
  if (!views.get('vJigsawDialog')) views.add('vJigsawDialog', DialogBase);
  // The second card leads on by a message and not by opening a dialog, so the test listens for
  // that message.
  systemEvents.on('MSG_OPEN_MERGEDIALOG_HUD', merge);
  await advance(3);
  await press('CC_buttonSuitCard');
  expect([textOf('CC_labelSource2'), textOf('CC_labelDesc2')]).toEqual([
    '合成和商城',
    '荷露听风：\n荷叶接住了一颗星',
  ]);
  const toast = vi.spyOn(mgrTip, 'showMsgTip');
  // Completed while the card is open; the press must notice it, show the toast and leave the card
  // where it is.
  complete(1017);
  await press(`${CARD}/CC_buttonJumpDialog1`);
  expect([toast.mock.calls[0]![0], isShown(CARD)]).toEqual(['该套装已集齐', true]);
  await press(`${CARD}/CC_buttonJumpDialog2`);
  expect([merge.mock.calls.length, isShown(CARD)]).toEqual([1, false]);

  await openDialog(CARD);
  await press(`${CARD}/CC_buttonJumpDialog3`);
  expect([isShown('vOpCdkDialog'), isShown(CARD)]).toEqual([true, false]);

  await openDialog(CARD);
  // A card opened afresh shows the state in its labels: the first suit is full, the second is
  // still to be collected.
  expect([1, 2].map((n) => textOf(`${CARD}/CC_labelJumpDialog${n}`))).toEqual(['已集齐', '收集']);
  await press(`${CARD}/CC_buttonClose`);
  // Takes the parts away again, because the first card leads nowhere while its suit is full.
  for (const id of partsOf(1017)) mgrPlayer._setItemAmount(id, 0);
  await openDialog(CARD);
  // Mocked only after the card is open, so that the one recorded call is the jump. Returning null
  // keeps a real dialog from opening.
  const open = vi.spyOn(mgrDirector, 'openDialog').mockReturnValue(null);
  await press(`${CARD}/CC_buttonJumpDialog1`);
  expect(open.mock.calls.map(([name]) => name)).toEqual(['vJigsawDialog']);
});

test('while the jigsaw and the codes are switched off, neither cards nor clothes lead there', async () => {
  await startGame();
  // The value 1 switches the jigsaw off and 0 the codes; both are set before the cards open and
  // read them.
  mgrCop.setRemoteValue('s_activity_choose', 1);
  mgrCop.setRemoteValue('b_op_cdk', 0);
  await openDialog('vSuitPropagateCardDialog');
  const labels = [1, 2, 3].map((n) => textOf(`vSuitPropagateCardDialog/CC_labelJumpDialog${n}`));
  expect(labels).toEqual(['未开放', '收集', '未开放']);
  await press('vSuitPropagateCardDialog/CC_buttonJumpDialog1');
  await press('vSuitPropagateCardDialog/CC_buttonJumpDialog3');
  // Pressing a closed card must open nothing, whatever its label says.
  expect(['vJigsawDialog', 'vOpCdkDialog'].map(isShown)).toEqual([false, false]);
  // Asks outright for a jump to the jigsaw: the button has to stay away, while the player can
  // still close the window.
  mgrTip.showItemDetailDialog(12152, 1, { showJump: 'vJigsawDialog' });
  await advance(1);
  expect(['CC_buttonJumpDialog', 'CC_buttonClose'].map((name) => isShown(`vGotItemDialog/${name}`))).toEqual([
    false,
    true,
  ]);
});

test('the pop-up for an incomplete suit names none of the jigsaw while that is switched off', async () => {
  await startGame();
  // Leaves 1017 as the only incomplete suit, so the pop-up has no other one to name.
  for (const { id } of Object.values(mgrCfg.getDb('suit_db')!)) if (id !== 1017) complete(id);
  const comes = async (choice: number) => {
    mgrCop.setRemoteValue('s_activity_choose', choice);
    operations.openShowCollectionTip();
    await advance(1);
    return isShown('vSuitCollectionTipDialog');
  };
  // The case without a pop-up has to run first: a dialog left open by the other would still be on
  // screen and make this one true.
  expect([await comes(1), await comes(0)]).toEqual([false, true]);
});

test('the door of the cards closes with the last of their suits', async () => {
  await startGame();
  for (const suitId of [1017, 3003, 3210]) {
    await openDialog('vSignDialog');
    // Checked before each suit is completed, so the button is seen to stay while even one of the
    // three is lacking.
    expect(isShown('CC_buttonSuitCard')).toBe(true);
    complete(suitId);
    await press('vSignDialog/CC_buttonClose');
    await advance(1);
  }
  expect(isShown('CC_buttonSuitCard')).toBe(false);
});

test('the suits of a season show their prices, and a tap on a part opens its exchange', async () => {
  await startGame();
  complete(1003);
  mgrPlayer.addItemAmount(Const.ITEM_ID_PKMIRROR_ACTIVITY_CURRENCY, 120);
  const page = await openDialog<vSubjectSuitDressExchangeDialog>('vSubjectSuitDressExchangeDialog');
  await advance(PAGE_TIME);
  // Full suits go last here, as there is nothing left to exchange for them; 1003 therefore stands
  // behind higher ids.
  expect(page.listSuitDataArr.map(({ id }) => id)).toEqual([2003, 3001, 3003, 1003]);
  const look = () => page.buttonRewardPower.node.getComponent(Sprite)!.material!.name;
  // the suit that can be claimed comes first
  expect([page.suit!.id, textOf('CC_labelCurrencyActivity'), look()]).toEqual([1003, '120', 'normal']);
  // From the last of four suits the arrow goes round to the first, (3 + 1 + 4) % 4 = 0, which is
  // 2003 and incomplete, hence the grey button.
  await press('vSubjectSuitDressExchangeDialog/CC_buttonNext');
  await advance(0.5);
  expect(look()).toBe('grey');
  const prices = nodesNamed('vPartRankExchangeItem /CC_labelPrice').map(
    (node) => node.getComponent(Label)!.string,
  );
  expect(prices.reverse().slice(0, 5)).toEqual(['55', '55', '15', '90', '30']);

  const [first] = partsOf(2003);
  // Stops the real dialog from opening but keeps its context, whose closing callback the test
  // calls itself further down.
  const open = vi.spyOn(mgrDirector, 'openDialog').mockReturnValue(null);
  await press('vSubjectSuitDressExchangeDialog/CC_nodePartList/CC_buttonBg');
  const [view, context] = open.mock.calls[0]!;
  expect([view, context]).toMatchObject([
    'vPkMirrorActivityResultRewardDialog',
    { amount: 1, bExchange: true },
  ]);
  // Does by hand what a purchase would do: 55 of the currency goes and the part arrives.
  mgrPlayer.addItemAmount(Const.ITEM_ID_PKMIRROR_ACTIVITY_CURRENCY, -55);
  mgrPlayer.addItemAmount(first!, 1);
  // The label keeps its old number for as long as the exchange is open.
  expect(textOf('CC_labelCurrencyActivity')).toBe('120');
  // Closing is what makes the page draw again: 120 - 55 = 65, and the progress counts the new
  // part.
  context!.fOnDialogClose();
  expect([textOf('CC_labelCurrencyActivity'), textOf('CC_labelProcessReward')]).toEqual(['65', '28%']);
});

test('a part that she lacks has a lock until it is bought; in a pack nothing has one', async () => {
  await startGame();
  const [partId] = partsOf(3003);
  mgrPlayer._setItemAmount(partId!, 0);
  const canvas = mgrDirector.getRunningSceneCanvas();
  const lock = 'vPartRankItem/CC_spriteLockFlag';
  const cell = canvas.addChild(mgrDirector.createView('vPartRankItem')!);
  // The cell is filled twice in a row, as happens to reused list cells; only the second part may
  // count in the end.
  cell.fillByPartId(12001);
  cell.fillByPartId(partId!);
  await advance(0.5);
  expect([cell.partId, isShown(lock)]).toEqual([partId, true]);
  mgrPlayer.addItemAmount(partId!, 1);
  // The message comes after the amount has been raised, and the lock goes at once, with no time
  // passing in between.
  mgrTip.sendMsg('MSG_ITEM_BUY_SUCCESSED', { shopId: partId });
  expect(isShown(lock)).toBe(false);

  // With `bGift` a cell shows the contents of a pack: currency with its amount, a part without
  // one, and neither with a lock.
  const gift = canvas.addChild(mgrDirector.createView('vPartRankItem', { bGift: true })!);
  gift.fillByPartId(DIAMONDS);
  await advance(0.5);
  expect([textOf('vPartRankItem/CC_labelAmount'), isShown(lock)]).toEqual(['×50', false]);
  gift.fillByPartId(partsOf(1102)[0]!);
  expect([isShown('vPartRankItem/CC_labelAmount'), isShown(lock)]).toEqual([false, false]);
  // The space at the end belongs to the name of this view; the search for price labels in the
  // exchange test uses it too.
  expect(mgrDirector.createView('vPartRankExchangeItem ')).not.toBeNull();
});
