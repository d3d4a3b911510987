/*
 * Drives the SDK's test buttons and its checker panel in a game started by the harness, then
 * compares messages, labels, stored texts and files with what was done before. `openPanel` needs a
 * running game and `press` needs the open panel, so each panel test calls them in that order. Time
 * passes only through `advance`, which is why waits stand between a tap and its check.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { systemEvents } from '#engine/events';
import { nodesNamed } from '#engine/input/reach';
import { Label } from '#engine/ui/Label';
import { ScrollView } from '#engine/ui/ScrollView';
import { unchecked } from '#engine/unchecked';
import buttons from '#game/view/devtools/tests/sdk';
import type { Device, Setup } from '#harness/engine';
import { advance, startGame, tap } from '#harness/game';
import { cConfig } from '#zusdk/assets/cConfig';
import { ZuConfig } from '#zusdk/core/ZuConfig';
import { MCPanelCreator } from '#zusdk/modulechecker/MCPanelCreator';
import { mgrPlayer } from '../mgrPlayer';
import { mgrStatics } from '../mgrStatics';

const GOLD = 2;
const LEFT = { x: 40, y: 850 };
const RIGHT = { x: 536, y: 850 };

/**
 * Opens the panel by its tap pattern: four taps on the right, one on the left, three on the right.
 * The order of the letters is the order of the taps.
 */
const openPanel = async (): Promise<void> => {
  for (const letter of 'rrrrlrrr') await tap(letter === 'l' ? LEFT : RIGHT);
  await advance(0.5);
};

/** The nth item of that text, brought into view first. */
const press = async (text: string, n = 0): Promise<void> => {
  // The matches are reversed, so 0 means the last one found and 2 the third from the end. With
  // fewer matches the node is undefined and the next step throws.
  const node = nodesNamed(`MCPanel/container/${text}`).reverse()[n]!;
  // Items further down have a more negative y: one at -800 gives a scroll offset of 300. Without
  // scrolling, the tap could miss an item outside the visible part.
  nodesNamed('MCPanel')[0]!
    .getComponent(ScrollView)!
    .scrollTo({ y: -node.y - 500 });
  await tap(node);
  await advance(0.2);
};

/**
 * Collects the labels of all nodes at the path, including those of their children. If no node
 * matches, the result is an empty array, not an error.
 */
const texts = (path: string): string[] =>
  nodesNamed(path).flatMap((node) => node.getComponentsInChildren(Label).map((label) => label.string));

describe('a test button gets one answer from the host', () => {
  let heard: [message: string, bSuccessful: boolean][];
  beforeEach(async () => {
    await startGame();
    heard = [];
    const names = ['OPEN_ADV_RESULT', 'PAY_RESULT', 'SHARE_RESULT', 'USE_CDK_SUCCESSFUL'];
    // The messages report success in different ways: by a code of 1, by `bSuccessful`, or by the
    // presence of `items`. All three are reduced to one boolean. The listeners push to the array
    // that `heard` holds at that moment.
    for (const name of names)
      systemEvents.on(unchecked(`MSG_SDK_${name}`), ({ code, bSuccessful, items }) =>
        heard.push([name, code === 1 || bSuccessful || !!items]),
      );
  });

  test.each([
    ['看一个视频', 'OPEN_ADV_RESULT'],
    ['支付一笔', 'PAY_RESULT'],
    ['分享', 'SHARE_RESULT'],
    ['兑换一个礼包码', 'USE_CDK_SUCCESSFUL'],
  ] as const)('%s', async (button, message) => {
    const gold = mgrPlayer.getItemAmount(GOLD);
    buttons.tests[button]();
    // The answer must not arrive within the button's own call. After three seconds there has to be
    // exactly one, so a repeated answer fails as well.
    expect(heard).toEqual([]);
    await advance(3);
    expect(heard).toEqual([[message, true]]);
    // Only the gift code adds gold, 100 of it. The other buttons report success but leave the
    // amount as it was.
    expect(mgrPlayer.getItemAmount(GOLD) - gold).toBe(message === 'USE_CDK_SUCCESSFUL' ? 100 : 0);
  });
});

test("the panel's counters are those of what was played", async () => {
  // The server's answer is set in `prepare`, so that it is in place before the game starts.
  const prepare: Setup['prepare'] = ({ server }) =>
    server.on('parameters.json', () => '{"b_open_statics":"1"}');
  await startGame({ prepare });
  mgrStatics.statisOnStageStart(12);
  mgrStatics.statisOnStageStart(12);
  mgrStatics.statisOnStageStart(7);
  await openPanel();
  await press('点击查看..', 2);
  // Sorting makes the check independent of the order in the panel. It compares texts, so "12: 2"
  // comes before "7: 1".
  expect(texts('MCPicker/dialog/list').sort()).toEqual(['12: 2', '7: 1']);
  expect(texts('MCPicker/dialog/title')).toEqual(['关卡开始统计记录(关卡名：次数):']);
});

test('the list of loaded assets is recorded from the next start on, and can be saved as a file', async () => {
  const file = ({ host }: Device) => host.files.get('res_log.json');
  const first = await startGame();
  await openPanel();
  await press('下载日志');
  expect(texts('MCTip')).toEqual(['资源加载日志未开启，请先开启']);
  await press('buttonResLogEnabled');
  // The switch is kept in storage, which is how the next start can know of it.
  expect(first.storage.get('ZuResLogTracer_record_1')).toBe('{"bEnabled":true}');
  expect(texts('labelResLogEnabled')).toEqual(['当前状态：开启']);
  await tap('MCPrompt/dialog/button0');
  expect(texts('MCPrompt/dialog/title')).toEqual(['注意事项']);
  // until then it would be the second of two quick taps
  await advance(0.3);
  await tap('MCPrompt/dialog/button0');
  await advance(2);
  await press('下载日志');
  // Switching the log on is not enough in the running game: the tip asks for a restart, no prompt
  // opens and no file is written.
  expect([texts('MCTip'), nodesNamed('MCPrompt')]).toEqual([[expect.stringContaining('重启')], []]);
  expect(file(first)).toBeUndefined();

  // The second game gets a copy of the first one's storage. Without it the switch would be off
  // again and nothing would be recorded.
  const second = await startGame({ storage: Object.fromEntries(first.storage.texts) });
  expect(texts('debugInfo')).toEqual(['资源加载日志跟踪中...']);
  await openPanel();
  await press('下载日志');
  expect(texts('MCPrompt/dialog/content')[0]).toContain('日志已生成');
  const log = JSON.parse(file(second)!);
  expect(log.res_log[0]).toBe('view/scene/main');
  expect(log.res_log).toContain('view/dialog/vHudDialog');
  // A set drops duplicates, so equal sizes mean that no asset is listed twice.
  expect(new Set(log.res_log).size).toBe(log.res_log.length);
  expect(log.export_date).toMatch(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/);
});

test('the panel shows no keys or secrets', async () => {
  const secrets = Object.keys(cConfig).filter((name) => ZuConfig.isSecret(name));
  // Guards the test itself: with an empty list of secrets the checks below would prove nothing.
  expect(secrets.length).toBeGreaterThan(5);
  const shown = ['show', 'showPickerDialog', 'showPromptDialog'] as const;
  // The spies still run the real methods, so the panel works as usual while its arguments are
  // recorded. They must be set before the panel opens.
  const calls = shown.map((name) => vi.spyOn(MCPanelCreator.prototype, name));
  // Each secret gets the same value, so one search finds a leak of any of them.
  await startGame({ prepare: () => secrets.forEach((name) => (cConfig[name] = 'hush-hush')) });
  await openPanel();
  await press('显示cConfig');
  await tap(nodesNamed('row')[0]!);
  await tap('MCPrompt/dialog/button0');
  await tap({ x: 20, y: 20 });
  await press('查看...');
  // The counts show that the steps above really opened these views; otherwise the search would run
  // over too little.
  expect(calls.map(({ mock }) => mock.calls.length)).toEqual([1, 2, 1]);
  const all = JSON.stringify(calls.map(({ mock }) => mock.calls));
  expect(all).toContain('******');
  // Looking for half of the value also finds one that was shown cut short.
  expect(all).not.toContain('hush');
});
