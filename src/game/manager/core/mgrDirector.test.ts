/*
 * Runs mgrDirector inside a started game and checks how it replaces dialogs, refuses views, queues
 * remote pictures, preloads assets and measures the free height below the canvas. Each test calls
 * startGame first, since dialogs, canvas and picture queue belong to the running game. `advance`
 * then lets time pass, so an expectation placed before it covers what happens within the call
 * itself. Two tests replace the fetch function but hand local addresses on to the one set before.
 * The block at the end is never called and serves the type checker alone.
 */
import { expect, test } from 'vitest';
import { fetchFile, setFetch } from '#engine/assets/download';
import { Node } from '#engine/scene/Node';
import { unchecked } from '#engine/unchecked';
import { advance, expectErrors, startGame } from '#harness/game';
import { DialogBase } from '#zuframework/view/DialogBase';
import { mgrCop } from './mgrCop';
import { mgrDirector } from './mgrDirector';

const ask = (content: string) => mgrDirector.openDialog('vPromptDialog', { content })!;
const open = (name: string) => DialogBase.getDialogReferenceCount(name);

test('one dialog of each name is open: a new one closes the old one', async () => {
  await startGame();
  const first = ask('first');
  await advance(0.5);
  const second = ask('second');
  // No time has passed since the second one opened: its load message makes mgrDirector close the
  // older dialog within the same call. Removal takes longer, hence the wait before `isValid` is
  // read.
  expect([first.bClosing, second.bClosing]).toEqual([true, false]);
  await advance(0.5);
  expect({ first: first.isValid, second: second.isValid, opened: open('vPromptDialog') }).toEqual({
    first: false,
    second: true,
    opened: 1,
  });
  // The first dialog's closing message came after the second had taken over the name. Had it
  // deleted that entry, the third would find nothing to close; comparing uuids in
  // `onMsgDialogClose` prevents this.
  const third = ask('third');
  expect([second.bClosing, third.bClosing]).toEqual([true, false]);

  mgrDirector.openDialog('vDailyQuestDialog');
  await advance(0.5);
  mgrDirector.closeAllDialog();
  await advance(0.1);
  expect(['vPromptDialog', 'vDailyQuestDialog', 'vHudDialog'].map(open)).toEqual([0, 0, 0]);
  expect(mgrDirector.hasOpenDialog()).toBe(false);
});

test('openDialog refuses views that are no dialogs or do not exist', async () => {
  await startGame();
  // This view can be created, but openDialog destroys it again because it is no DialogBase.
  expect(mgrDirector.openDialog(unchecked('vItemIcon'))).toBeNull();
  expectErrors('there is no view vNobody');
  expect(mgrDirector.openDialog(unchecked('vNobody'))).toBeNull();
});

test('remote pictures load one at a time; a failed one goes to the end of the queue and waits longer each time', async () => {
  const { clock } = await startGame();
  const files = fetchFile;
  const asked: [name: string, time: number][] = [];
  let running = 0;
  let most = 0;
  let refusals = 3;
  setFetch(async (url) => {
    if (!url.startsWith('http')) return files(url);
    const name = url.split('/').pop()!;
    asked.push([name, clock.elapsed()]);
    // Counted before the wait, so two requests that overlap would raise `most` to 2.
    most = Math.max(most, ++running);
    await new Promise<void>((done) => void clock.setTimeout(done, 50));
    running--;
    // Only requests for `bad` count down: three fail and the fourth succeeds.
    if (name === 'bad' && refusals-- > 0) throw new Error('refused');
    return new Uint8Array();
  });
  const got: string[] = [];
  const load = (name: string, caller?: Node) =>
    mgrDirector.loadRes(
      `https://pictures.example/${name}`,
      'frame',
      (_error, frame) => frame && got.push(name),
      caller,
    );
  const gone = new Node('gone');
  for (const name of ['bad', 'a', 'b']) load(name);
  // The node must still be valid here, as loadRes notes at this moment that there is a caller. It
  // is gone before its turn comes, so the picture is not even requested.
  load('nobody', gone);
  gone.destroy();
  await advance(0.3);
  // whatever becomes of the time of day
  clock.setWall(0);
  await advance(5);
  expect(got).toEqual(['a', 'b', 'bad']);
  expect(most).toBe(1);
  expect(asked.map(([name]) => name)).toEqual(['bad', 'a', 'b', 'bad', 'bad', 'bad']);
  const times = asked.filter(([name]) => name === 'bad').map(([, time]) => time);
  // Four requests leave three pauses, each of which has to exceed the one before by more than
  // half.
  const pauses = times.slice(1).map((time, i) => time - times[i]!);
  expect(pauses[1]).toBeGreaterThan(1.5 * pauses[0]!);
  expect(pauses[2]).toBeGreaterThan(1.5 * pauses[1]!);
});

test('a callback that throws does not stop other remote pictures', async () => {
  await startGame();
  const files = fetchFile;
  setFetch(async (url) => (url.startsWith('http') ? new Uint8Array() : files(url)));
  expectErrors('broken caller');
  mgrDirector.loadRes('http://pictures.example/a', 'frame', () => {
    throw new Error('broken caller');
  });
  let came = false;
  mgrDirector.loadRes('http://pictures.example/b', 'frame', () => {
    came = true;
  });
  await advance(0.2);
  expect(came).toBe(true);
});

test('preloading calls back at once for what has loaded, else later', async () => {
  await startGame();
  const ready: string[] = [];
  const preload = (path: string) => mgrDirector.preloadRes(path, 'prefab', () => ready.push(path));
  preload('view/dialog/vHudDialog');
  preload('view/dialog/vPromptInputConfirmDialog');
  // The main screen's prefab is ready after the start, so its callback runs inside the call; the
  // other one has to load first.
  expect(ready).toEqual(['view/dialog/vHudDialog']);
  await advance(0.1);
  expect(ready).toHaveLength(2);
});

test.each([
  [900, 2048, 64],
  [1000, 2048, 13],
  [576, 1024, 0],
  [2048, 1536, 0],
])('a screen of %i x %i has room below the canvas when a parameter says so', async (width, height, room) => {
  await startGame({ width, height });
  mgrCop.setRemoteValue('b_surplus_bottom_height', 0);
  // With the parameter at 0 the plain call gives 0, while `bForce` skips the parameter and gives
  // the room itself.
  expect([mgrDirector.getBottomSurplusHeight(), mgrDirector.getBottomSurplusHeight(true)]).toEqual([0, room]);
  mgrCop.setRemoteValue('b_surplus_bottom_height', 1);
  expect(mgrDirector.getBottomSurplusHeight()).toBe(room);
});

// what the types must refuse: `npm run types` tells when they don't
void (() => [
  // @ts-expect-error: there is no such view
  mgrDirector.openDialog('vNobodyDialog'),
  // @ts-expect-error: it is no dialog
  mgrDirector.openDialog('vItemIcon'),
  // @ts-expect-error: it has to be told a step, too
  mgrDirector.createView('vGuideTip', { guideId: 1 }),
  // @ts-expect-error: it can't do without a context
  mgrDirector.createView('vGuideTip'),
  // @ts-expect-error: it reads no such field
  mgrDirector.warpDialogWithEffect('vMallDialog', { tab: 2 }),
]);
