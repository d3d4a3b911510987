/*
 * Plays the game in the harness as a player would, mostly by touches: from the notices through
 * preview, story and dressing room to the result, and on to the next stage. The helpers build on
 * press, which waits until a button can be touched; wear, enterFirstStage, seeResult and
 * workOnToNextStage join such touches into longer stretches. Outcomes are read from the managers,
 * not from the screen alone. The first test also copies the storage at eight moments and starts a
 * new game from each copy.
 */
import { expect, test, vi } from 'vitest';
import { reach } from '#engine/input/reach';
import { CPartType, QuestState } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { mgrDailyQuest } from '#game/manager/quest/mgrDailyQuest';
import chapters from '../content/stages/stages.json';
import type { Device } from './harness/engine';
import { advance, dialogNamed, drag, isShown, startGame, tap, textOf } from './harness/game';
import { BESIDE_BOARD, cellPlace, HER } from './harness/mergeBoard';
import { seeRewards, until } from './harness/player';

const DIAMONDS = 1;
const ANYWHERE = { x: 288, y: 512 };
/** The notice that asks for two shoes. */
const SHOES = 'vDailyQuestListItem24001';
/** What she begins with and the first stage asks for. */
const SUITABLE = [
  'dress/firstsong',
  'hair/bob',
  'hairdeco/firstsong',
  'necklace/candy',
  'socks/slouch',
  'wing/bow',
];

const diamonds = (): number => mgrPlayer.getItemAmount(DIAMONDS);
/**
 * The outfit saved last, which may differ from the one on the avatar in the dressing room until
 * she submits; outfitInRoom reads that other one.
 */
const outfit = (): number[] => mgrCosmetic.getLastAvatar().getUsedPartIds();
const room = () => dialogNamed('vRoomDialog');
const outfitInRoom = (): number[] => room().structAvatar.getUsedPartIds();

/**
 * reach may throw as well as return nothing; both count as not touchable, so that callers can
 * simply ask again.
 */
const canTouch = (name: string): boolean => {
  try {
    return !!reach(name);
  } catch {
    return false;
  }
};

/** Waits for a button as a player does, and touches it. */
const press = async (name: string, patience = 30): Promise<void> => {
  // Looks again every 0.1 seconds, about 300 times with the default patience. When time runs out
  // the tap is still tried, so a missing button shows up there.
  for (let waited = 0; waited < patience && !canTouch(name); waited += 0.1) await advance(0.1);
  await tap(name);
  await advance(0.4);
};

/**
 * Finds the rows by their icon: 'hair/bob' stands for the row whose icon is '2d/part/hair/bob'.
 * The rows come in the order of the names, which lets callers take the first one apart.
 */
const parts = (names: readonly string[]): Row<'cosmetic_part_db'>[] => {
  const rows = Object.values(mgrCfg.getDb('cosmetic_part_db')!);
  return names.map((name) => rows.find(({ icon }) => icon === `2d/part/${name}`)!);
};

/** Shoes and socks share a tab. */
const tabOf = ({ type }: Row<'cosmetic_part_db'>): number =>
  Object.values(mgrCfg.getDb('cosmetic_part_type_db')!).find(
    ({ listOrder, containTypeDict }) => listOrder > 0 && containTypeDict[type],
  )!.id;

const wear = async (part: Row<'cosmetic_part_db'>): Promise<void> => {
  // A part that is already on is left alone, so callers may pass whole lists without knowing what
  // she wears.
  if (room().structAvatar.isPartUsed(part.id)) return;
  // The button carries the id of the tab, which need not be the type of the part.
  await press(`vRoomDialog.nodePartType${tabOf(part)}`);
  await press(`vRoomDialog.nodePart${part.id}`);
  await advance(1);
  await press('CC_nodeAvatarArea');
};

/**
 * Stage 1 has the notice vDailyQuestListItem12101, stage 2 the one that ends in 12102.
 */
const notice = (stageId: number): string => `vDailyQuestListItem${12100 + stageId}`;

const enterFirstStage = async (): Promise<void> => {
  await press('CC_buttonDailyQuest');
  await press(`${notice(1)}/CC_buttonGo`);
  await press('CC_buttonStart');
  await press('CC_buttonSkip');
  await advance(6);
};

/** Goes on from the submitted outfit until the result can be left, without any video. */
const seeResult = async (): Promise<void> => {
  // What comes up in between varies, so each round looks again and answers with cancel before
  // close. That declines whatever is offered.
  while (!canTouch('CC_buttonConfirm') && !canTouch('CC_buttonBack')) {
    await advance(0.5);
    const answer = ['CC_buttonCancel', 'CC_buttonClose'];
    const next = answer.find(canTouch);
    if (next) await press(next);
  }
};

/** Finishes the first group of notices, always where 咕咕 points: merges two shoes and claims all rewards. */
const workOnToNextStage = async (): Promise<void> => {
  // Takes the first two of the cells 1 to 15 that hold a shoe of level 1. With such shoes in cells
  // 3 and 5 it drags 3 onto 5 and gives back the place of 5, where the merged shoe now lies.
  const mergeTwo = async () => {
    const isNew = (n: number) => mgrMerge.getLevelByTypeIndex(CPartType.SHOE, n) === 1;
    const [source, target] = Array.from({ length: 15 }, (_, i) => i + 1).filter(isNew);
    await drag(cellPlace(source!), cellPlace(target!));
    await advance(2);
    return cellPlace(target!);
  };
  await press(`${notice(1)}/CC_buttonReward`);
  await seeRewards();
  // The ids of the guide work as milestones: 4, 5, 6 and 7 must follow each other as the touches
  // do what is asked.
  expect(mgrGuide.activeGuideId).toBe('4');
  await press(`${SHOES}/CC_buttonGo`);
  await advance(3);
  expect(mgrGuide.activeGuideId).toBe('5');
  // a purchase may bring an offer, by chance
  for (const offer of ['luckly_gift', 'luckly_part'])
    mgrCop.setRemoteValue(`ad_video_merge_${offer}_ratio`, 0);
  // One purchase is enough for the first merge, as another new shoe already lies on the board.
  await press('CC_buttonBuy');
  await advance(1);
  const merged = await mergeTwo();
  expect(mgrGuide.activeGuideId).toBe('6');
  await drag(merged, HER);
  await advance(2);
  await tap(ANYWHERE);
  await advance(1);
  // This time both shoes are bought, since the first pair has gone into the merged one.
  for (let i = 0; i < 2; i++) await press('CC_buttonBuy');
  await mergeTwo();
  await tap(BESIDE_BOARD);
  await advance(2);
  expect(mgrGuide.activeGuideId).toBe('7');

  // other modes have tests of their own
  const others = mgrDailyQuest
    .getDailyQuestArr()
    .map(({ id }) => mgrAchievement.getQuestAchievement(id)!)
    .filter(({ state }) => state === QuestState.normal);
  // `others` was filtered before this loop, so it still names the same notices afterwards, and
  // their rewards can be claimed below.
  for (const other of others) other.setState(QuestState.finished);
  await press('CC_buttonDailyQuest');
  await advance(1);
  for (const name of [SHOES, ...others.map(({ id }) => `vDailyQuestListItem${id}`)]) {
    await press(`${name}/CC_buttonReward`);
    await seeRewards();
  }
  await press('vDailyReceivePowerDialog/CC_buttonVideo');
  await advance(2);
  await press(`${notice(2)}/CC_buttonGo`);
};

/** Collects the videos that are offered on the way, except the one for missing points. */
const noteVideoOffers = () => {
  const offered = new Set<string>();
  // The real check is bound before the spy takes its place; looked up later, it would be the mock
  // calling itself.
  const check = mgrAd.isAdEventHasChanceTrigger.bind(mgrAd);
  vi.spyOn(mgrAd, 'isAdEventHasChanceTrigger').mockImplementation((id) => {
    const bNow = check(id);
    // Only a yes is noted, and the answer is passed on unchanged, so watching does not alter the
    // play.
    if (bNow && id !== 'video_per_result_add_score') offered.add(id);
    return bNow;
  });
  return { offered };
};

/** What the device holds when the page is closed at this moment. */
const closedNow = ({ host, storage }: Device): Record<string, string> => {
  // Hiding the page stands for closing it, and showing it at once lets the same game go on. The
  // result is a new object, so later saves do not reach into it.
  host.hide();
  host.show();
  return Object.fromEntries(storage.texts);
};

test('a new player is led to the first stage, dresses for it, passes, and the next one opens', async () => {
  const [first, second] = chapters[0]!.stages;
  const device = await startGame({ guide: true, firstHour: true });
  const { offered } = noteVideoOffers();
  const before = { diamonds: diamonds(), outfit: outfit() };
  // Copies taken before the outfit is submitted must bring back the old state, those taken after
  // it the full reward, with nothing in between.
  const closedBefore: [string, Record<string, string>][] = [];
  const closedAfter: typeof closedBefore = [];

  await advance(2);
  await tap(ANYWHERE);
  await advance(1);
  await press('CC_buttonDailyQuest');
  await advance(1);
  await tap(ANYWHERE);
  await advance(1);
  closedBefore.push(['notices', closedNow(device)]);
  await press(`${notice(1)}/CC_buttonGo`);
  expect(textOf('CC_labelTitle')).toBe(first!.name);
  closedBefore.push(['preview', closedNow(device)]);
  await press('CC_buttonStart');
  await advance(8);
  closedBefore.push(['story', closedNow(device)]);
  await press('CC_buttonSkip');
  await advance(6);

  const [dress, ...others] = parts(SUITABLE);
  await wear(dress!);
  // Putting on the dress has brought guide 3 to step 2; the touch on the target then ends it, and
  // no guide is active while she dresses on.
  expect([mgrGuide.activeGuideId, mgrGuide.activeGuideStep]).toEqual(['3', 2]);
  await press('CC_nodeStageTargetGuide');
  expect(mgrGuide.activeGuideId).toBeNull();
  for (const part of others) {
    // Stops as soon as the bar is full, so not each part of SUITABLE need be worn.
    if (room().progressBarTarget.progress >= 1) break;
    await wear(part);
  }
  await advance(0.5);
  expect(room().progressBarTarget.progress).toBeGreaterThanOrEqual(1);
  // Noted before the submit, because this very outfit must be the saved one afterwards.
  const handedIn = outfitInRoom();
  closedBefore.push(['dressing room', closedNow(device)]);
  await press('CC_buttonSubmit');
  await advance(3);
  // The result is showing but no reward has been closed yet, and still this copy must already hold
  // everything.
  closedAfter.push(['result', closedNow(device)]);
  await until(() => isShown('vGotCoinDialog'));
  closedAfter.push(['diamonds', closedNow(device)]);
  await press('CC_buttonClose');
  closedAfter.push(['part', closedNow(device)]);
  await press('CC_buttonClose');
  await press('CC_buttonBack');
  await advance(4);
  closedAfter.push(['end', closedNow(device)]);
  expect([isShown('vHudDialog'), isShown('vResultDialog')]).toEqual([true, false]);

  const [reward] = parts([first!.reward]);
  // Four values in a fixed order: diamonds, how many of the reward part she owns, the rating of
  // stage 1, and the saved outfit.
  const state = () => [diamonds(), mgrPlayer.getItemAmount(reward!.id), mgrStage.getStageRating(1), outfit()];
  // One stage's diamonds are added once, the part is there once, the rating is 4, and the outfit
  // is the one handed in.
  const after = [before.diamonds + first!.diamonds, 1, 4, handedIn];
  expect(state()).toEqual(after);
  await workOnToNextStage();
  expect(textOf('vPreviewDialog/CC_labelTitle')).toBe(second!.name);
  // Nothing on the whole way, the work on the notices included, may have found a chance for a
  // video, apart from the one that noteVideoOffers leaves out.
  expect([...offered]).toEqual([]);

  for (const [screen, storage] of closedBefore) {
    await startGame({ storage });
    // The name of the screen stands on both sides only to tell, when this fails, which copy it
    // was. Before the submit there is no reward part and no rating, hence the two zeros.
    expect([screen, ...state()]).toEqual([screen, before.diamonds, 0, 0, before.outfit]);
  }
  for (const [screen, storage] of closedAfter) {
    await startGame({ storage });
    expect([screen, ...state()]).toEqual([screen, ...after]);
  }
});

test('a bad outfit fails with grace: a hint, nothing lost, and another try that passes', async () => {
  const [first] = chapters[0]!.stages;
  await startGame();
  await advance(2);
  const before = diamonds();
  await enterFirstStage();
  // The keys of a dictionary are strings, while the lists of worn parts hold numbers; without
  // Number the toContain below would not match.
  const lent = Number(
    Object.keys(room().trialStandbyPartDict).find(
      (id) => mgrCfg.get('cosmetic_part_db', id).type === CPartType.GLOVES,
    ),
  );
  // Chosen directly and not by touch, so the way a part gets lent plays no role here.
  room().selectPart(lent);
  await advance(1);
  expect(outfitInRoom()).toContain(lent);
  await press('CC_buttonSubmit');
  await seeResult();
  expect(textOf('CC_labelHint')).toBe(first!.hint);
  // A failed try still leaves a rating of 1, so the rating alone does not tell that a stage was
  // passed; the lock on stage 2 does.
  expect({
    diamonds: diamonds(),
    rating: mgrStage.getStageRating(1),
    unlocked: mgrStage.isStageUnlocked(2),
  }).toEqual({ diamonds: before, rating: 1, unlocked: false });

  await press('CC_buttonRetry');
  await advance(6);
  expect(isShown('vResultDialog')).toBe(false);
  // what a video has lent her stays for all tries
  expect(outfitInRoom()).toContain(lent);
  for (const part of parts(SUITABLE)) await wear(part);
  await press('CC_buttonSubmit');
  await seeResult();
  // The diamonds are counted from before the first try, so this also shows that the failed one
  // paid nothing.
  expect([diamonds(), mgrStage.isStageUnlocked(2)]).toEqual([before + first!.diamonds, true]);
});

test('leaving free dress keeps her old outfit, submitting there keeps the new one', async () => {
  await startGame();
  await advance(2);
  const before = outfit();
  const [dress] = parts(SUITABLE);
  await press('CC_buttonFreeDress');
  await advance(6);
  await wear(dress!);
  await press('CC_buttonBack');
  await press('CC_button2');
  await advance(5);
  // Waiting for the room to be gone comes first in the pair, as the saved outfit means little
  // while she is still dressing.
  expect([isShown('vRoomDialog'), outfit()]).toEqual([false, before]);

  await press('CC_buttonFreeDress');
  await advance(6);
  await wear(dress!);
  await press('CC_buttonSubmit');
  await press('CC_button2');
  await advance(5);
  expect([isShown('vRoomDialog'), outfit().includes(dress!.id)]).toEqual([false, true]);
});

test('lent clothes come home with her; the next dressing room takes them back, and says so', async () => {
  await startGame();
  await advance(2);
  const lendable = () =>
    Object.keys(room().trialStandbyPartDict)
      .map((id) => mgrCfg.get('cosmetic_part_db', id))
      .find(({ type }) => type === CPartType.NECKLACE)!;
  const [own] = parts(['necklace/candy']);
  // These are functions because `lendable` looks into the room, which is open only once the loop
  // has entered it. Her own necklace goes first, so that the lent one then takes its place.
  for (const chosen of [() => own!, lendable]) {
    await press('CC_buttonFreeDress');
    await advance(6);
    const { id } = chosen();
    room().selectPart(id);
    await advance(1);
    await press('CC_buttonSubmit');
    await press('CC_button2');
    await until(() => isShown('vHudDialog') && !isShown('vRoomDialog'));
    await advance(5);
    // Checked on the avatar of the main screen, and in the second round this is the lent necklace.
    expect(dialogNamed('vHudDialog').structAvatar.getUsedPartIds()).toContain(id);
  }
  await press('CC_buttonFreeDress');
  await until(() => isShown('vMsgTip'));
  // The room opens with her own necklace on again, the one from the first round, in place of the
  // lent one.
  expect(outfitInRoom()).toContain(own!.id);
});
