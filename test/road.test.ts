import { expect, test } from 'vitest';
import chapters from '../content/stages/stages.json';
import { nodesNamed, reach } from '../src/engine/input/reach';
import type { Row } from '../src/game/manager/core/cfg/CfgParser';
import { mgrCfg } from '../src/game/manager/core/mgrCfg';
import { mgrPlayer } from '../src/game/manager/core/mgrPlayer';
import { mgrCosmetic } from '../src/game/manager/dress/mgrCosmetic';
import { mgrStage } from '../src/game/manager/dress/mgrStage';
import type { vRoomDialog } from '../src/game/view/dialog/dress/vRoomDialog';
import type { Device } from './harness/engine';
import { advance, isShown, startGame, tap, textOf } from './harness/game';

const DIAMONDS = 1;
const ANYWHERE = { x: 288, y: 512 };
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
const outfit = (): number[] => mgrCosmetic.getLastAvatar().getUsedPartIds();
const room = () => nodesNamed('vRoomDialog').at(-1) as vRoomDialog;

const canTouch = (name: string): boolean => {
  try {
    return !!reach(name);
  } catch {
    return false;
  }
};

/** Waits for a button as a player does, and touches it. */
const press = async (name: string, patience = 30): Promise<void> => {
  for (let waited = 0; waited < patience && !canTouch(name); waited += 0.1) await advance(0.1);
  await tap(name);
  await advance(0.4);
};

const parts = (names: readonly string[]): Row[] => {
  const rows = Object.values<Row>(mgrCfg.getDb('cosmetic_part_db')!);
  return names.map((name) => rows.find(({ icon }) => icon === `2d/part/${name}`)!);
};

/** Shoes and socks share a tab. */
const tabOf = ({ type }: Row): number =>
  Object.values<Row>(mgrCfg.getDb('cosmetic_part_type_db')!).find(
    ({ listOrder, containTypeDict }) => listOrder > 0 && containTypeDict[type],
  )!.id;

const wear = async (part: Row): Promise<void> => {
  if (room().structAvatar.isPartUsed(part.id)) return;
  await press(`vRoomDialog.nodePartType${tabOf(part)}`);
  await press(`vRoomDialog.nodePart${part.id}`);
  await advance(1);
  await press('CC_nodeAvatarArea');
};

const enterNextStage = async (): Promise<void> => {
  await press('CC_buttonDailyQuest');
  await press('CC_buttonGo');
  await press('CC_buttonStart');
  await press('CC_buttonSkip');
  await advance(6);
};

/** From the submit to the notices, without any video. */
const seeResult = async (): Promise<void> => {
  await press('CC_buttonClose');
  while (!canTouch('CC_buttonConfirm') && !canTouch('CC_buttonBack')) {
    await advance(0.5);
    const answer = ['CC_buttonCancel', 'CC_buttonClose'];
    const next = answer.find(canTouch);
    if (next) await press(next);
  }
};

/** What the device holds when the page is closed at this moment. */
const closedNow = ({ host, storage }: Device): Record<string, string> => {
  host.hide();
  host.show();
  return Object.fromEntries(storage.texts);
};

test('a new player is led to the first stage, dresses for it, passes, and the next one opens', async () => {
  const [first, second] = chapters[0]!.stages;
  const device = await startGame({ guide: true });
  const before = { diamonds: diamonds(), outfit: outfit() };
  const closedBefore: [string, Record<string, string>][] = [];
  const closedAfter: typeof closedBefore = [];

  await advance(2);
  await tap(ANYWHERE);
  await advance(1);
  await press('CC_buttonDailyQuest');
  await advance(1);
  await tap(ANYWHERE);
  await advance(1);
  expect(textOf('CC_nodeNext/CC_labelName')).toBe(first!.name);
  closedBefore.push(['notices', closedNow(device)]);
  await press('CC_buttonGo');
  expect(textOf('CC_labelTitle')).toBe(first!.name);
  closedBefore.push(['preview', closedNow(device)]);
  await press('CC_buttonStart');
  await advance(8);
  closedBefore.push(['story', closedNow(device)]);
  await press('CC_buttonSkip');
  await advance(6);

  for (const part of parts(SUITABLE)) {
    if (room().progressBarTarget.progress >= 1) break;
    await wear(part);
  }
  await advance(0.5);
  expect(room().progressBarTarget.progress).toBeGreaterThanOrEqual(1);
  const handedIn = room().structAvatar.getUsedPartIds();
  closedBefore.push(['dressing room', closedNow(device)]);
  await press('CC_buttonSubmit');
  closedBefore.push(['offer of more points', closedNow(device)]);
  await press('CC_buttonClose');
  await advance(3);
  closedAfter.push(['result', closedNow(device)]);
  await press('CC_buttonCancel');
  closedAfter.push(['diamonds', closedNow(device)]);
  await press('CC_buttonClose');
  closedAfter.push(['part', closedNow(device)]);
  await press('CC_buttonClose');
  await press('CC_buttonBack');
  await advance(4);
  closedAfter.push(['end', closedNow(device)]);
  expect([isShown('vHudDialog'), isShown('vResultDialog')]).toEqual([true, false]);
  expect(textOf('CC_nodeNext/CC_labelName')).toBe(second!.name);

  const [reward] = parts([first!.reward]);
  const state = () => [diamonds(), mgrPlayer.getItemAmount(reward!.id), mgrStage.getStageRating(1), outfit()];
  const after = [before.diamonds + first!.diamonds, 1, 4, handedIn];
  expect(state()).toEqual(after);

  for (const [screen, storage] of closedBefore) {
    await startGame({ storage });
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
  await enterNextStage();
  await press('CC_buttonSubmit');
  await seeResult();
  expect(textOf('CC_labelHint')).toBe(first!.hint);
  expect([diamonds(), mgrStage.getStageRating(1), mgrStage.isStageUnlocked(2)]).toEqual([before, 1, false]);

  await press('CC_buttonRetry');
  await advance(6);
  expect(isShown('vResultDialog')).toBe(false);
  for (const part of parts(SUITABLE)) await wear(part);
  await press('CC_buttonSubmit');
  await seeResult();
  expect([diamonds(), mgrStage.isStageUnlocked(2)]).toEqual([before + first!.diamonds, true]);
});

test('free dress and back: left without an answer nothing changes, finished it stays', async () => {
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
  expect([isShown('vRoomDialog'), outfit()]).toEqual([false, before]);

  await press('CC_buttonFreeDress');
  await advance(6);
  await wear(dress!);
  await press('CC_buttonSubmit');
  await press('CC_button2');
  await advance(5);
  expect([isShown('vRoomDialog'), outfit().includes(dress!.id)]).toEqual([false, true]);
});
