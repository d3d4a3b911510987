/*
 * Plays the dressing room through taps and touches and then reads the outcome from the room's
 * fields, the managers and the open dialogs. Every test starts a game of its own, mostly through
 * enter, and lets game time pass with advance, since flights, panels and dialogs need time before
 * a check makes sense. Parts are reached through the list of a tab, so openTab comes before
 * tapPart and before listed or offered. Some tests also set counters, ownership or the network by
 * hand to reach a limit quickly.
 */
import { beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { reach } from '#engine/input/reach';
import { touchCancel, touchDown, touchMove, touchUp } from '#engine/input/touch';
import { CPartType } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrDebug } from '#game/manager/dev/mgrDebug';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { slowHost } from '#harness/ads';
import { advance, dialogNamed, drag, startGame, tap, textOf } from '#harness/game';
import { find } from '#harness/look';
import { useNetwork } from '#harness/network';
import { isOpen, startAgain } from '#harness/player';
import { pickTrialParts } from './room/trialParts';

const { BODY, DRESS, HAIR, SHOE, SOCK } = CPartType;
/**
 * What she wears as a dress in a new game. GUIDE_DRESS is already hers, so putting it on needs no
 * loan.
 */
const SHIRT = 12001;
const GUIDE_DRESS = 12036;

/**
 * Looks the dialog up at each call, so the helpers built on it also work after one room has been
 * left and another entered.
 */
const room = () => dialogNamed('vRoomDialog');
const tab = (type: CPartType) => `vRoomDialog.nodePartType${type}`;
const part = (id: number) => `vRoomDialog.nodePart${id}`;
const worn = (type: CPartType) => room().structAvatar.getPartId(type);
const listed = (): number[] =>
  room()
    .listPart.getDatas()
    .map(({ id }) => id);
/**
 * The first listed part she does not own, which can only be there to be borrowed. Despite the
 * exclamation mark it is undefined when there is none, and one test below relies on that.
 */
const offered = (): number => listed().find((id) => !mgrPlayer.getItemAmount(id))!;

const enter = async (stageId: number): Promise<void> => {
  await startGame();
  mgrStage.beginStage(stageId, { bRetry: true });
  await advance(5);
};

const openTab = async (type: CPartType): Promise<void> => {
  await tap(tab(type));
  await advance(1);
};

/**
 * The wait outlasts the flight of the part: it is still in the air after 0.3 and worn after 1.2,
 * as the test of free dress shows.
 */
const tapPart = async (id: number): Promise<void> => {
  await tap(part(id));
  await advance(1.2);
};

test('the icons of a stage say what they mean; whoever leaves is asked, and is back at the notices', async () => {
  await enter(1);
  await tap('names');
  // The expected text is put together from the tables, so renaming a tag there does not break the
  // test.
  const names = mgrCfg
    .get('stage_db', 1)!
    .gradeIds.map((id) => mgrCfg.get('cosmetic_subject_tag_db', id, 'name'));
  expect(textOf('vMsgTip/CC_labelContent')).toBe(names.join(' · '));
  await tap('CC_buttonBack');
  await advance(1);
  await tap('CC_button2');
  await advance(6);
  expect([isOpen('vRoomDialog'), isOpen('vDailyQuestDialog')]).toEqual([false, true]);
});

test('free dress: choosing, looking at and borrowing clothes; the main screen shows the result', async () => {
  const device = await startGame();
  await advance(3);
  await tap('CC_buttonFreeDress');
  await advance(5);
  expect({ stage: room().stage.id, type: room().selectedPartType, title: room().labelTitle.string }).toEqual({
    stage: 2002,
    type: null,
    title: '自由搭配',
  });
  // No type is chosen yet, and the list of types has to begin at its top.
  expect(room().listType.scrollView!.offset.y).toBe(0);

  await openTab(DRESS);
  expect([room().selectedPartType, listed()[0]]).toEqual([DRESS, GUIDE_DRESS]);
  expect(worn(DRESS)).toBe(SHIRT);
  await tap(part(GUIDE_DRESS));
  // Checked in the middle of the flight: until the part lands, the outfit still has the old dress.
  await advance(0.3);
  expect([worn(DRESS), !!find('flying part')]).toEqual([SHIRT, true]);
  await advance(0.9);
  expect([worn(DRESS), !!find('flying part')]).toEqual([GUIDE_DRESS, false]);
  expect(room().viewAvatar.getPartByType(DRESS)!.partId).toBe(GUIDE_DRESS);

  const lacking = offered();
  // A long press shows the details for as long as the finger stays down. Lifting it closes them
  // and must not count as a tap that chooses the part.
  const finger = reach(part(lacking));
  touchDown(0, finger);
  await advance(1);
  expect(isOpen('vGotItemDialog')).toBe(true);
  touchUp(0, finger);
  await advance(0.5);
  expect([isOpen('vGotItemDialog'), worn(DRESS)]).toEqual([false, GUIDE_DRESS]);

  await tapPart(lacking);
  // Borrowing takes longer than putting on a part of her own. She then wears the dress while still
  // owning 0 of it, and one loan is counted.
  await advance(3);
  expect({
    worn: worn(DRESS),
    trials: room().currentTrialedCount,
    lacking: mgrPlayer.getItemAmount(lacking),
  }).toEqual({ worn: lacking, trials: 1, lacking: 0 });

  await tap('CC_buttonReset');
  await advance(1);
  await tap('CC_button2');
  await advance(1);
  // Resetting takes the borrowed dress off as well and brings back what she came in.
  expect(worn(DRESS)).toBe(SHIRT);

  await tapPart(GUIDE_DRESS);
  await tap('CC_buttonSubmit');
  await advance(1);
  await tap('CC_button2');
  await advance(6);
  expect(isOpen('vRoomDialog')).toBe(false);
  // Finds the main screen anew at each call, because it is asked again after the game has been
  // started a second time.
  const dressAtHome = () => {
    const home = dialogNamed('vHudDialog');
    return home.viewAvatar.getPartByType(DRESS)!.partId;
  };
  expect(dressAtHome()).toBe(GUIDE_DRESS);

  await startAgain(device);
  await advance(3);
  expect(dressAtHome()).toBe(GUIDE_DRESS);
});

test('the lists of types and of parts take turns, and a tap on a worn part takes it off', async () => {
  await startGame();
  // Opened without a stage, the room fills in the stage and the box itself.
  mgrDirector.warpDialogWithEffect('vRoomDialog', {});
  await advance(5);
  const { context, panelType, panelPart } = room();
  expect([context.stageId, context.pvpBoxIndex]).toEqual([2003, 1]);
  // A panel is in view when it stands at its homeX. Exactly one of the two should be there at any
  // of these checks.
  const atHome = () => [panelType, panelPart].map(({ node, homeX }) => node.x === homeX);
  expect(atHome()).toEqual([true, false]);
  await openTab(SHOE);
  expect(atHome()).toEqual([false, true]);

  const [slippers, socks] = [17001, 18001];
  // Shoes and socks share one list, though each keeps its own place in the outfit.
  expect(listed()).toEqual(expect.arrayContaining([slippers, socks]));
  await tapPart(socks);
  expect([worn(SHOE), worn(SOCK)]).toEqual([slippers, socks]);
  await tap(part(socks));
  // Taking a part off needs no flight, so this is checked well before a part that is put on would
  // have landed.
  await advance(0.15);
  expect([worn(SOCK), !!find('flying part')]).toEqual([undefined, false]);
  await advance(1);
  // She has the slippers on already, and a tap leaves them on, whereas the place of the socks
  // became empty.
  await tapPart(slippers);
  expect(worn(SHOE)).toBe(slippers);

  await tap('CC_nodeAvatarArea');
  await advance(1);
  expect(atHome()).toEqual([true, false]);
});

test('a list opens with the recommended parts in sight, even before those she wears', async () => {
  await startGame();
  const [sandals, cherryShoes] = [17002, 17153];
  for (const id of [sandals, cherryShoes, 18002, 18003]) mgrPlayer.addItemAmount(id, 1, '测试');
  mgrStage.beginStage(4, { bRetry: true });
  await advance(5);
  // She wears the sandals before the list opens, so a list that scrolled to the worn part would
  // stop there. The tap on the other pair is the real check, since it has to reach them without
  // scrolling.
  room().selectPart(sandals);
  await openTab(SHOE);
  await tapPart(cherryShoes);
  expect(worn(SHOE)).toBe(cherryShoes);
});

test('once she owns a second face, faces stand in the list of hair, and she keeps the new one', async () => {
  await enter(2002);
  // With no video to be had nothing is lent, so faces cannot get into the list as loans.
  mgrAd.onMsgSdkAdvValidCount({ video: 0 });
  await openTab(HAIR);
  const [first, other] = [10001, 10003];
  expect(listed()).not.toContain(first);
  mgrPlayer.addItemAmount(other, 1, '测试');
  await advance(0.1);
  expect(listed()).toEqual(expect.arrayContaining([first, other]));
  await tapPart(other);
  await tap('CC_buttonSubmit');
  expect(mgrCosmetic.getLastAvatar().getPartId(BODY)).toBe(other);
  // she has it also in the contest, where everybody begins in the same clothes
  mgrStage.beginPvp();
  await advance(5);
  expect(worn(BODY)).toBe(other);
});

describe('the first lesson', () => {
  // Takes the way through the preview, unlike enter, which begins the stage directly.
  const enterFirstStage = async () => {
    mgrDirector.warpDialogWithSmallEffect('vPreviewDialog', { stageId: 1 });
    await advance(1);
    await tap('CC_buttonStart');
    await advance(1);
    await tap('CC_buttonSkip');
    await advance(6);
  };
  const step = () => [mgrGuide.activeGuideId, mgrGuide.activeGuideStep, mgrGuide.bStart];

  beforeEach(async () => {
    await startGame({ guide: true, firstHour: true });
    // Ends whatever the start of the game has begun, so the steps seen below come from the room.
    mgrGuide.cancelGuide();
  });

  test('points at its dress, also among many others', async () => {
    const others = Object.values(mgrCfg.getDb('cosmetic_part_db')!).filter(
      ({ type, id }) => type === DRESS && !mgrPlayer.getItemAmount(id),
    );
    // Eight more dresses make the list long, and the lesson must still find the right one in it.
    for (const { id } of others.slice(0, 8)) mgrPlayer.addItemAmount(id, 1);
    await enterFirstStage();
    await openTab(DRESS);
    expect(step()).toEqual(['3', 0, true]);
    await tapPart(GUIDE_DRESS);
    expect([worn(DRESS), step()]).toEqual([GUIDE_DRESS, ['3', 1, true]]);
  });

  test('does not come in free dress, but waits for its stage', async () => {
    await enterFirstStage();
    mgrStage.beginStage(2002);
    await advance(5);
    await openTab(DRESS);
    expect(mgrGuide.isGuiding()).toBe(false);
    await tap('CC_nodeAvatarArea');
    await advance(1);
    await enterFirstStage();
    // Entering the stage is not enough: the lesson begins when the tab with the dresses is opened.
    expect(mgrGuide.isGuiding()).toBe(false);
    await openTab(DRESS);
    expect(step()).toEqual(['3', 0, true]);
  });

  test('skips its first step when she already wears that dress', async () => {
    const outfit = mgrCosmetic.getLastAvatar();
    // Saved as her last outfit before the stage is entered, so she comes in wearing it and the
    // lesson opens at step 1 instead of 0.
    outfit.fillByPartIds([GUIDE_DRESS], true);
    mgrCosmetic.saveLastAvatar(outfit);
    await enterFirstStage();
    await openTab(DRESS);
    expect([worn(DRESS), step()]).toEqual([GUIDE_DRESS, ['3', 1, true]]);
  });
});

test('she puts on the part that was tapped, also when the list changes under the finger', async () => {
  await enter(2002);
  const dresses = Object.values(mgrCfg.getDb('cosmetic_part_db')!).filter(
    ({ type, id }) => type === DRESS && !mgrPlayer.getItemAmount(id),
  );
  // Sorted by level, so the plainest comes first and the last one is the finest.
  const [plain, ...finer] = dresses.sort((a, b) => a.level - b.level).map(({ id }) => id);
  mgrPlayer.addItemAmount(plain!, 1);
  await openTab(DRESS);
  await tap(part(plain!));
  // Added while the tapped dress is still on its way. The list is filled anew, and a choice kept
  // as a position in it could then mean another part.
  mgrPlayer.addItemAmount(finer.at(-1)!, 1);
  await advance(1.2);
  expect(worn(DRESS)).toBe(plain);
});

test('the target bar fills with what suits the stage', async () => {
  await enter(1);
  const { progressBarTarget: bar, labelTargetScore, stage, nodeStageTarget } = room();
  // Counts the current outfit anew at each call. With 300 points and a target of 1200 the bar
  // would have to stand at 0.25.
  const score = () => mgrCosmetic.calcPartsTotalScore(stage.gradeIds, room().structAvatar.getUsedPartIds());
  expect([nodeStageTarget.active, labelTargetScore.string]).toEqual([true, `${stage.targetScore}`]);
  const before = score();
  expect(bar.progress).toBeCloseTo(before / stage.targetScore);
  await openTab(DRESS);
  await tapPart(GUIDE_DRESS);
  // Makes sure the dress changes the score, as otherwise a bar that never moved would pass too.
  expect(score()).not.toBe(before);
  expect(bar.progress).toBeCloseTo(score() / stage.targetScore);
});

test('a finger that moves away or is cancelled neither opens the details of a part nor chooses it', async () => {
  await enter(2002);
  await openTab(DRESS);
  const point = reach(part(GUIDE_DRESS));
  touchDown(0, point);
  // Too short to open the details. The wait after the cancel is longer than a long press, so a
  // press that went on counting would show itself.
  await advance(0.2);
  touchCancel(0);
  await advance(1);
  expect([isOpen('vGotItemDialog'), worn(DRESS)]).toEqual([false, SHIRT]);
  await drag(point, { x: point.x - 25, y: point.y }, 0.2);
  await advance(1);
  expect([isOpen('vGotItemDialog'), worn(DRESS)]).toEqual([false, SHIRT]);
  touchDown(0, point);
  await advance(0.8);
  expect(isOpen('vGotItemDialog')).toBe(true);
  // Moving 25 units away closes the details again, and lifting the finger back over the part still
  // must not choose it.
  touchMove(0, { x: point.x - 25, y: point.y });
  await advance(0.3);
  expect(isOpen('vGotItemDialog')).toBe(false);
  touchUp(0, point);
  await advance(1);
  expect(worn(DRESS)).toBe(SHIRT);
});

test('a video lends the part that it was asked for', async () => {
  await enter(2002);
  await openTab(DRESS);
  const lacking = offered();
  // A decoy: a loan that went by the last selected part instead of the one asked for would give
  // her this dress.
  room().lastSelectPartId = GUIDE_DRESS;
  const { requests, answer } = slowHost();
  room().trialVideo.ask({ partId: lacking });
  // Asked while the first video is still open, so it must not send a second request or change
  // which part is lent.
  room().trialVideo.ask({ partId: GUIDE_DRESS });
  expect([requests.length, room().trialingPartDict]).toEqual([1, {}]);
  answer();
  expect([worn(DRESS), room().trialingPartDict]).toEqual([lacking, { [lacking]: true }]);
});

// Each row gives the loans of this room and of the day before one more is taken. From 2 to 3 in
// the room, or from 9 to 10 for the day, the offers end. With 2 and 9 afterwards, one other dress
// is still on offer.
test.each([
  ['the room', 2, 0, []],
  ['the day', 0, 9, []],
  ['neither', 1, 8, [DRESS]],
])('after the last loan of %s nothing else is offered', async (_what, lent, watched, types) => {
  await enter(2002);
  await openTab(DRESS);
  room().currentTrialedCount = lent;
  mgrAd.dailyAdSuccessedCountDict.video_room_trail_part = watched;
  const partId = offered();
  room().trialVideo.ask({ partId });
  await advance(1);
  const others = listed().filter((id) => id !== partId && !mgrPlayer.getItemAmount(id));
  expect([worn(DRESS), others.map((id) => mgrCfg.get('cosmetic_part_db', id, 'type'))]).toEqual([
    partId,
    types,
  ]);
});

test('the list follows what she owns and can borrow, and is filled at most once a frame', async () => {
  await enter(2002);
  await openTab(DRESS);
  // Counts how often the list reports that it was filled. The three new dresses arrive in the same
  // frame and may cause only one filling.
  let fills = 0;
  room().script.onListPartLoaded = () => fills++;
  const dresses: number[] = Object.values(mgrCfg.getDb('cosmetic_part_db')!)
    .filter(({ type, id }) => type === DRESS && !mgrPlayer.getItemAmount(id))
    .map(({ id }) => id);
  for (const id of dresses.slice(0, 3)) mgrPlayer.addItemAmount(id, 1, '测试');
  await advance(0.1);
  expect(fills).toBe(1);
  expect(listed()).toEqual(expect.arrayContaining(dresses.slice(0, 3)));

  mgrAd.onMsgSdkAdvValidCount({ video: 0 });
  await advance(0.1);
  expect(offered()).toBeUndefined();
});

test('the score counts up to the target, which then turns gold, and the submit button begins to move', async () => {
  await enter(1);
  await advance(3);
  const { stage, labelOutfitScore, labelTargetScore, nodeSubmit } = room();
  const look = () => [labelOutfitScore.string, labelTargetScore.node.opacity];
  // Read from the label after the counting has ended, so the test does not depend on the value of
  // the first outfit.
  const score = Number(labelOutfitScore.string);
  expect(look()).toEqual([`${score}`, 0]);
  await advance(0.3);
  expect(nodeSubmit.scale).toBe(1);

  // Sets the target to exactly the score she has, so reaching it is enough and no clothes need to
  // be changed. The mock is removed even if a check fails, because the stage must not keep it.
  const target = vi.spyOn(stage, 'targetScore', 'get').mockReturnValue(score);
  onTestFinished(() => target.mockRestore());
  room().updateSubjectScoreInfo();
  // The count is still running here, so the target must not show yet. It is checked again 0.8
  // after the update.
  await advance(0.1);
  expect(labelTargetScore.node.opacity).toBe(0);
  await advance(0.7);
  expect(look()).toEqual([`${score}`, 255]);
  expect(nodeSubmit.scale).not.toBe(1);
});

test('keys that cheat are for developers', async () => {
  await enter(1);
  // The same key is sent twice, and only the mode differs between the two checks.
  mgrDebug.bDeveloperMode = false;
  room().sendMsg('MSG_DEBUG_KEY_DOWN', { keyDesc: 'shift_w' });
  await advance(1);
  expect(isOpen('vResultDialog')).toBe(false);
  mgrDebug.bDeveloperMode = true;
  room().sendMsg('MSG_DEBUG_KEY_DOWN', { keyDesc: 'shift_w' });
  await advance(3);
  expect(isOpen('vResultDialog')).toBe(true);
});

test('up to two parts of a type can be borrowed, first those that suit the stage', async () => {
  await startGame();
  const stage = mgrCfg.get('stage_db', 1);
  // The ids of the stage are turned into numbers first, because includes does not match '5' with
  // 5.
  const suits = (id: number) =>
    mgrCfg
      .get('cosmetic_part_db', id)
      .topSubjectIds.some((tag: number) => stage.gradeIds.map(Number).includes(tag));
  const offers = (banned = {}) =>
    Object.keys(pickTrialParts(stage, banned, 2))
      .map(Number)
      .filter((id) => mgrCfg.get('cosmetic_part_db', id).type === DRESS);
  const lacking: number[] = Object.values(mgrCfg.getDb('cosmetic_part_db')!)
    .filter(({ type, id }) => type === DRESS && !mgrPlayer.getItemAmount(id))
    .map(({ id }) => id);
  // Turns a list of ids into the form that pickTrialParts takes: [5, 7] becomes { 5: true, 7: true
  // }.
  const ban = (ids: number[]) => Object.fromEntries(ids.map((id) => [id, true]));
  const [match, ...matches] = lacking.filter(suits);
  expect(offers().filter(suits)).toHaveLength(2);
  // Only one suitable dress is left, so the second place goes to one that does not suit. With a
  // single dress left at all, the last check expects just that one.
  expect(offers(ban(matches))).toHaveLength(2);
  expect(offers(ban(matches))).toContain(match);
  expect(offers(ban(lacking.slice(1)))).toEqual([lacking[0]]);
});

test('she gets her result although the network has gone while she dressed', async () => {
  await enter(1);
  await advance(6);
  // Cut off only after the room has opened, so what is tested is the way from the room to the
  // result.
  useNetwork(() => null);
  await tap('CC_buttonSubmit');
  await advance(1);
  // the room may still wait for pictures; another tap must not begin anew
  await tap('CC_buttonSubmit').catch(() => {});
  // Leaves ample time for any waiting for pictures to give up. Afterwards the result must stand
  // alone, with the room gone.
  await advance(20);
  expect([isOpen('vRoomDialog'), isOpen('vResultDialog')]).toEqual([false, true]);
});
