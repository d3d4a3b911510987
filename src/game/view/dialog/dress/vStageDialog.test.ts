/*
 * Plays the stage map from the outside: a game is started, stages are passed directly through
 * mgrStage, and taps on named nodes are followed by advance, which lets delays and fades run. The
 * checks read titles, arrows and cells from the running scene. Chapter names and stage ids come
 * from the content JSON, so a change there can change what is expected here. The numbers given to
 * advance matter wherever a test depends on the map being busy or idle.
 */
import { expect, test, vi } from 'vitest';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { vStageNode } from '#game/view/node/dress/vStageNode';
import { advance, dialogNamed, isShown, press, startGame, tap, textOf } from '#harness/game';
import { seeRewards } from '#harness/player';
import chapters from '../../../../../content/stages/stages.json';

const [first, second] = chapters;

const canvas = () => mgrDirector.getRunningSceneCanvas();
const cells = (): vStageNode[] => [...canvas().descendants()].filter((node) => node instanceof vStageNode);
/**
 * Finds only cells that are on the canvas now. For a stage of another page there is none, and a
 * tap on it fails in toWorld.
 */
const cell = (stageId: number) => cells().find(({ context }) => context.stageId === stageId)!;
const tapStage = async (stageId: number): Promise<void> => {
  await tap(cell(stageId).toWorld());
  await advance(0.6);
};
const arrows = () => ['CC_buttonPrevious', 'CC_buttonNext'].map(isShown);
const title = () => textOf('vStageDialog/CC_labelChapterTitle');

const pass = (...stageIds: number[]): void => {
  for (const id of stageIds) mgrStage.finishStage(id, 10_000);
};

const openMap = async (): Promise<void> => {
  // The map waits 0.3 before it builds and 0.3 more before a page counts as ready; 4 leaves plenty
  // for both and for the fades.
  mgrDirector.warpDialogWithEffect('vStageDialog');
  await advance(4);
};

test('the details of a prize lead to the map, which leads over its pages to a stage and its story', async () => {
  await startGame();
  // With stages 1 to 5 passed the map opens on the second chapter, whose first stage is 6, so both
  // arrows show.
  pass(1, 2, 3, 4, 5);
  const prizes = Object.values(mgrCfg.getDb('stage_db')!).map(({ firstRewardPartId }) => firstRewardPartId);
  const showJump = 'vStageDialog';
  // Takes the first prize whose details offer a jump to the map, so no part id is fixed here.
  const prize = prizes.find((id) => mgrCfg.get('cosmetic_part_db', id, 'gotJumpViewName') === showJump);
  mgrTip.showItemDetailDialog(prize!, 1, { showJump });
  await advance(1);
  await tap('CC_buttonJumpDialog');
  await advance(6);
  // first come the rewards that the passed stages still owe her
  await seeRewards();

  const suitTip = 'vStageDialog/CC_nodeSuitTip';
  expect([title(), cells().length, arrows()]).toEqual([second!.name, second!.stages.length, [true, true]]);
  expect(isShown(suitTip)).toBe(true);
  await press('CC_buttonPrevious');
  await advance(1);
  expect([title(), cells()[0]!.context.stageId, arrows()]).toEqual([first!.name, 1, [false, true]]);
  // nothing is left to win here
  expect(isShown(suitTip)).toBe(false);
  await press('CC_buttonGate');
  await advance(1);
  // Stage 7 is still locked, because 6 hasn't been passed; a tip appears instead of the preview.
  await tapStage(7);
  expect([isShown('vPreviewDialog'), textOf('vMsgTip/CC_labelContent')]).toEqual([false, '关卡未解锁']);
  await tapStage(6);
  // Passed while its preview is open, which unlocks stage 7 for the second half of the test.
  pass(6);
  expect(textOf('vPreviewDialog/CC_labelTitle')).toBe(second!.stages[0]!.name);
  await press('CC_buttonStart');
  await press('CC_buttonSkip');
  await advance(5);
  expect(dialogNamed('vRoomDialog').stage.id).toBe(6);
  expect(isShown('vStageDialog')).toBe(false);

  await openMap();
  await tapStage(7);
  await press('CC_buttonStart');
  expect(isShown('vStoryDialog')).toBe(true);
  await press('CC_buttonSkip');
  await advance(5);
  expect(dialogNamed('vRoomDialog').stage.id).toBe(7);
});

test('the map shows how far she is; a passed stage can tell its story again', async () => {
  const { host } = await startGame();
  pass(1);
  await openMap();
  const look = (stageId: number) => {
    // The order of the four flags is the order of the columns below: stage 1 is passed, 2 is the
    // current one, 3 is locked.
    const { nodeUnlockedFlag, nodeBgCurrent, nodeLockFlag, spriteIcon } = cell(stageId);
    return [nodeUnlockedFlag, nodeBgCurrent, nodeLockFlag, spriteIcon.node].map(({ active }) => active);
  };
  expect([1, 2, 3].map(look)).toEqual([
    [true, false, false, false],
    [false, true, false, true],
    [false, false, true, true],
  ]);
  await tapStage(1);
  expect(isShown('vPreviewDialog')).toBe(false);
  // Remembered to check at the end that the map's music is back after the story has played sound
  // 3.
  const music = mgrSound.getPlayingMusicSoundId();
  await press('CC_button2');
  expect([isShown('vStoryDialog'), mgrSound.getPlayingMusicSoundId()]).toEqual([true, 3]);
  host.events.emit('back');
  await advance(0.6);
  expect([textOf('vMsgTip/CC_labelContent'), isShown('vStageDialog')]).toEqual(['回顾完毕', true]);
  expect(mgrSound.getPlayingMusicSoundId()).toBe(music);
  await press('CC_buttonBack');
  await advance(4);
  expect([isShown('vStageDialog'), isShown('vHudDialog')]).toEqual([false, true]);
});

test('a tap on the gate before the first page has come turns nothing', async () => {
  await startGame();
  await advance(2);
  mgrDirector.openDialog('vStageDialog');
  // Half of the 0.3 that the map waits before building, so no chapter is chosen yet when the gate
  // is tapped and the tap must be ignored.
  await advance(0.15);
  await tap('CC_buttonGate');
  await advance(2);
  expect(title()).toBe(first!.name);
});

test('while the page turns no stage opens; the last page has no next one', async () => {
  await startGame();
  pass(...chapters.flatMap(({ stages }) => stages.map(({ id }) => id)));
  await openMap();
  expect([title(), arrows()]).toEqual([chapters.at(-1)!.name, [true, false]]);
  const last = cell(30);
  expect([last.nodeUnlockedFlag.active, last.nodeBgCurrent.active]).toEqual([true, false]);
  // Starts a fade of 0.3, and the next tap lands while it runs. Stage 30 is passed, so on a
  // resting page that tap would open the question about the recap.
  await tap('CC_buttonPrevious');
  await tapStage(30);
  expect(isShown('vPromptDialog')).toBe(false);
});

test('the map offers one gift at a time, as long as it can be bought', async () => {
  await startGame();
  // Holds the ids that can still be bought: the spy answers true for them, and deleting one makes
  // it answer false.
  const sold = new Set<unknown>([101, 105]);
  vi.spyOn(mgrShop, 'isShopItemCanBuy').mockImplementation((id) => sold.has(id));
  await openMap();
  const gifts = () => ['CC_buttonOneGift', 'CC_buttonDiamondGift'].map(isShown);
  expect(gifts()).toEqual([true, false]);
  for (const [id, left] of [
    [101, [false, true]],
    [105, [false, false]],
  ] as const) {
    // Must come before the message, since the map asks the shop again as soon as the message
    // arrives. Without 101 the diamond gift takes over; without 105 neither is left.
    sold.delete(id);
    mgrShop.sendMsg('MSG_ITEM_BUY_SUCCESSED', { shopId: id });
    expect(gifts()).toEqual(left);
  }
});
