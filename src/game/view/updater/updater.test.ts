/*
 * Runs whole app starts against a simulated native host and patch server, and checks that the game
 * is reached whatever becomes of the patches. startApp() carries all tests but the last: it
 * launches, waits for the loading page, taps through to the main screen and returns the updater's
 * messages with the time taken. The last test drives vUpdaterSceneBase directly.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { headlessHost } from '#engine/host/headless';
import { setHost } from '#engine/host/host';
import { Const } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import type { Device, Setup } from '#harness/engine';
import { advance, isShown, launchGame, openDialog, startGame, tap } from '#harness/game';
import { type DemoPatch, type DemoProgram, demoPatches, nativeApp } from '#zusdk/modules/zusdkdemo/nativeApp';
import { vLoadingDialog } from '../dialog/core/vLoadingDialog';
import type { vDebugInfoDialog } from '../dialog/dev/vDebugInfoDialog';
import type { UpdaterMsg } from './UpdaterScript';
import { vUpdaterSceneBase } from './vUpdaterSceneBase';

afterEach(() => void vi.restoreAllMocks());

const DESCRIPTION = 'src/patch_info.json';

/** Starts the app and plays on to the main screen. Gives what the loading page was told, and how long the player waited. */
const startApp = async (program: DemoProgram, setup: Setup = {}) => {
  // Spying again on a method that is already spied on gives the same spy with its old calls. A
  // test that starts the app twice would then count two ENTER_NEXT_SCENE, so the calls are
  // cleared.
  const told = vi.spyOn(vLoadingDialog.prototype, 'onUiMsg').mockClear();
  const device = launchGame({
    ...setup,
    prepare(fresh) {
      setup.prepare?.(fresh);
      setHost(headlessHost(nativeApp(program)));
    },
  });
  let seconds = 0;
  // Gives up at 60, so a start that hangs fails the test instead of looping for ever.
  for (; !isShown('CC_nodeMask') && seconds < 60; seconds++) await advance(1);
  await tap('vLoadingDialog/CC_nodeMask');
  await advance(3);
  expect(isShown('CC_nodeHudUI')).toBe(true);
  const messages = told.mock.calls.map(([message]) => message.replace('UPDATER_UI_MSG_', ''));
  expect(messages.filter((message) => message === 'ENTER_NEXT_SCENE')).toHaveLength(1);
  return { device, messages, seconds };
};

// In the last two cases a sound patch comes first, yet the version stays 001: files are applied
// together once every download has passed, so one bad file keeps the good one out as well. The
// silent one may take longest, as the updater waits 10 seconds without progress before it starts
// the game.
test.each<{ name: string; patches: DemoPatch[]; version: string; longest: number }>([
  { name: 'nothing new', patches: [], version: '001', longest: 5 },
  { name: 'two patches', patches: ['sound', 'sound'], version: '003', longest: 8 },
  { name: 'one that needs a new start', patches: ['reboot', 'sound'], version: '003', longest: 12 },
  { name: 'one that somebody has changed', patches: ['sound', 'changed'], version: '001', longest: 8 },
  { name: 'one that never comes', patches: ['sound', 'silent'], version: '001', longest: 18 },
])('an app starts with $name', async ({ patches, version, longest }) => {
  const { program, serve } = await demoPatches(patches);
  const { messages, seconds } = await startApp(program, { prepare: ({ server }) => serve(server) });
  expect(seconds).toBeLessThanOrEqual(longest);
  // The pid is the version without leading zeros: '003' gives '3'.
  expect(mgrSdk.versionData).toEqual({
    patchGameVersion: version,
    patchPid: `${Number(version)}`,
    patchApp: 'proj47',
    patchChannel: 'demo',
  });
  expect(messages.includes('DOWNLOAD_SUCCESS')).toBe(version !== '001');
  // the page hides for the logo, and always comes back
  expect(messages.slice(0, 3)).toEqual(['PLAY_LOGO_BEGIN', 'PLAY_LOGO_END', 'GET_VERSION']);
});

// Cases without `prepare` must ask the server nothing: the first two have no readable description,
// and patchAddress() throws on plain http before a request is made.
test.each<{ name: string; installed: string | null; prepare?: (device: Device) => void }>([
  { name: 'no description', installed: null },
  { name: 'a torn one', installed: '{"PATCH_LIST": [' },
  { name: 'a server without https', installed: '{"HOST": "http://patches.test", "CHANNEL": "demo"}' },
  {
    name: 'a server that says nothing',
    installed: '{"HOST": "https://patches.test", "CHANNEL": "demo"}',
    prepare: ({ server }) => server.on('patches.test', () => null),
  },
  {
    name: 'a list of odd patches',
    installed: '{"HOST": "https://patches.test", "CHANNEL": "demo"}',
    // Pid 9 passes the filter for newer patches, then its version, which is not three digits,
    // makes patchesAfter() throw before an address is built from it.
    prepare: ({ server }) =>
      server.on('patches.test', () => '{"PATCH_LIST": [{"pid": 9, "version": "../../x", "hash": ""}]}'),
  },
])('an app starts with $name', async ({ installed, prepare }) => {
  const { device, seconds } = await startApp(
    { installed: new Map(installed ? [[DESCRIPTION, installed]] : []), hashes: new Map() },
    { prepare },
  );
  expect(seconds).toBeLessThanOrEqual(10);
  const asked = device.server.requests.map(({ url }) => url).filter((url) => url.includes('patches.test'));
  expect(asked).toEqual(prepare ? ['https://patches.test/demo/patch_info.json'] : []);
});

test('a tester gets the patches of the test channel from the next start on', async () => {
  const { program, serve } = await demoPatches(['sound']);
  const prepare: Setup['prepare'] = ({ server }) => serve(server);
  const { device } = await startApp(program, { prepare });
  const { reuseList } = await openDialog<vDebugInfoDialog>('vDebugInfoDialog');
  expect(reuseList.getDatas()[1]).toBe('[LOCAL_PATCH_INFO.CHANNEL] = [demo]');
  await tap('使用测试Patch');
  const storage = Object.fromEntries(device.storage.texts);
  expect(storage[Const.FORCE_PATCH_CHANNEL_NAME_KEY]).toBe('demo_test_patch');
  // The stored texts are handed over to the second launch, where the forced channel replaces
  // `demo` in the address.
  const next = await startApp(program, { storage, prepare });
  const asked = next.device.server.requests.map(({ url }) => url).filter((url) => url.includes('patch_info'));
  expect(asked).toEqual(['https://patches.example.com/cc_patch/demo_test_patch/patch_info.json']);
});

test('an app may have a scene of its own for patches, which goes on once, whoever ends it', async () => {
  const { program, serve } = await demoPatches(['sound']);
  await startGame({ prepare: ({ server }) => serve(server) });
  // Set only after the game has started, so that the patch is still missing when the scenes below
  // look for it.
  setHost(headlessHost(nativeApp(program)));
  const told: UpdaterMsg[][] = [];
  class Scene extends vUpdaterSceneBase {
    readonly told: UpdaterMsg[] = [];
    override onUiMsg(message: UpdaterMsg): void {
      this.told.push(message);
    }
  }
  const open = () => {
    const scene = new Scene();
    mgrDirector.getRunningSceneCanvas().addChild(scene);
    told.push(scene.told);
    return scene;
  };
  // This scene is ended by hand before its download is done. Its patch is not applied, which
  // leaves the second scene one to install.
  const impatient = open();
  await advance(2);
  impatient.onTimeout();
  open();
  await advance(6);
  // The first ENTER_NEXT_SCENE must also be the last entry. With three messages both numbers are
  // 2; a repeat or a late message would push them apart.
  const ends = told.map((messages) => [
    messages.indexOf('UPDATER_UI_MSG_ENTER_NEXT_SCENE'),
    messages.length - 1,
  ]);
  expect(ends[0]![0]).toBe(ends[0]![1]);
  expect(ends[1]![0]).toBe(ends[1]![1]);
  expect(told.map((messages) => messages.includes('UPDATER_UI_MSG_DOWNLOAD_SUCCESS'))).toEqual([false, true]);
});
