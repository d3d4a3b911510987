/*
 * Plays the messages and dialogs of the game as a player would see them: a test starts the game,
 * asks for a toast, prompt or reward, lets the game's clock run, taps buttons by name and then
 * looks at the nodes in the scene. Time has to pass between the steps, because views take a while
 * to open, close or follow one another. Most checks count visible nodes, so they notice a dialog
 * that is there twice as well as one that is missing.
 */
import { describe, expect, test, vi } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { Node } from '#engine/scene/Node';
import { EditBox } from '#engine/ui/EditBox';
import { Label } from '#engine/ui/Label';
import { unchecked } from '#engine/unchecked';
import type { vMsgTip } from '#game/view/node/core/vMsgTip';
import { advance, expectErrors, press, startGame, tap, textOf } from '#harness/game';
import { ViewBase } from '#zuframework/view/ViewBase';
import { mgrChannel } from './mgrChannel';
import { mgrCop } from './mgrCop';
import { mgrDirector } from './mgrDirector';
import { mgrNetwork } from './mgrNetwork';
import { mgrTip } from './mgrTip';

/**
 * Seconds given to a prompt to open or close before the test looks at it.
 */
const OPEN = 0.5;
const views = (name: string) => nodesNamed(name).filter((node) => node instanceof ViewBase);
const toasts = () => views('vMsgTip') as vMsgTip[];
/**
 * Names with `CC_` are parts inside a view and count as they are; any other name counts only if
 * the node is itself a view. Hidden nodes are left out in both cases.
 */
const shown = (name: string): number =>
  (name.startsWith('CC_') ? nodesNamed(name) : views(name)).filter((node) => node.activeInScene).length;

describe('toasts', () => {
  test('appear 0.3 s apart, the first at once; each lasts 1.1 s', async () => {
    await startGame();
    // The toasts start at 0, 0.3, 0.6, 0.9 and 1.2 s, and the looks at 0.05, 0.35, 0.65, 0.95 and
    // 1.25 s fall just after them. At the last look the fifth has come but the first has ended at
    // 1.1 s, hence 4 twice. The fifth ends at 2.3 s, before the look at 2.35 s.
    for (let i = 0; i < 5; i++) mgrTip.showMsgTip(`第${i}条`);
    const counts: number[] = [];
    for (let i = 0; i < 5; i++) {
      await advance(i ? 0.3 : 0.05);
      counts.push(toasts().length);
    }
    expect(counts).toEqual([1, 2, 3, 4, 4]);
    await advance(1.1);
    expect(toasts()).toHaveLength(0);
    // Once the queue has run empty, the next toast does not wait for the 0.3 s either.
    mgrTip.showMsgTip('又一条');
    await advance(0.05);
    expect(toasts()).toHaveLength(1);
  });

  test('last longer if there is more to read', async () => {
    await startGame();
    // Eleven characters stay for more than 1.5 s but less than 2 s, where the short texts above
    // were gone after 1.1 s.
    mgrTip.showMsgTip('需要合成一个7级的部件');
    await advance(1.5);
    expect(toasts()).toHaveLength(1);
    await advance(0.5);
    expect(toasts()).toHaveLength(0);
  });

  test('the background is as wide as the text; a long text breaks within the screen', async () => {
    await startGame();
    const widthOf = async (text: string) => {
      mgrTip.showMsgTip(text);
      await advance(0.2);
      const { nodeBg, labelContent } = toasts()[0]!;
      const size = { bg: nodeBg.width, height: nodeBg.height, label: labelContent.node.width };
      // Long enough for even the long text to go, so that the first toast found by the next call
      // is its own.
      await advance(8);
      return size;
    };
    const short = await widthOf('金币不足');
    const long = await widthOf('恭喜你获得了一份惊喜大礼包，'.repeat(4));
    expect(short.bg).toBeLessThan(200);
    // The screen is 576 wide and the label may take nine tenths of it, 518.4. The rest of the text
    // goes into further lines, which is why the background grows in height.
    expect(long.label).toBeCloseTo(0.9 * 576);
    expect(long.bg).toBeLessThanOrEqual(576);
    expect(long.height).toBeGreaterThan(short.height);
  });
});

test.each([1, '1', 0, '0'])(
  'with the style %j the icon of other games is round only for 1',
  async (style) => {
    // The text '0' counts as true in a condition, so the style has to be turned into a number
    // before it is judged; the four values cover both forms.
    await startGame();
    mgrCop.setRemoteValue('b_jump_other_game_style', style);
    vi.spyOn(mgrChannel, 'canGameInterPush1').mockReturnValue(true);
    // Only the name of the requested view matters here, so none is created, and the caller has to
    // get by with null.
    const create = vi.spyOn(mgrDirector, 'createView').mockReturnValue(null);
    mgrTip.addHudJumpGameNode(new Node());
    expect(create).toHaveBeenCalledWith(Number(style) ? 'vHudJumpGameNodeCircle' : 'vHudJumpGameNode');
  },
);

describe('prompts', () => {
  test('a single button stands in the middle and calls the first callback', async () => {
    await startGame();
    let answered = 0;
    // Empty texts for title and content are replaced by the defaults checked below.
    mgrTip.alertPrompt('', '', '好', () => {
      answered++;
    });
    await advance(OPEN);
    expect([textOf('CC_labelTitle'), textOf('CC_labelContent')]).toEqual(['标题', '内容']);
    expect(['CC_button1', 'CC_button2', 'CC_button3', 'CC_buttonClose'].map(shown)).toEqual([0, 1, 0, 0]);
    // 288 is half the width of the screen.
    expect(nodesNamed('CC_button2')[0]!.toWorld().x).toBeCloseTo(288);
    await tap('CC_button2');
    await advance(OPEN);
    expect([answered, shown('vPromptDialog')]).toEqual([1, 0]);
  });

  test('two buttons stand side by side; returning true keeps the prompt open', async () => {
    await startGame();
    const answers: string[] = [];
    mgrTip.alertPrompt2(
      '提示',
      '再来一次？',
      '不了',
      '好',
      () => {
        // `push` returns the new length. The braces drop it, so this answer closes the prompt,
        // while the comparison in the other callback returns true and keeps it open.
        answers.push('不了');
      },
      () => answers.push('好') > 0,
    );
    await advance(OPEN);
    const [left, right] = ['CC_button1', 'CC_button2'].map((name) => nodesNamed(name)[0]!);
    // Positions that add up to the full width of 576 lie mirrored about the middle. Taking one
    // button's width from their distance leaves the gap of 10.
    expect(left!.toWorld().x + right!.toWorld().x).toBeCloseTo(576);
    expect(right!.toWorld().x - left!.toWorld().x - right!.width).toBeCloseTo(10);
    await tap(right!);
    await advance(0.6);
    await tap(right!);
    expect(shown('vPromptDialog')).toBe(1);
    await tap(left!);
    await advance(OPEN);
    expect([answers, shown('vPromptDialog')]).toEqual([['好', '好', '不了'], 0]);
  });

  test('three buttons fit the panel, and the line about gifts only shows if there are any', async () => {
    await startGame();
    const open = async (params?: object) => {
      mgrDirector.openDialog('vPromptDialog', { btnTexts: ['一', '二', '三'], params });
      await advance(OPEN);
      return ['CC_labelPvpTitle', 'CC_spriteGiftIcon', 'CC_labelGiftNum'].map(shown);
    };
    expect(await open({ rewardLikeAmount: 0 })).toEqual([0, 0, 0]);
    // Measured while the first prompt is open. The panel reaches from 38 to 538, and the outer
    // buttons must stay more than 20 away from its edges.
    const buttons = [1, 2, 3].map((n) => nodesNamed(`CC_button${n}`)[0]!.worldBox());
    expect(buttons[0]!.x).toBeGreaterThan(38 + 20);
    expect(buttons[2]!.x + buttons[2]!.width).toBeLessThan(538 - 20);
    expect(await open({ rewardLikeAmount: 12 })).toEqual([1, 1, 1]);
    expect(textOf('CC_labelGiftNum')).toBe('12');
  });

  test('the waiting prompt opens once, and any other prompt closes it', async () => {
    await startGame();
    mgrTip.openWaitingDialog();
    // The second call must not add a prompt; the count of 1 below would be 2 otherwise.
    mgrTip.openWaitingDialog();
    await advance(OPEN);
    expect([shown('vPromptDialog'), textOf('CC_labelContent')]).toEqual([1, '请稍候...']);
    // The count stays 1 because the new prompt takes the place of the waiting one, which no longer
    // counts as opened.
    mgrTip.alertPrompt('提示', '别的', '好');
    await advance(OPEN);
    expect([shown('vPromptDialog'), mgrTip.isWaitingDialogOpened()]).toEqual([1, false]);
    mgrTip.openWaitingDialog();
    await advance(OPEN);
    await tap('CC_button2');
    await advance(OPEN);
    expect([shown('vPromptDialog'), mgrTip.isWaitingDialogOpened()]).toEqual([0, false]);
    // Closed in the same moment, before any time has passed for it to open; it must not turn up
    // afterwards.
    mgrTip.openWaitingDialog();
    mgrTip.closeWaitingDialog();
    await advance(OPEN);
    expect([shown('vPromptDialog'), mgrTip.isWaitingDialogOpened()]).toEqual([0, false]);
  });

  test('an empty input can not be confirmed', async () => {
    await startGame();
    const typed: string[] = [];
    mgrDirector.openDialog('vPromptInputConfirmDialog', { fOnConfirm: (text: string) => typed.push(text) });
    await advance(OPEN);
    // Confirming without text brings a toast and leaves the dialog open. `typed` is checked only
    // at the end, where a single entry proves that this tap never reached the callback.
    await tap('CC_button2');
    await advance(0.6);
    expect(toasts()[0]!.labelContent.string).toBe('请输入');
    nodesNamed('CC_editboxInput')[0]!.getComponent(EditBox)!.type('小汐');
    await tap('CC_button2');
    await advance(OPEN);
    expect([typed, shown('vPromptInputConfirmDialog')]).toEqual([['小汐'], 0]);
  });

  test('the network dialog blocks touches at once, and is seen after a second', async () => {
    await startGame();
    mgrDirector.openDialog('vNetworkWaitingDialog');
    await advance(0.9);
    // The layer that catches touches is not a view, so `shown` would not count it and its node is
    // asked directly.
    expect([shown('CC_labelContent'), nodesNamed('LayerColor')[0]!.activeInScene]).toEqual([0, true]);
    // 1.3 s in all, past the second after which the text appears.
    await advance(0.4);
    expect([shown('CC_labelContent'), textOf('CC_labelContent')]).toEqual([1, '连接中...']);
    mgrDirector.sendMsg('MSG_NETWORKE_CLOSE_WAITING');
    await advance(0.1);
    expect(shown('vNetworkWaitingDialog')).toBe(0);
  });

  test('a failed request can be tried again or given up', async () => {
    await startGame();
    mgrNetwork.send('rank');
    mgrNetwork.showFaild();
    await advance(OPEN);
    expect(['CC_button1', 'CC_button2', 'CC_button3', 'CC_buttonClose'].map(shown)).toEqual([1, 1, 0, 1]);
    await tap('CC_button2');
    // Trying again brings back the waiting dialog, and more than a second must pass before it can
    // be seen in full.
    await advance(1.3);
    expect(['vNetworkFaildDialog', 'vNetworkWaitingDialog'].map(shown)).toEqual([0, 1]);
    await tap('CC_button1');
    await advance(0.1);
    // Giving up must also empty the list of tasks, or the request would still be pending with no
    // dialog to show for it.
    expect([shown('vNetworkWaitingDialog'), mgrNetwork.getTasks()]).toEqual([0, []]);
  });
});

describe('rewards', () => {
  const GOLD = 2;
  /** Until the player has seen it. */
  const SEEN = 1.1;
  const GEM = 1;
  const names = () => nodesNamed('CC_labelName').map((node) => node.getComponent(Label)!.string);
  // Closes the reward on top and waits until the next one in its queue has opened, so a test can
  // read the names right after it.
  const accept = async () => {
    await tap('CC_nodeContent/CC_buttonClose');
    await advance(SEEN);
  };

  test('open one after another, an inserted one next, and callbacks run when they close', async () => {
    await startGame();
    let closed = 0;
    mgrTip.addGotItemTip(GOLD, 5, null, { fOnDialogClose: () => closed++ });
    mgrTip.addGotItemTip(GEM, 1);
    // Added last but shown second: it goes ahead of the waiting diamonds, not of the gold that is
    // first in line.
    mgrTip.insertGotItemTip(4, 1);
    const seen: string[] = [];
    for (let i = 0; i < 3; i++) {
      await advance(SEEN);
      // Also false for the last reward, when the queue is empty but its dialog is still open.
      expect(mgrTip.isAllGotItemTipDisplayed()).toBe(false);
      seen.push(...names());
      await accept();
    }
    expect([seen, closed]).toEqual([['金币', '体力', '钻石'], 1]);
    expect(mgrTip.isAllGotItemTipDisplayed()).toBe(true);
  });

  test('a group has a queue of its own', async () => {
    await startGame();
    // The view is named so that this reward can stay open beside those of the group. Accepting the
    // gold then moves only the group on, and the music box remains.
    mgrTip.addGotItemTip(503, 1, null, { customTipDialogViewName: 'vGotItemDialog' });
    mgrTip.addGotItemTipGroup([
      { itemId: GOLD, amount: 1 },
      { itemId: GEM, amount: 1 },
    ]);
    await advance(SEEN);
    expect(names()).toEqual(['金币', '旋转木马音乐盒']);
    await accept();
    expect(names()).toEqual(['钻石', '旋转木马音乐盒']);
  });

  test('a new one closes an open one of the same view, even from another queue', async () => {
    await startGame();
    mgrTip.addGotItemTip(GOLD, 1);
    await advance(SEEN);
    mgrTip.addGotItemTipGroup([{ itemId: GEM, amount: 1 }]);
    await advance(SEEN);
    expect(names()).toEqual(['钻石']);
    // The first gold was closed by the group and never accepted. Its queue must not wait for that,
    // so this gold opens and closes the diamonds in turn.
    mgrTip.addGotItemTip(GOLD, 1);
    mgrTip.addGotItemTip(4, 1);
    await advance(SEEN);
    expect(names()).toEqual(['金币']);
    await accept();
    await accept();
    expect([names(), mgrTip.isAllGotItemTipDisplayed()]).toEqual([[], true]);
  });

  test('one that can not be shown does not hold up the next', async () => {
    await startGame();
    // Announces the error that the unknown view will log. The unknown item after it is passed over
    // as well, and the diamonds appear within the time of a single reward.
    expectErrors('there is no view vNowhere');
    mgrTip.addGotItemTip(GOLD, 1, null, { customTipDialogViewName: unchecked('vNowhere') });
    mgrTip.addGotItemTip(99999, 1);
    mgrTip.addGotItemTip(GEM, 1);
    await advance(SEEN);
    expect(names()).toEqual(['钻石']);
  });

  test('closing all tips clears the queue', async () => {
    await startGame();
    mgrTip.addGotItemTip(GOLD, 1);
    mgrTip.addGotItemTip(GEM, 1);
    await advance(SEEN);
    mgrTip.closeAllTipDialog();
    // If the queue had survived, accepting the open reward would bring up the diamonds.
    await accept();
    expect([names(), mgrTip.isAllGotItemTipDisplayed()]).toEqual([[], true]);
  });

  test('item details open at once, for known items only', async () => {
    await startGame();
    expect(mgrTip.showItemDetailDialog(99999)).toBeNull();
    mgrTip.showItemDetailDialog(503);
    await advance(SEEN);
    expect(textOf('CC_labelDesc')).toContain('合成台');
  });
});

test('a dialog remembered for the main screen opens once', async () => {
  await startGame();
  // Nothing is remembered yet, so this call has nothing to open. `getJumpDialog` is what remembers
  // a dialog, and the next call opens it.
  mgrTip.showJumpDialog();
  mgrTip.getJumpDialog('vPromptDialog', { content: '到了' });
  mgrTip.showJumpDialog();
  await advance(OPEN);
  expect(textOf('CC_labelContent')).toBe('到了');
  // Removes the open prompt outright, so that the count below could only come from a second
  // opening.
  nodesNamed('vPromptDialog')[0]!.parent!.destroy();
  mgrTip.showJumpDialog();
  await advance(OPEN);
  expect(shown('vPromptDialog')).toBe(0);
});

test('a dialog remembered for the main screen waits for a reward', async () => {
  await startGame();
  await advance(3);
  mgrTip.getJumpDialog('vSignDialog');
  // The sign-in dialog is remembered before the change of screen, and the reward arrives with it.
  // The reward goes first; the other dialog opens only after it has been closed.
  mgrDirector.warpDialogWithEffect('vHudDialog', {}, () => mgrTip.addGotItemTip(1, 20));
  await advance(6);
  expect([shown('vGotCoinDialog'), shown('vSignDialog')]).toEqual([1, 0]);
  await press('CC_buttonClose');
  await advance(1);
  expect([shown('vGotCoinDialog'), shown('vSignDialog')]).toEqual([0, 1]);
});
