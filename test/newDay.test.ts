/*
 * Compares two ways to reach the same screen on a new day: opened before midnight and left open,
 * or opened after it. Each way starts its own game at the same late hour, with fixed chance and a
 * day that is used up, and then records the texts of the screen and the effect of every button
 * within reach. A screen that still holds on to yesterday shows up as a difference between the two
 * records. Spies catch the effects, so a tap can't lead away from the screen under test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { isInReach, nodesNamed } from '#engine/input/reach';
import type { Node } from '#engine/scene/Node';
import { setChance } from '#engine/time/chance';
import { Label } from '#engine/ui/Label';
import { unchecked } from '#engine/unchecked';
import { Const, QuestState } from '#game/Const';
import { mgrJigsaw } from '#game/manager/activity/mgrJigsaw';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrOfflineCollection } from '#game/manager/contest/mgrOfflineCollection';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { mgrCardLottery } from '#game/manager/quest/mgrCardLottery';
import { mgrOpNcov } from '#game/manager/quest/mgrOpNcov';
import { mgrSign } from '#game/manager/quest/mgrSign';
import { mgrOfflineSGGame } from '#game/manager/smallgame/mgrOfflineSGGame';
import { ScleableButton } from '#zuframework/component/ScleableButton';
import { DialogBase } from '#zuframework/view/DialogBase';
import { advance, startGame, tap } from './harness/game';

// Also clears the spies when a test fails halfway, before play could restore them.
afterEach(() => vi.restoreAllMocks());

/** Just before midnight on a Saturday: the day, the week and the season of all boards end. */
const LATE = new Date(2026, 6, 4, 23, 59, 30);

/** On these screens people and offers stay as long as they are open, so their texts may differ. */
const KEEP_THEIR_TEXTS = ['vPkMirrorPreviewDialog', 'vPvpPkDialog', 'vPvpDailyRewardDialog'];

/** The player has done all that a day allows, and hasn't claimed her tasks. */
const useUpToday = (): void => {
  mgrPlayer.setName('小汐');
  mgrPlayer.addItemAmount(Const.ITEM_ID_RMB, 9999);
  for (let n = 0; n < 3; n++) mgrCardLottery.receiveNormalReward([]);
  // Adds the negative of what is left: with 4 remaining it adds -4, which leaves zero.
  mgrJigsaw.addRemaintCount(-mgrJigsaw.getRemaintCount());
  for (let n = 0; n < 9; n++) mgrPlayer.markJoinHallowmasGames();
  // The empty body is intended: signing happens in the condition, and the first sign-in that
  // doesn't succeed ends the loop.
  while (mgrSign.sign(mgrSign.getSignDay()).bSuccessd);
  mgrOpNcov.tryReceive();
  mgrCfg.forDb('ad_event_db', (id) => {
    mgrAd.dailyAdSuccessedCountDict[id] = 99;
  });
  // Finished but not claimed, so the tasks still have something to lose or to keep at midnight.
  for (const task of Object.values(mgrAchievement.getLotteryQuestAchievementDatas()))
    task.setState(QuestState.finished);
  mgrPkMirror.replacePlayerData('', 1, 3);
  mgrOfflineCollection.updatePlayerCollection();
  mgrOfflineSGGame.updatePlayerSGGame();
  for (const row of mgrOfflinePvp.state.pvpDatas) row.giftCount = 3;
};

/** All texts of a screen, without the times on its clocks. */
const textsOf = (screen: Node): string[] =>
  screen
    .getComponentsInChildren(Label)
    .filter(({ node }) => node.activeInScene)
    .map(({ string }) => string.replace(/\d+:[\d:]+/, ''));

/** What each button of the screen does when it is tapped. Nothing of it leads away from the screen. */
const tapAll = async (screen: DialogBase): Promise<string[]> => {
  // Replaced for each button. The spies write to whatever set is current, so an effect that comes
  // later than the wait after a tap is booked to the next button.
  let answers = new Set<string>();
  const note = (answer: string) => (what?: unknown) => {
    answers.add(typeof what === 'string' ? `${answer} ${what}` : answer);
    return null as never;
  };
  for (const way of ['openDialog', 'warpDialogWithEffect', 'warpDialogWithSmallEffect'] as const)
    vi.spyOn(mgrDirector, way).mockImplementation(note('leads to'));
  vi.spyOn(screen, 'closeDialog').mockImplementation(note('closes'));
  vi.spyOn(mgrTip, 'showMsgTip').mockImplementation(note('says'));
  // The wrapper drops the arguments, so that it is noted that something is paid, but not what.
  vi.spyOn(mgrTip, 'addGotItemTip').mockImplementation(() => note('pays')());
  vi.spyOn(mgrAd, 'triggerAdEvent').mockImplementation(note('shows'));
  const done: string[] = [];
  for (const { node } of screen.getComponentsInChildren(ScleableButton)) {
    // Covered or hidden buttons are passed over, as the player couldn't tap them either.
    if (!isInReach(node)) continue;
    answers = new Set();
    const before = textsOf(screen);
    await tap(node);
    await advance(0.7);
    // Both lists are joined to strings, because two arrays are never equal by `!==`. Clock times
    // are already cut out, so a running countdown doesn't count as a change.
    if (`${textsOf(screen)}` !== `${before}`) note('changes')();
    // A button without any effect still gets its line, with nothing after the colon, so a dead
    // button differs from one that works.
    done.push(`${node.name}: ${[...answers].join(', ')}`);
  }
  return done;
};

// The second entry is the context for screens that can't be opened without one.
test.each<[name: string, context?: object]>([
  ['vHudDialog'],
  ['vDailyTaskDialog'],
  ['vDailyQuestDialog'],
  ['vSignDialog'],
  ['vCardLotteryDialog'],
  ['vOpNcovTipDialog'],
  ['vJigsawDialog'],
  ['vOpHallowmasGameConfirmDialog'],
  ['vOpHallowmasGameFailDialog'],
  ['vSmallGameMainDialog'],
  ['vSmallGamePreviewDialog', { gameId: 1 }],
  ['vSmallGameRankDialog'],
  ['vPkMirrorDialog'],
  ['vPkMirrorPreviewDialog'],
  ['vHudRankDialog'],
  ['vPvpListDialog'],
  ['vPvpBoxListDialog'],
  ['vPvpPkDialog'],
  ['vPvpDailyRewardDialog'],
  ['vMallDialog'],
  ['vShopDialog'],
  ['vWelfareDialog'],
  ['vConcertAdDialog'],
])('%s open over midnight does all that it does when opened today', async (name, context) => {
  const play = async (bOverMidnight: boolean) => {
    await startGame({ time: LATE });
    // chance decides the same on both ways
    setChance(() => 0);
    useUpToday();
    const open = async () => {
      // The main screen is there from the start and needs no opening.
      if (name !== 'vHudDialog') mgrDirector.openDialog(unchecked(name), context);
      await advance(15);
    };
    // Both ways spend 15 seconds here and 15 more below, which use up the 30 seconds before
    // midnight. The one opens its screen at the beginning of this span, the other after its end.
    if (bOverMidnight) await open();
    else await advance(15);
    await advance(15);
    if (!bOverMidnight) await open();
    // Other nodes may bear the same name, so the dialog itself is looked for.
    const screen = nodesNamed(name).find((node) => node instanceof DialogBase) as DialogBase;
    const texts = KEEP_THEIR_TEXTS.includes(name) ? [] : textsOf(screen);
    const shown = { texts, buttons: await tapAll(screen) };
    // The second run needs the real methods again to open its screen.
    vi.restoreAllMocks();
    return shown;
  };
  // The runs follow one another, which they must, since both use the same managers.
  const [open, today] = [await play(true), await play(false)];
  expect(open).toEqual(today);
});
