/*
 * Presses the cheat keys in a started game and checks what they leave behind: messages, item
 * amounts, room states and open dialogs. The helper type sends key events through the engine's
 * keys, so the tests cover the path from the listener in mgrDebug to the entry in the cheat map.
 * The game is started anew and the list of heard messages emptied before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { systemEvents } from '#engine/events';
import { keys } from '#engine/input/keys';
import type { vPromptInputConfirmDialog } from '#game/view/dialog/core/vPromptInputConfirmDialog';
import { advance, hold, isShown, openDialog, startGame } from '#harness/game';
import { DialogBase } from '#zuframework/view/DialogBase';
import { mgrAd } from '../ad/mgrAd';
import { E_PLAYER_BOX_STATE, mgrOfflinePvp } from '../contest/mgrOfflinePvp';
import { mgrGuide } from '../core/mgrGuide';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrTip } from '../core/mgrTip';
import { mgrCosmetic } from '../dress/mgrCosmetic';
import { mgrDebug } from './mgrDebug';

const MODIFIERS: Record<string, number> = { shift: 16, ctrl: 17, alt: 18 };
let heard: string[];

/** "ctrl_g" holds ctrl, presses g and lets go. */
const type = async (desc: string): Promise<void> => {
  const names = desc.split('_');
  // A name that is no modifier gives the code of its upper-case character: "g" becomes 71 and "3"
  // becomes 51.
  const codes = names.map((name) => MODIFIERS[name] ?? name.toUpperCase().charCodeAt(0));
  for (const code of codes) keys.down(code);
  // Released in reverse, so the modifiers stay held until the key itself is up.
  for (const code of codes.reverse()) keys.up(code);
  await advance(0.1);
};

beforeEach(async () => {
  await startGame();
  heard = [];
  systemEvents.on('MSG_DEBUG_KEY_DOWN', ({ keyDesc }) => heard.push(keyDesc));
});

test('a key runs its cheat, then sends a message with the held modifiers', async () => {
  mgrGuide.bDebugCloseGuide = false;
  const cancel = vi.spyOn(mgrGuide, '_debugCancelDebug');
  await type('ctrl');
  // A modifier alone only sets its flag and sends no message.
  expect(heard).toEqual([]);
  for (const desc of ['ctrl_g', 'ctrl_alt_z', 'ctrl_shift_g', 'shift_m']) await type(desc);
  expect(heard).toEqual(['ctrl_g', 'ctrl_alt_z', 'ctrl_shift_g', 'shift_m']);
  // Cheats need the exact description: ctrl_shift_g does not count as ctrl_g, nor shift_m as m.
  // The message goes out even for ctrl_alt_z, which has no cheat.
  expect([cancel.mock.calls.length, mgrDebug.bUnlockAll]).toEqual([1, false]);

  // A part that she does not own, so that only the flag can unlock it.
  const part = Number(mgrPlayer.getUnownPartIds()[0]);
  expect(mgrCosmetic.isPartUnlocked(part)).toBe(false);
  await type('m');
  expect(mgrCosmetic.isPartUnlocked(part)).toBe(true);
});

test('cheat keys are off while a text is typed, and for players; the debug dialog switches them on', async () => {
  const prompt = await openDialog<vPromptInputConfirmDialog>('vPromptInputConfirmDialog');
  const { x, y } = prompt.editboxInput.node.toWorld();
  // Touching the input field starts the typing during which "m" must stay unheard.
  await hold({ x, y }, 0.05);
  await type('m');
  prompt.closeDialog(true);
  await advance(0.1);
  mgrDebug.bDeveloperMode = false;
  await type('m');
  // Covers both presses so far, the one while typing and the one with developer mode off.
  expect([heard, mgrDebug.bUnlockAll]).toEqual([[], false]);
  await openDialog('vDebugInfoDialog');
  await type('m');
  expect([heard, mgrDebug.bUnlockAll]).toEqual([['m'], true]);
});

test('cheat keys for items and videos', async () => {
  // Returns the difference, so the amount at the start does not matter.
  const gained = async (desc: string, id: number) => {
    const before = mgrPlayer.getItemAmount(id);
    await type(desc);
    return mgrPlayer.getItemAmount(id) - before;
  };
  expect([await gained('a', 17), await gained('j', 12)]).toEqual([100, 1]);

  // Fixed contents make the gain of item 2 predictable.
  vi.spyOn(mgrPlayer, 'openItemBox').mockReturnValue([
    [2, 30],
    [1, 4],
  ]);
  const tip = vi.spyOn(mgrTip, 'addGotItemTip').mockImplementation(() => {});
  expect(await gained('d', 2)).toBe(30);
  expect(tip.mock.calls).toEqual([
    [2, 30],
    [1, 4],
  ]);
  // The age must stay the same for "w", which only works out the rewards, and grow for "x", which
  // also receives them.
  const age = mgrPlayer.getItemChangedAge();
  await type('w');
  expect(mgrPlayer.getItemChangedAge()).toBe(age);
  await type('x');
  expect(mgrPlayer.getItemChangedAge()).toBeGreaterThan(age);

  // Without videos at the start, the zero after "v" would prove nothing.
  expect(mgrAd.AD_VIDEO_VALID_COUNT).toBeGreaterThan(0);
  await type('v');
  expect(mgrAd.AD_VIDEO_VALID_COUNT).toBe(0);
});

test('a digit starts a show in its live room; ctrl unlocks the room, alt takes the reward', async () => {
  const { locked, ready, showing, end, cd } = E_PLAYER_BOX_STATE;
  const state = () => mgrOfflinePvp.getBox(3)!.state;
  const seen = [state()];
  const log = vi.spyOn(console, 'log');
  for (const desc of ['3', 'ctrl_3', '3']) {
    await type(desc);
    seen.push(state());
  }
  // The first "3" changes nothing, because a locked room cannot start a show; after ctrl_3 the
  // same key works.
  expect(seen).toEqual([locked, locked, ready, showing]);
  await type('b');
  // The spy hears other logs too, so only report lines are kept: six rooms and the ranking make 7,
  // and index 2 is room 3.
  const lines = log.mock.calls.map(([line]) => String(line)).filter((line) => /^(直播间|排行榜)/.test(line));
  expect(lines).toHaveLength(7);
  expect(lines[2]).toMatch(/^直播间3：直播中。得分：\d+\/\d+，剩余时间：\d+秒，套装：.+/);
  // Moves the start back past the whole duration, so the show is over without waiting.
  mgrOfflinePvp.getBox(3)!.beginTime -= mgrOfflinePvp.SHOWING_DURATION + 1;
  mgrOfflinePvp.refreshBoxState();
  expect(state()).toBe(end);
  await type('alt_3');
  expect([cd, ready]).toContain(state());
});

test.each([
  ['e', 'vSuitCollectionTipDialog'],
  ['l', 'vPkMirrorShareDialog'],
  ['t', 'vPkMirrorActivityResultDialog'],
  ['u', 'vPreviewDialog'],
])('%s opens %s', async (desc, dialog) => {
  // Makes sure that the dialog seen later was opened by the key.
  expect(DialogBase.getDialogReferenceCount(dialog)).toBe(0);
  await type(desc);
  await advance(1);
  expect(isShown(dialog)).toBe(true);
});
