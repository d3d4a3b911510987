/*
 * Plays duels in a started game, through the lobby or by opening the room directly, and checks
 * turns, scores, payment and what is left on the screen. Each test begins with a named player and
 * a fresh watch on `finishStage`, whose calls tell how many results a duel has had. The helpers
 * choose a part from the list, wait for the next turn and wait for the result; they read the state
 * of the running room, so a duel has to be open before they are called. Many tests disturb the
 * usual course with early submits, videos, offers, slow pictures or a sleeping page.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { nodesNamed, reach } from '#engine/input/reach';
import { touchDown, touchUp } from '#engine/input/touch';
import type { Rect } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { Const, CPartType } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { vAvatar } from '#game/view/node/dress/vAvatar';
import { setOffer, slowHost } from '#harness/ads';
import { enterLobby, meetOpponent, room } from '#harness/duel';
import { sleep } from '#harness/engine';
import { advance, isShown, press, startGame, tap, textOf, travel } from '#harness/game';
import { ANYWHERE, lesson, playUpTo } from '#harness/lessons';
import { keepAway, useNetwork } from '#harness/network';
import { CLICK, hasDot, owned, until } from '#harness/player';

const { ITEM_ID_MIRROR_STAR: STAR, ITEM_ID_PKMIRROR_COUNT: TICKET, ITEM_ID_GOLD: GOLD } = Const;
const TURNS = 9;

/**
 * The spy still runs the real method, so duels end as usual while their results are counted and
 * can be read.
 */
let finish: ReturnType<typeof vi.spyOn>;
beforeEach(async () => {
  await startGame({ income: true });
  // Without a name, submitting asks for one first and the result waits. One test below empties the
  // name for that purpose.
  mgrPlayer.setName('小汐');
  await advance(3);
  finish = vi.spyOn(mgrPkMirror, 'finishStage');
});

/** Opens a duel without the lobby, and waits for its first turn. */
const duel = async (stageId = 2041): Promise<void> => {
  // The room may not exist yet while the effect runs, so the wait accepts an undefined room and
  // goes on until the first turn is open.
  mgrDirector.warpDialogWithEffect('vPkMirrorRoomDialog', { target: mgrPkMirror.getPkTarget()!, stageId });
  await until(() => room()?.duel?.isOpen);
  await advance(0.5);
};

/**
 * Finds the first part in the list that she owns, or the first that she could only borrow. The
 * result is undefined when there is none of that kind.
 */
const listed = (bOwned: boolean): number | undefined =>
  room()
    .sheet.listPlayerPart.getDatas()
    .find(({ __b_owned }) => !!__b_owned === bOwned)?.id;

/**
 * Does nothing if the list has no such part; the turn then has to end by its time.
 */
const choose = async (bOwned = true): Promise<void> => {
  const id = listed(bOwned);
  if (id) await tap(`vPkMirrorRoomDialog.nodePart${id}`);
};

/**
 * The index can rise before the new turn is open, so both are awaited; the end of the game counts
 * too. The index is read at the start, so this has to be called before the turn has passed.
 */
const nextTurn = async (): Promise<void> => {
  const { duel: game } = room();
  const turn = game.selectPartTypeIndex;
  await until(() => game.bGameOver || (game.selectPartTypeIndex > turn && game.isOpen));
  await advance(0.5);
};

/** Waits until everything under way has ended, and expects that the duel had one result. */
const expectOneResult = async (): Promise<void> => {
  await until(() => isShown('vPkMirrorResultDialog/CC_nodeResult'));
  // A second result could come from an animation or timer still under way. Ten more seconds give
  // it the chance to show up in the count.
  await advance(10);
  expect(finish).toHaveBeenCalledTimes(1);
};

test('a whole duel from the main screen on: nine turns, gold, and a star in the badge', async () => {
  await enterLobby();
  expect([textOf('CC_labelMyRank'), isShown('CC_spriteAvatar')]).toEqual(['未上榜', true]);
  await meetOpponent();
  // Read before the start, because the duel takes one ticket; the check after the last turn
  // expects exactly one less.
  const tickets = owned(TICKET);
  expect(textOf('CC_labelLeftFreeCount')).toBe(`剩余免费次数:${tickets}次`);
  await press('vPkMirrorPreviewDialog/CC_buttonStart');
  await until(() => room()?.duel?.isOpen);
  await advance(0.5);
  // her first opponent has only clothes of level 1, too
  const wardrobe = Object.values(room().enemyPartType2PartDatasDict).flat();
  expect([wardrobe.length >= TURNS, new Set(wardrobe.map(({ level }) => level))]).toEqual([
    true,
    new Set([1]),
  ]);
  const gold = owned(GOLD);
  let turns = 0;
  // Counts the turns actually played. Were the room to close one turn early or late, the number
  // would differ from nine.
  for (; !room().duel.bGameOver; turns++) {
    await choose();
    await nextTurn();
  }
  expect(turns).toBe(TURNS);
  await until(() => isShown('vPkMirrorResultDialog/CC_nodeSuccess'));
  expect({
    stars: owned(STAR),
    tickets: owned(TICKET),
    history: mgrPkMirror.getHistorySuccessedNum(),
  }).toEqual({ stars: 1, tickets: tickets - 1, history: 1 });
  expect([owned(Const.ITEM_ID_TASK_PKMIRROR_JOIN), owned(Const.ITEM_ID_TASK_PKMIRROR_WIN)]).toEqual([1, 1]);
  // the gold is paid before it is shown
  expect(owned(GOLD)).toBeGreaterThan(gold);
  await until(() => isShown('vGotCoinDialog') || isShown('vGotItemDialog'));
  await advance(1);
  await press('CC_buttonClose');
  await until(() => isShown('vPkMirrorResultDialog/CC_buttonShare'));
  await advance(1);
  await press('vPkMirrorResultDialog/CC_buttonClose');
  // The lobby has to be back and the room gone; waiting for the lobby alone could end while the
  // room still exists.
  await until(() => isShown('vPkMirrorDialog/CC_nodeAvatar') && !room());
  await advance(3);
  expect(finish).toHaveBeenCalledTimes(1);
  // The lobby showed the plain picture before the first duel and shows her figure after it. One
  // win gives 1 of 5 and lights the first star of the badge but not the second.
  expect([isShown('CC_spriteAvatar'), textOf('CC_labelProcessLevel')]).toEqual([false, '1/5']);
  expect([1, 2].map((n) => isShown(`vPkMirrorLevelBar/CC_nodeBrightStart${n}`))).toEqual([true, false]);
});

test.each([576, 768])('on %i pixels up to three parts stand in the middle, and larger', async (width) => {
  const { host } = await startGame({ firstHour: true });
  mgrPlayer.setName('小汐');
  await duel();
  host.resize(width, 1024);
  await advance(0.2);
  const { sheet, duel: game } = room();
  const list = sheet.listPlayerPart;
  // Parts of the present type that aren't listed yet. Giving them to her one by one makes the list
  // grow during the turn.
  const others = Object.values(mgrCfg.getDb('cosmetic_part_db')!).filter(
    ({ id, type }) => type === game.selectedPartType && !list.getDatas().some((part) => part.id === id),
  );
  const look = () => {
    const boxes = list.cells.map((cell) => cell.worldBox());
    const [first, last] = [boxes[0]!, boxes.at(-1)!];
    // The middle lies halfway between the left edge of the first cell and the right edge of the
    // last. On 576 pixels, cells from 100 to 476 give (100 + 476) / 2 = 288, the middle of the
    // screen.
    return { middle: Math.round((first.x + last.x + last.width) / 2), size: first.width };
  };
  expect(list.getDatas().length).toBeLessThanOrEqual(3);
  for (const { id } of others.slice(0, 5)) {
    const bFew = list.getDatas().length <= 3;
    const { middle, size } = look();
    // Up to three parts, both have to be true: centred and wider than 130. From the fourth part
    // on, both have to be false, so the change of layout is checked in both directions.
    expect([middle === width / 2, size > 130]).toEqual([bFew, bFew]);
    mgrPlayer._setItemAmount(id, 1);
    await advance(0.1);
  }
  // Makes sure that the loop has really passed from the small layout to the large one.
  expect(list.getDatas().length).toBeGreaterThan(4);
});

test('the badge of the next level begins with one star', async () => {
  // A level takes five stars, so the sixth is the first of the next level.
  mgrPlayer._setItemAmount(STAR, 6);
  await enterLobby();
  expect([1, 2].map((n) => isShown(`vPkMirrorLevelBar/CC_nodeBrightStart${n}`))).toEqual([true, false]);
});

describe('a duel has one result at most', () => {
  test('when the time runs out in every turn', async () => {
    mgrPkMirror.state.historySuccessedNum = 1;
    await duel();
    // Her parts at the start. As she chooses nothing, the same parts have to be there after nine
    // turns.
    const own = room().player.avatar.getUsedPartIds();
    for (let turn = 0; turn < TURNS; turn++) {
      // Waits for the turn to close by itself; the time left must then be exactly 0 and not below
      // it.
      await until(() => !room().duel.isOpen);
      expect(room().duel.currTurnLeftTime).toBe(0);
      await nextTurn();
    }
    expect(room().player.avatar.getUsedPartIds()).toEqual(own);
    await expectOneResult();
  });

  // Plays the turns before `last` in full and submits during that turn, so that each of the nine
  // turns is once the place of an early end.
  test.each([0, 1, 2, 3, 4, 5, 6, 7, 8])('when she submits early, in turn %i', async (last) => {
    await duel();
    for (let turn = 0; turn < last; turn++) {
      await choose();
      await nextTurn();
    }
    await choose();
    // another moment each time: while she waits, while parts fly, while points rise
    await advance(last * 0.45);
    room().onTouchButtonSubmit(CLICK);
    // The second submit comes in the same moment as the first and must not bring a second result.
    room().onTouchButtonSubmit(CLICK);
    await expectOneResult();
  });

  test('with videos and a sleeping page in between', async () => {
    await duel();
    // Noted before the tap, since the list may look different once the part has been borrowed.
    const trial = listed(false)!;
    await choose(false);
    await advance(0.2);
    expect(room().duel.bPauseTiming).toBe(true);
    travel.ahead(600);
    await nextTurn();
    // A borrowed part is worn for the duel, but her stock stays at 0.
    expect(room().player.avatar.isPartUsed(trial)).toBe(true);
    expect(owned(trial)).toBe(0);
    for (let turn = 1; turn < TURNS; turn++) {
      // Of the later turns, 1, 5 and 7 take a part she owns, 3 tries to borrow one, and the even
      // turns run out without a choice.
      if (turn % 2) await choose(turn % 3 > 0);
      await advance(turn * 0.3);
      travel.ahead(600);
      await nextTurn();
    }
    await expectOneResult();
  });

  test('when she has to give her name first', async () => {
    mgrPlayer.setName('');
    await duel();
    room().onTouchButtonSubmit(CLICK);
    await advance(3);
    // Three seconds after the submit the question for her name is still open, and no result may
    // exist until she confirms it.
    expect(finish).not.toHaveBeenCalled();
    await press('CC_buttonConfrim');
    await expectOneResult();
  });

  test('and a question that is still open closes with it', async () => {
    await duel();
    await press('vPkMirrorRoomDialog/CC_buttonBack');
    expect(isShown('vPromptDialog')).toBe(true);
    room().onTouchButtonSubmit(CLICK);
    await expectOneResult();
    expect(isShown('vPromptDialog')).toBe(false);
  });

  test('and a button that is let go after its end asks nothing', async () => {
    await duel();
    // Found before the submit, while the buttons are still in reach. Finger 0 goes down on Back
    // and finger 1 on Reset, and both are lifted only after the duel has ended.
    const points = ['Back', 'Reset'].map((name) => reach(`vPkMirrorRoomDialog/CC_button${name}`));
    for (const [id, point] of points.entries()) touchDown(id, point);
    await advance(0.1);
    room().onTouchButtonSubmit(CLICK);
    for (const [id, point] of points.entries()) touchUp(id, point);
    await expectOneResult();
    expect(isShown('vPromptDialog')).toBe(false);
  });

  test('and none when she leaves, which costs nothing, also with a part in the air', async () => {
    await duel();
    // Ticket, star and the number of duels joined today; leaving must change none of them.
    const before = [owned(TICKET), owned(STAR), mgrPkMirror.getDailyJoinedCount()];
    await press('vPkMirrorRoomDialog/CC_buttonBack');
    // The question may lie over the list, so a tap that doesn't get through is accepted here.
    await choose().catch(() => {});
    await press('CC_button2');
    await until(() => isShown('vPkMirrorDialog'));
    // Long enough for a part or timer still under way to bring a result although she has left.
    await advance(10);
    expect(finish).not.toHaveBeenCalled();
    expect([owned(TICKET), owned(STAR), mgrPkMirror.getDailyJoinedCount()]).toEqual(before);
  });
});

test('a lost duel pays nothing; equal totals count as lost', async () => {
  // With a win on record, an immediate submit ends in a defeat. For a player without one the same
  // submit is a win, which the next test makes use of.
  mgrPkMirror.state.historySuccessedNum = 1;
  const gold = owned(GOLD);
  await duel();
  // Has to be set before the submit, so that a payment made during it is seen.
  vi.spyOn(mgrPlayer, 'addItemAmount');
  room().onTouchButtonSubmit(CLICK);
  await until(() => isShown('vPkMirrorResultDialog/CC_nodeFail'));
  expect(finish.mock.results[0]!.value.bSuccess).toBe(false);
  // The payment is recognised by its reason. The amount of gold is only checked for not having
  // shrunk, since it may grow from elsewhere meanwhile.
  expect(mgrPlayer.addItemAmount).not.toHaveBeenCalledWith(GOLD, expect.anything(), '完成晋级赛奖励');
  expect([owned(STAR), owned(GOLD) >= gold]).toEqual([0, true]);
});

test('a won duel pays its gold although its result does not come over the network, and she gets home', async () => {
  await duel();
  // The dialog that would show the result can't be loaded, so the payment must not depend on it.
  keepAway('vPkMirrorResultDialog');
  vi.spyOn(mgrPlayer, 'addItemAmount');
  room().onTouchButtonSubmit(CLICK);
  await until(() => isShown('vHudDialog'));
  expect(mgrPlayer.addItemAmount).toHaveBeenCalledWith(GOLD, expect.anything(), '完成晋级赛奖励');
});

test('a player who has never won overtakes her rival with the shoes, and keeps the lead', async () => {
  await duel();
  const { duel: game } = room();
  // Lets the earlier turns pass without choosing, so that the shoes are her first choice.
  while (game.selectedPartType !== CPartType.SHOE) await nextTurn();
  const { enemy, scores, stage } = room();
  const worth = (id: number) => mgrCosmetic.calcPartScore(stage.gradeIds, id);
  const dresses = Object.values(mgrCfg.getDb('cosmetic_part_db')!).filter(
    ({ type }) => type === CPartType.DRESS,
  );
  // Puts the rival in the dress that scores highest for this stage, so that the player is surely
  // behind before the shoes are chosen.
  enemy.wear(dresses.reduce((best, { id }) => (worth(id) > worth(best) ? id : best), dresses[0]!.id));
  const before = scores.refresh();
  expect(before.player).toBeLessThan(before.enemy);
  const id = listed(true)!;
  await choose();
  await nextTurn();
  await advance(1);
  expect(stage.gradeIds.length).toBeGreaterThan(0);
  expect(room().player.avatar.isPartUsed(id)).toBe(true);
  expect(scores.playOffsetScore).toBeGreaterThanOrEqual(200);
  // Measured against the rival's total from before the turn, which she has to pass with this one
  // choice.
  expect(scores.totals.player).toBeGreaterThan(before.enemy);
});

test('the bar comes from above, and the points fly to both faces without hiding a number', async () => {
  mgrDirector.warpDialogWithEffect('vPkMirrorRoomDialog', { target: mgrPkMirror.getPkTarget()! });
  await until(room);
  const y: number[] = [];
  // 240 frames of a sixtieth are 4 seconds. Positions count only while the bar can be seen, so the
  // first one tells where it appears and the last where it comes to rest.
  for (let frame = 0; frame < 240; frame++) {
    const bar = room().nodeCenterTop;
    if (bar?.opacity) y.push(bar.y);
    await advance(1 / 60);
  }
  expect([y[0]! > 500, y.at(-1)]).toEqual([true, 0]);

  await until(() => room().duel.isOpen);
  await advance(0.5);
  room().scores.playOffsetScore = 300;
  await choose();
  const { nodeEnemyScoreAdd, nodePlayerScoreAdd, labelEnemyScore, labelPlayerScore } = room();
  const popups = [nodeEnemyScoreAdd, nodePlayerScoreAdd];
  const boxes = (node: Node) => [...node.descendants()].map((part) => part.worldBox());
  // Two boxes touch only if they overlap in both directions. Boxes that merely share an edge, such
  // as 0 to 10 and 10 to 20, don't count.
  const touch = (a: Rect, b: Rect) =>
    a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
  await until(() => popups.every(({ active }) => active));
  let frames = 0;
  // Looks at every frame while both popups are shown, because they move and could cover a number
  // for just a moment.
  for (; popups.every(({ active }) => active); frames++) {
    const [enemy, player] = popups.map(boxes) as [Rect[], Rect[]];
    const numbers = [labelEnemyScore, labelPlayerScore].map(({ node }) => node.worldBox());
    // The rival's popup is compared with the player's as well as with both numbers; for the
    // player's own popup the numbers are then enough.
    expect(enemy.some((part) => [...player, ...numbers].some((other) => touch(part, other)))).toBe(false);
    expect(player.some((part) => numbers.some((other) => touch(part, other)))).toBe(false);
    await advance(1 / 60);
  }
  // The loop has to have run for more than a second; otherwise the checks inside would prove
  // little.
  expect(frames).toBeGreaterThan(60);
});

test('she keeps a face that she has won in a duel, but it scores only if she chooses it there', async () => {
  const [hers, everybodys] = [10003, 10001];
  mgrPlayer._setItemAmount(hers, 1);
  // Stores the face as part of her last outfit, which the duel and the lobby start from.
  const outfit = mgrCosmetic.getLastAvatar();
  outfit.fillByPartIds([hers], true);
  mgrCosmetic.saveLastAvatar(outfit);
  // Gathers the face of each figure under the given view, so figures without one add nothing.
  const facesIn = (view: string) =>
    nodesNamed(`${view}/vAvatar`).flatMap((doll) =>
      doll instanceof vAvatar ? doll.context.structAvatar.getPartId(CPartType.BODY) : [],
    );
  // Her face has to be worth points on this stage, or the test couldn't tell whether they were
  // counted.
  const stage = Object.values(mgrCfg.getDb('stage_db')!).find(
    ({ gradeIds }) => mgrCosmetic.calcPartScore(gradeIds ?? [], hers) > 0,
  )!;
  await duel(stage.id);
  await press('vPkMirrorRoomDialog/CC_buttonReset');
  await press('CC_button2');
  const { enemy, player } = room().scores.totals;
  // After the reset one figure has her face and one the common face, and both totals are equal.
  // The face she brought along therefore gives her no lead.
  expect([facesIn('vPkMirrorRoomDialog').sort(), player]).toEqual([[everybodys, hers], enemy]);
  // Wearing the same face by choice within the duel makes it count.
  room().player.wear(hers);
  expect(room().scores.refresh().player).toBeGreaterThan(enemy);
  room().onTouchButtonSubmit(CLICK);
  await expectOneResult();
  mgrDirector.warpDialogWithEffect('vPkMirrorDialog');
  await until(() => isShown('vPkMirrorDialog/CC_nodeAvatar') && !room());
  await advance(2);
  expect(facesIn('vPkMirrorDialog')).toEqual([hers]);
  await meetOpponent();
  expect(facesIn('vPkMirrorPreviewDialog')).toContain(hers);
});

test('the points that fly up are what the total gains, also when a better part gives way', async () => {
  await duel();
  const { player, scores, sheet, stage } = room();
  const worth = (id: number) => mgrCosmetic.calcPartScore(stage.gradeIds ?? [], id);
  const parts = sheet.listPlayerPart.getDatas().filter(({ id }) => !owned(id));
  // One part she doesn't own and one she does, ordered by what they score on this stage; either of
  // them may be the better one.
  const [best, worst] = [parts[0]!.id, listed(true)!].sort((a, b) => worth(b) - worth(a));
  expect(worth(best!)).toBeGreaterThan(worth(worst!));
  // She gets both parts, so that choosing the worse one starts no trial.
  for (const id of [best!, worst!]) mgrPlayer._setItemAmount(id, 1);
  player.wear(best!);
  // Taken while the better part is worn. If that part scores 500 and the other 300, the popup has
  // to show -200 and the total has to fall by 200.
  const before = scores.refresh().player;
  room().onClickPart(worst!, { x: 0, y: 0 });
  await until(() => isShown('CC_nodePlayerScoreAdd'));
  const shown = Number(textOf('CC_labelPlayerScoreAdd'));
  await nextTurn();
  expect([shown < 0, scores.totals.player - before]).toEqual([true, shown]);
});

test('a reset undresses the player alone', async () => {
  await duel();
  await choose();
  await nextTurn();
  const { player, enemy, scores } = room();
  // Noted before the reset, which must leave the rival's parts and her visibility as they are.
  const hers = enemy.avatar.getUsedPartIds();
  await press('vPkMirrorRoomDialog/CC_buttonReset');
  await press('CC_button2');
  expect(player.avatar.getPartDatas()).toEqual([]);
  expect([enemy.avatar.getUsedPartIds(), enemy.holder.opacity]).toEqual([hers, 255]);
  // The label has to follow the reset too, not just the stored total.
  expect(textOf('CC_labelPlayerScore')).toBe(`${scores.totals.player}`);
});

test('until a trial video has ended her time stands still, and no other part is taken', async () => {
  await duel();
  // Keeps the video unanswered until `answer` is called, so that the state in between can be
  // looked at.
  const { answer } = slowHost();
  const { duel: game } = room();
  const [trial, mine] = [listed(false)!, listed(true)!];
  const say = vi.spyOn(mgrTip, 'showMsgTip');
  room().onClickPart(trial, { x: 0, y: 0 });
  expect(say).not.toHaveBeenCalled();
  // a second finger, before the sign of the video covers the list
  room().onClickPart(mine, { x: 0, y: 0 });
  // If the clock ran on during the video, the 39 seconds below would show in this number or move
  // the turn on.
  const left = game.currTurnLeftTime;
  await advance(39);
  // Still the first turn, the same time left and no part taken: the tap of the second finger has
  // changed nothing.
  expect({ type: game.selectPartTypeIndex, time: game.currTurnLeftTime, part: game.selectedPartId }).toEqual({
    type: 0,
    time: left,
    part: null,
  });
  answer();
  await nextTurn();
  // Only the answer completes the turn, and with the borrowed part, not the one tapped second.
  expect([game.selectPartTypeIndex, room().player.avatar.isPartUsed(trial)]).toEqual([1, true]);
});

test('after the last loan no other part is offered', async () => {
  await duel();
  const { sheet } = room();
  // Two loans are spent, so the one below is the third and last. Afterwards the list must hold no
  // part that she doesn't own.
  sheet.currentTrialedCount = 2;
  const trial = listed(false)!;
  await choose(false);
  await nextTurn();
  expect([sheet.trialingPartDict, listed(false)]).toEqual([{ [trial]: true }, undefined]);
});

test('while an offer lies over the room her first turn waits', async () => {
  setOffer(101, 'vOneGiftDialog');
  await duel();
  await advance(60);
  // A whole minute passes and it is still turn 0.
  expect([isShown('vOneGiftDialog'), room().duel.selectPartTypeIndex]).toEqual([true, 0]);
  await press('vOneGiftDialog/CC_buttonClose');
  await advance(3);
  expect(Number(textOf('CC_labelBackTime'))).toBeGreaterThan(20);
  // Three seconds after the offer has been closed the time is running down again.
  expect(room().duel.currTurnLeftTime).toBeLessThan(29);
});

test('the time of a turn begins only when its parts have their pictures', async () => {
  // Pictures of parts take 40 seconds to arrive, everything else comes at once.
  useNetwork((url) => (url.includes('2d/part/') ? 40 : 0));
  await duel();
  await advance(33);
  // After about 33 seconds of waiting the first turn is still there, because its time hasn't
  // begun.
  expect([room().duel.selectPartTypeIndex, room().duel.isOpen]).toEqual([0, true]);
  // Leads past the 40 seconds, so the pictures are there; from here on 5 seconds have to cost 5.
  await advance(12);
  const left = room().duel.currTurnLeftTime;
  await advance(5);
  expect(left - room().duel.currTurnLeftTime).toBeCloseTo(5);
});

test('the first duel is explained when no offer hides the clock, which stands still until she taps', async () => {
  await playUpTo(10);
  setOffer(101, 'vOneGiftDialog');
  await duel();
  // The offer comes first, and no lesson may run beneath it.
  expect([isShown('vOneGiftDialog'), mgrGuide.isGuiding()]).toEqual([true, false]);
  await press('vOneGiftDialog/CC_buttonClose');
  await advance(0.3);
  expect(lesson()).toEqual(['10', true]);
  const left = room().duel.currTurnLeftTime;
  await advance(60);
  // During the lesson a minute passes without any change in turn or time; the tap then ends it and
  // the clock goes on.
  expect([room().duel.selectPartTypeIndex, room().duel.currTurnLeftTime]).toEqual([0, left]);
  await tap(ANYWHERE);
  await advance(2);
  expect([mgrGuide.isGuiding(), room().duel.currTurnLeftTime < left]).toEqual([false, true]);
});

describe('a finger on the list', () => {
  const cellOf = (bOwned: boolean) => reach(`vPkMirrorRoomDialog.nodePart${listed(bOwned)}`);

  test('a short tap takes the part, also when the page stands still meanwhile', async () => {
    await duel();
    const [id, cell] = [listed(true), cellOf(true)];
    touchDown(0, cell);
    await advance(0.1);
    // The page stands still with the finger down. Only 0.1 seconds pass in frames, so the touch
    // still has to count as a tap and must not open the details.
    sleep(0.6);
    touchUp(0, cell);
    await advance(0.3);
    expect([room().duel.selectedPartId, isShown('vGotItemDialog')]).toEqual([id, false]);
  });

  test('the details of a part close with the turn; a list that has gone opens none', async () => {
    await duel();
    const cell = cellOf(true);
    touchDown(0, cell);
    // Held for 0.8 seconds, the same touch opens the details instead of taking the part.
    await advance(0.8);
    expect(isShown('vGotItemDialog')).toBe(true);
    // Ends the turn at once while the finger is still down.
    room().duel.currTurnLeftTime = 0;
    await until(() => !room().duel.isOpen);
    await advance(5);
    expect(isShown('vGotItemDialog')).toBe(false);
    touchUp(0, cell);

    await nextTurn();
    // the rival has not chosen yet
    vi.spyOn(room().duel, 'enemyChooses').mockReturnValue(undefined);
    await choose();
    await advance(1);
    // Presses where the cell was in the first turn, and for longer than the details need to open.
    // The list has gone after her choice, so nothing may come up.
    touchDown(0, cell);
    await advance(1);
    expect(isShown('vGotItemDialog')).toBe(false);
    touchUp(0, cell);
  });
});

test('a part that can not be tried stays where it is, and the turn goes on', async () => {
  await duel();
  // All three loans are spent, so choosing a part she doesn't own has to be refused.
  room().sheet.currentTrialedCount = 3;
  const say = vi.spyOn(mgrTip, 'showMsgTip');
  await choose(false);
  await advance(0.5);
  expect(say.mock.calls).toEqual([['未解锁哦'], ['暂时不能试用']]);
  // A refused trial must leave the turn open and its clock running.
  expect([room().duel.isOpen, room().duel.bPauseTiming]).toEqual([true, false]);
  // With no video left there is nothing to borrow, and parts she doesn't own leave the list during
  // the turn.
  mgrAd.onMsgSdkAdvValidCount({ video: 0 });
  await advance(0.1);
  expect(listed(false)).toBeUndefined();
});

test('a turn for which she owns nothing is short, and only her rival gets dressed', async () => {
  // Takes all dresses from her before the duel begins, because the length of the first turn
  // depends on what she owns.
  for (const { id, type } of Object.values(mgrCfg.getDb('cosmetic_part_db')!))
    if (type === CPartType.DRESS) mgrPlayer._setItemAmount(id, 0);
  await duel();
  const { player, enemy, duel: game } = room();
  // Such a turn has 10 seconds instead of about 30; half a second has already gone in `duel`.
  expect([game.currTurnLeftTime > 9, game.currTurnLeftTime <= 10]).toEqual([true, true]);
  const own = player.avatar.getUsedPartIds();
  const choice = vi.spyOn(game, 'enemyChooses');
  await nextTurn();
  expect(player.avatar.getUsedPartIds()).toEqual(own);
  // The second argument of the last `enemyChooses` call is the part that the rival has to be
  // wearing now.
  expect(enemy.avatar.getPartId(CPartType.DRESS)).toBe(choice.mock.lastCall![1]);
  expect(game.currTurnLeftTime).toBeGreaterThan(28);
});

test('the start button in the lobby gets its dot back when a ticket has come back', async () => {
  // Without a ticket the dot has to be missing at first, so that its return can be seen.
  mgrPlayer._setItemAmount(TICKET, 0);
  mgrAd.dailyAdSuccessedCountDict.video_pkmirror_time = 99;
  await enterLobby();
  expect(hasDot('vPkMirrorDialog/CC_buttonStart')).toBe(false);
  // The page sleeps long enough for one ticket to come back; the open lobby then has to show the
  // dot by itself.
  sleep(1200);
  await advance(2);
  expect([owned(TICKET), hasDot('vPkMirrorDialog/CC_buttonStart')]).toEqual([1, true]);
});

test('five wins buy a part', async () => {
  const point = Const.ITEM_ID_PKMIRROR_REWARD_PART_POINT;
  const [prize] = mgrCfg.get('pkmirror_config_db', 1).partIds;
  mgrPlayer._setItemAmount(point, 4);
  await enterLobby();
  await press('CC_buttonReward');
  // Four points are one too few: the button takes nothing and gives nothing.
  expect([owned(point), owned(prize)]).toEqual([4, 0]);
  mgrPlayer.addItemAmount(point, 2, '测试');
  await advance(0.1);
  expect(textOf('CC_labelProcessReward')).toBe('6/5');
  await press('CC_buttonReward');
  // 6 points less the price of 5 leave 1, and the label follows at once.
  expect([owned(point), owned(prize), textOf('CC_labelProcessReward')]).toEqual([1, 1, '1/5']);
  await advance(1);
  expect(isShown('vGotItemDialog')).toBe(true);
});
