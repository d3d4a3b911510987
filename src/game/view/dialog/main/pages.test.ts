/*
 * Starts the whole game in a harness, opens single views in it and checks what the player sees and
 * can reach there. Simulated time passes through `advance`, so a check that depends on a request,
 * a slide or a clock comes after one. Where remote parameters matter, the fake server gets its
 * answer in `prepare`, before the game asks for them.
 */
import { expect, test } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import { WebView } from '#engine/ui/WebView';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrOnline } from '#game/manager/quest/mgrOnline';
import { vMirrorLevelBar } from '#game/view/node/duel/vMirrorLevelBar';
import { vHudOnlineRewardItem } from '#game/view/node/quest/vHudOnlineRewardItem';
import { advance, isShown, openDialog, openTestView, press, startGame, tap, textOf } from '#harness/game';

const NOTICE = 'https://notice.test/spring';
const GOLD = 2;

// The second value says whether the button may appear. The plain http address and the text that is
// no address both have to leave it hidden.
test.each([
  [NOTICE, true],
  ['http://notice.test/spring', false],
  ['0', false],
])('a notice page at %s has a button: %s', async (url_notice, bShown) => {
  await startGame({
    prepare: ({ server }) => server.on('parameters.json', () => JSON.stringify({ url_notice })),
  });
  await advance(2);
  await press('CC_buttonBox');
  expect(isShown('CC_buttonNotice')).toBe(bShown);
  // Without a button there is nothing to press, so the rows with `false` end here.
  if (!bShown) return;
  await press('CC_buttonNotice');
  await advance(1);
  const page = nodesNamed('vWebViewDialog/CC_nodeWeb')[0]!.getComponent(WebView)!;
  expect([textOf('vWebViewDialog/CC_labelTitle'), page.url]).toEqual(['公告', NOTICE]);
  // the web page has to go first: it lies above the dialog that moves away
  await press('vWebViewDialog/CC_buttonClose');
  expect(page.url).toBe('');
});

test('a page may take the whole screen, until the player goes back', async () => {
  const { host } = await startGame();
  await openTestView('vWebScene');
  expect([textOf('vWebScene/CC_labelTitle'), textOf('vWebScene/CC_labelTip')]).toEqual([
    '提示',
    '这里还没有内容，过几天再来看看',
  ]);
  host.resize(768, 1024);
  await advance(0.1);
  // Two nodes bear this name, and both have to take the new width of 768 although they were built
  // before the resize.
  expect(nodesNamed('vWebScene').map(({ width }) => width)).toEqual([768, 768]);
  await press('vWebScene/CC_buttonClose');
  expect(nodesNamed('vWebScene')).toEqual([]);
});

// The dashes of the phone number must not get into the `tel:` address, while the mail address goes
// over unchanged.
test.each([
  { lines: ['客服电话：400-000-0000', '每天 9:00 到 18:00 在线'], asks: 'tel:4000000000', says: '拨打电话' },
  { lines: ['客服邮箱：help@game.test'], asks: 'mailto:help@game.test', says: '写邮件' },
])('the customer service that says $lines is reached by $asks', async ({ lines, asks, says }) => {
  const { host } = await startGame({
    // The lines are encoded twice: the parameter is itself a string of JSON within the JSON of the
    // file.
    prepare: ({ server }) =>
      server.on('parameters.json', () => JSON.stringify({ t_customer_service_info: JSON.stringify(lines) })),
  });
  await openDialog('vServiceDialog');
  expect([textOf('CC_labelLine1'), textOf('CC_labelCall')]).toEqual([lines[0], says]);
  await press('CC_buttonCallPhone');
  expect(host.opened).toEqual([asks]);
});

test('staying in the game pays gold, and the next reward shows how long it takes', async () => {
  await startGame({ income: true });
  await openTestView('vHudOnlineRewardItem');
  // The nodes come in the opposite order to the rewards. Once reversed, `first` is the one that
  // can be taken now.
  const [first, second] = nodesNamed('vHudOnlineRewardItem')
    .filter((node) => node instanceof vHudOnlineRewardItem)
    .reverse();
  const gold = mgrPlayer.getItemAmount(GOLD);
  const worth = Number(first!.labelAmount.string);
  expect({ worth: worth > 0, effect: first!.nodeEffect.active, time: second!.nodeTime.active }).toEqual({
    worth: true,
    effect: true,
    time: false,
  });
  await tap(first!.buttonItem.node);
  // At least, not exactly: the income is on and may add gold of its own meanwhile.
  expect(mgrPlayer.getItemAmount(GOLD) - gold).toBeGreaterThanOrEqual(worth);
  await advance(1);
  expect({
    got: first!.nodeBgGot.active,
    effect: first!.nodeEffect.active,
    time: second!.nodeTime.active,
  }).toEqual({ got: true, effect: false, time: true });
  // Between 2:50 and 2:59 are left, so the countdown began when the first reward was taken.
  expect(second!.labelTime.string).toMatch(/^00:02:5\d$/);
  // too early
  const now = mgrOnline.getSignIndex();
  await tap(second!.buttonItem.node);
  expect(mgrOnline.getSignIndex()).toBe(now);
});

test('as many mirrors shine as the level says', async () => {
  await startGame();
  await openTestView('vMirrorLevelBar');
  const bars = nodesNamed('vMirrorLevelBar').filter((node) => node instanceof vMirrorLevelBar);
  // Counts the bright ones among the five stars of a bar, which gives one number per bar.
  const lit = bars.map((bar) => [0, 1, 2, 3, 4].filter((i) => bar.getStarBrightNode(i).active).length);
  expect(lit).toEqual([5, 3, 1]);
});
