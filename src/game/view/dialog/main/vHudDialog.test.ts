/*
 * Plays the main screen as a player would: taps, messages, tilts and passing time go in, and the
 * visible nodes, the positions and the calls to spied managers are compared. Most tests begin with
 * `enter`, which waits until the arrival is over, because until then many messages don't lay out
 * the doors. Tests of the arrival itself open the screen a second time and stop the clock in the
 * middle. Settings of the channel and remote values are written straight into their managers, and
 * `layoutButtons` then makes the doors follow.
 */
import { describe, expect, test, vi } from 'vitest';
import { nodesNamed } from '#engine/input/reach';
import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { ChannelName, Const, CPartType } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrSound } from '#game/manager/core/mgrSound';
import { nameFirst } from '#game/manager/core/player/nameFirst';
import { mgrCardLottery } from '#game/manager/quest/mgrCardLottery';
import { views } from '#game/registry';
import { sleep } from '#harness/engine';
import {
  advance,
  dialogNamed,
  type GameSetup,
  isShown,
  openDialog,
  press,
  startGame,
  tap,
  travel,
} from '#harness/game';
import { useNetwork } from '#harness/network';
import { hasDot, seeRewards, startAgain } from '#harness/player';
import { DialogBase } from '#zuframework/view/DialogBase';
import { AnimNode } from '#zuframework/view/node/AnimNode';
import type { Door } from './hud/Door';
import { goToTown } from './hud/goToTown';
import fullHud from './vHudDialog.sample';

/**
 * Looked up anew at each call, since some tests open a second main screen and an old reference
 * would point to the one that has gone.
 */
const hud = () => dialogNamed('vHudDialog');
/**
 * Three seconds cover the longer arrival, where the doors stand 0.5 + 0.5 + 1.2 = 2.2 seconds
 * after the dialog has opened.
 */
const enter = async (setup: GameSetup = {}) => {
  const device = await startGame(setup);
  await advance(3);
  return device;
};
/**
 * Keeps messages from reaching the host from here on. The returned function reads the calls when
 * it is asked, so it also knows commands sent after this.
 */
const sent = () => {
  const send = vi.spyOn(mgrSdk, 'sendMsgToSdk').mockReturnValue();
  return () => send.mock.calls.map(([{ cmd }]) => cmd.replace('/c/', ''));
};

describe('the heroine', () => {
  const moves = () => vi.spyOn(hud().viewAvatar, 'playMovs');

  test('answers where she is touched, but not behind a dialog', async () => {
    await enter();
    const [play, sound] = [moves(), vi.spyOn(mgrSound, 'play')];
    await press('CC_buttonHead');
    await press('CC_buttonHandLeft');
    await press('CC_buttonBodyTop');
    const played = play.mock.calls.map(([movs]) => movs![0]);
    // One pattern for each touch, in the order of the taps: head, hand, body. A touch may choose
    // among several movements.
    expect([/mov_[78]/, /mov_[72]/, /mov_[345]/].map((mov, i) => mov.test(played[i]!))).toEqual([
      true,
      true,
      true,
    ]);
    expect(sound.mock.calls.filter(([id]) => [708, 709, 716, 717].includes(Number(id)))).toHaveLength(3);
    await openDialog('vSettingDialog');
    // With a dialog above her she has to ignore even a direct call, so the count stays at the
    // three touches.
    hud().heroine.playActionAndSound(1);
    expect(play).toHaveBeenCalledTimes(3);
  });

  test('moves by herself every half minute, also after a concert', async () => {
    await enter();
    const play = moves();
    // Closing a concert starts her waiting again. The new wait has to replace the old one, which
    // began up to three seconds earlier and would end within the next 29.5 seconds.
    hud().sendMsg('MSG_CLOSE_CONCERT_DIALOG');
    await advance(29.5);
    expect(play).toHaveBeenCalledTimes(0);
    await advance(31);
    // By now 60.5 seconds have passed since the message, room for moves at 30 and 60. Two waits
    // side by side would give more.
    expect(play).toHaveBeenCalledTimes(2);
  });

  test('dances for joy at most every five seconds', async () => {
    await enter({ draws: [] });
    const dance = vi.spyOn(hud().viewAvatar, 'onCmd');
    // Puts on the dress that she already wears, or a fixed one if she has none, so that the
    // message names a part in either case.
    const wear = () =>
      hud().sendMsg('MSG_MERGE_DIALOG_WEAR', hud().structAvatar.getPartId(CPartType.DRESS) || 12001);
    for (let second = 0; second < 60; second++) {
      wear();
      await advance(1);
    }
    // The index of a call serves as its second, which holds as long as each `wear` leads to one
    // `onCmd`. Calls without completed movements are no dances.
    const danced = dance.mock.calls.flatMap(([, data], i) => (data?.completedMovArr?.length ? [i] : []));
    // Dances at 0, 5 and 11 would give the pauses 5 and 6.
    const pauses = danced.slice(1).map((second, i) => second - danced[i]!);
    // Guards the next check: the smallest of no pauses would be Infinity and pass.
    expect(danced.length).toBeGreaterThan(2);
    expect(Math.min(...pauses)).toBeGreaterThanOrEqual(5);
  });
});

test('tilting the device turns the camera, except on vivo', async () => {
  const { host } = await enter();
  const angles = () => {
    const { x, y } = Const.globalCamera3D!.eulerAngles;
    // Rounded to tenths, because the camera goes a share of the remaining way per frame and may
    // stop just short of the target.
    return [x, y].map((angle) => Math.round(angle * 10) / 10);
  };
  host.tilt(1, -0.4);
  await advance(2);
  // The axes are crossed: x is -0.4 * 2.5 = -1, and y is -1 * 4.5 = -4.5.
  expect(angles()).toEqual([-1, -4.5]);
  host.tilt(-3, 3);
  await advance(0.03);
  // After so short a time the camera has set out for the other side. The next check, two seconds
  // later, wants it there.
  expect(angles()[1]).toBeGreaterThan(-4.5);
  await advance(2);
  // The reading of 3 would give 7.5 and 13.5 degrees, which are cut to the limits of 2.5 and 4.5.
  expect(angles()).toEqual([2.5, 4.5]);
  mgrChannel.setChannelName(ChannelName.vivo);
  // The channel is asked when a main screen arrives, so a new one is needed for vivo to count. The
  // old one stops the motion as it is destroyed.
  mgrDirector.warpDialogWithEffect('vHudDialog');
  await advance(5);
  host.tilt(1, 1);
  await advance(1);
  expect(angles()).toEqual([0, 0]);
});

describe('doors', () => {
  // Lays the doors out at once, where a message would leave it to the next frame. The changes
  // therefore show without `advance`.
  const layOut = (channel: object, cops: Record<string, number> = {}) => {
    Object.assign(mgrChannel, channel);
    for (const [key, value] of Object.entries(cops)) mgrCop.setRemoteValue(key, value);
    hud().layoutButtons();
  };
  // The keys serve twice: as they stand to switch the offers off, and with `true` in place of each
  // value to switch them on.
  const OFF = {
    _isJumpLeisureEnabled: false,
    _isSupportFindMinigames: false,
    _isSupportChannelMoreGameBox: false,
    _isSupportInstallShortcut: false,
    _isSupportRecommendationBtn: false,
    _isShowUrlAdIcon: false,
  };

  /** The doors that overlap others or leave the screen. */
  const crowded = (): string[] => {
    const { doors, width, height } = hud();
    // the handle of the drawer lies half beyond the edge
    const shown = doors.filter(({ name, button }) => button.activeInScene && name !== 'JumpOtherGame2');
    const boxes = shown.map(({ name, button }) => ({ name, ...button.worldBox() }));
    // Names a door by itself if it leaves the screen, and as "a on b" if two overlap. `slice(i +
    // 1)` takes each pair once. Vertically an overlap of up to 1 is let through: a top edge at 200
    // and a bottom edge at 199.5 don't count.
    return boxes.flatMap((a, i) => [
      ...(a.x < 0 || a.y < 0 || a.x + a.width > width || a.y + a.height > height ? [a.name] : []),
      ...boxes
        .slice(i + 1)
        .filter(
          (b) =>
            a.x < b.x + b.width &&
            b.x < a.x + a.width &&
            a.y + a.height > b.y + 1 &&
            b.y + b.height > a.y + 1,
        )
        .map((b) => `${a.name} on ${b.name}`),
    ]);
  };
  /** Changes all doors, or those of one place. */
  const change = (to: Partial<Door>, place?: string) => {
    // Without `place` a door is compared with its own place and so matches. Doors with no place
    // and the box itself stay as they are. Each changed door becomes a copy, so the definition it
    // came from isn't touched.
    for (const bound of hud().doors)
      if (bound.door.place && bound.name !== 'Box' && (place ?? bound.door.place) === bound.door.place)
        bound.door = { ...bound.door, ...to } as Door;
    hud().layoutButtons();
  };

  test.each([
    [576, 1024],
    [768, 1024],
    [500, 1000],
  ])(
    'have room at %i x %i with all that a host adds, with many dots and with none',
    async (width, height) => {
      // Floating doors would shift the boxes that are measured. It has to be replaced before the
      // screen starts it.
      vi.spyOn(mgrEffect, 'easeUpDownFlutter').mockImplementation(vi.fn());
      await enter({ width, height });
      // `fullHud()` runs before the dialog opens, so the new screen finds its settings already
      // made.
      await openDialog('vHudDialog', fullHud());
      await advance(3);
      for (const bWaiting of [true, false]) {
        // A dot on all placed doors, then on none, each checked with the box shut and open.
        change({ dot: () => bWaiting });
        expect(crowded()).toEqual([]);
        hud().presentBox.open();
        expect(crowded()).toEqual([]);
        hud().presentBox.close();
      }
    },
  );

  test('that find no room in their column stand in the box, and give it their dot', async () => {
    await enter();
    change({ dot: () => false });
    // The right column now has to take the left doors too, more than it has room for.
    change({ place: 'right' }, 'left');
    // The box is shut, so a door that has moved into it isn't shown.
    expect({
      crowded: crowded(),
      sign: isShown('CC_buttonSign'),
      suitCard: isShown('CC_buttonSuitCard'),
    }).toEqual({ crowded: [], sign: true, suitCard: false });
    const dots = () =>
      hud()
        .doors.filter(({ bWaiting }) => bWaiting)
        .map(({ name }) => name);
    expect(dots()).toEqual([]);
    // Safe to change in place, since `change` has given this door its own copy.
    hud().doors.find(({ name }) => name === 'SuitCard')!.door.dot = () => true;
    hud().layoutButtons();
    // The box waits as well, otherwise the player couldn't see that something in it does.
    expect(dots()).toEqual(['Box', 'SuitCard']);
    await press('CC_buttonSuitCard');
    expect([isShown('vSuitPropagateCardDialog'), isShown('CC_nodePresents')]).toEqual([true, false]);
  });

  test('get their dot as soon as a wait is over, without any message', async () => {
    await enter();
    await press('CC_buttonSign');
    await advance(1);
    await press('vSignDialog/CC_buttonSign');
    await seeRewards();
    await press('vSignDialog/CC_buttonClose');
    await advance(1);
    expect(hasDot('CC_buttonSign')).toBe(false);
    sleep(300);
    // The screen looks for late dots once a second and lays out a frame after that, so two seconds
    // are enough.
    await advance(2);
    expect(hasDot('CC_buttonSign')).toBe(true);
  });

  test('the door of the cards has one glow, and still floats after a tap', async () => {
    await enter();
    const [node] = nodesNamed('CC_buttonCardLottery') as [Node];
    expect(node.children.filter((child) => child instanceof AnimNode)).toHaveLength(1);
    const widget = vi.spyOn(mgrSdk, 'closeCrossRecommend');
    await press('CC_buttonCardLottery');
    // One action is the floating. None would mean that the tap had ended it, two that it had been
    // started again on top.
    expect(node.getNumberOfRunningActions()).toBe(1);
    // the recommendations of the host would lie on the close button
    expect(widget).toHaveBeenCalled();
  });

  test('that a new day brings back move like those that were there', async () => {
    const device = await enter();
    // Takes rewards until none is given. The work is done in the condition, so the loop needs no
    // body.
    while (mgrCardLottery.receiveNormalReward([[Const.ITEM_ID_GOLD, 1]]));
    // The screen is built anew while the door is hidden. The door must still get its glow and its
    // floating once it appears.
    await startAgain(device);
    await advance(3);
    expect(isShown('CC_buttonCardLottery')).toBe(false);
    travel.toNextDay();
    await advance(2);
    const [cards] = nodesNamed('CC_buttonCardLottery') as [Node];
    const glows = cards.children.filter((child) => child instanceof AnimNode);
    expect({
      button: isShown('CC_buttonCardLottery'),
      glows: glows.length,
      actions: cards.getNumberOfRunningActions(),
    }).toEqual({ button: true, glows: 1, actions: 1 });
  });

  test("the host's recommendations stay away while the box is open", async () => {
    await enter();
    await press('CC_buttonBox');
    travel.toNextDay();
    await advance(2);
    // The new day lays out the doors again, which must neither shut the box nor bring the
    // recommendations back over it.
    expect([isShown('CC_nodePresents'), mgrSdk.bCrossRecommends]).toEqual([true, false]);
    await tap({ x: 300, y: 100 });
    expect([isShown('CC_nodePresents'), mgrSdk.bCrossRecommends]).toEqual([false, true]);
  });

  test('a message that leads to the merge boards without a type opens the first one', async () => {
    await enter();
    hud().sendMsg('MSG_DAILY_GUIDE_TO_MERGE');
    await advance(2);
    expect(isShown('vMergeDialog')).toBe(true);
  });

  test('that could not open without a network do not open by themselves later', async () => {
    await enter();
    let bOnline = false;
    // `bOnline` is read at each request, so setting it later brings the network back without
    // another setup.
    useNetwork(() => (bOnline ? 0 : null));
    for (const door of ['Jigsaw', 'SuitCard', 'Concert']) {
      await press(`CC_button${door}`);
      expect(isShown('vWarpSmallDialogNode/CC_nodeContainer'), door).toBe(true);
      await advance(20);
    }
    bOnline = true;
    await advance(15);
    // The requests have had time to succeed by now, yet the main screen is still on top.
    expect(mgrDirector.topDialog()).toBe(hud());
  });

  test('two quick taps open the box, and do not close it again', async () => {
    await enter();
    await tap('CC_buttonBox');
    // No time passes between the taps, so the second one arrives while the box is still opening.
    await tap({ x: 50, y: 870 });
    expect(isShown('CC_nodePresentsPanel')).toBe(true);
  });

  test('show what the host offers, and lead to it', async () => {
    await enter();
    const buttons = ['AddShortCut', 'MoreWonderful', 'MoreGameBox', 'AdH5'].map((name) => `CC_button${name}`);
    const all = [...buttons, 'CC_nodeChannelRecommendAndJumpGame1'];
    layOut(OFF);
    await press('CC_buttonBox');
    expect(all.filter(isShown)).toEqual([]);
    layOut(Object.fromEntries(Object.keys(OFF).map((key) => [key, true])), { b_more_game_box: 1 });
    expect(all.filter(isShown)).toEqual(all);
    // This touch beside the box shuts it before the buttons are pressed.
    await tap({ x: 300, y: 100 });
    const commands = sent();
    const ad = vi.spyOn(mgrAd, 'triggerAdEvent').mockReturnValue(true);
    for (const button of buttons) await press(button);
    // Other commands may be among them, and the order is free. The fourth button goes through the
    // ads instead, as the next check shows.
    expect(commands()).toEqual(
      expect.arrayContaining(['installShortcut', 'jumpLeisureSubject', 'openChannelMoreGameBox']),
    );
    expect(ad).toHaveBeenCalledWith('ad_h5', null, true);
  });

  test.each([
    [ChannelName.baidu, 'FindMeBaidu', 'vFindMeBaiduDialog'],
    [ChannelName.toutiao, 'FindMeToutiao', 'vFindMeToutiaoDialog'],
    [ChannelName.douyin, 'FindMeDouyin', 'vFindMeDouyinDialog'],
    [ChannelName.weixin, 'FindMeWeiXin', 'vFindMeWechatDialog'],
  ])('on %s one button tells where to find the game again', async (_channelName, button, dialog) => {
    await enter();
    layOut({ _channelName, _isSupportFindMinigames: true });
    await press('CC_buttonBox');
    const shown = ['Baidu', 'Toutiao', 'Douyin', 'WeiXin'].map((name) => `FindMe${name}`);
    // Comparing the whole list also proves that the buttons of the other three channels are
    // hidden.
    expect(shown.filter((name) => isShown(`CC_button${name}`))).toEqual([button]);
    await press(`CC_button${button}`);
    await advance(0.5);
    expect(isShown(dialog)).toBe(true);
    await press(`${dialog}/CC_buttonClose`);
    await advance(0.5);
    expect(isShown(dialog)).toBe(false);
  });

  test('the drawer slides out, and a touch beside it puts it back', async () => {
    await enter();
    layOut({}, { b_jump_other_game2: 1 });
    await advance(0.1);
    // The child slides while the button's own node keeps its place, so the child's `x` tells how
    // far the drawer is out.
    const [drawer] = hud().buttonJumpOtherGame2.node.children;
    const commands = sent();
    await press('CC_buttonSwitch');
    expect({
      x: Math.round(drawer!.x),
      opened: isShown('CC_nodeSwitchOpened'),
      closed: commands().includes('closeRecommendation'),
    }).toEqual({ x: 110, opened: true, closed: true });
    await tap({ x: 400, y: 500 });
    await advance(0.6);
    expect({
      x: Math.round(drawer!.x),
      closed: isShown('CC_nodeSwitchClosed'),
      mask: isShown('CC_nodeSideBarMask'),
    }).toEqual({ x: 0, closed: true, mask: false });
  });

  test('without other games there is neither a drawer nor an icon for them', async () => {
    await enter({
      prepare: ({ server }) => server.on('parameters.json', () => '{"i_sdk_jumplist_mode":"0"}'),
    });
    // Both parameters ask for the icons, but the mode that came from the server has to win.
    layOut({}, { b_jump_other_game: 1, b_jump_other_game2: 1 });
    await advance(0.5);
    const icons = ['vHudJumpGameNode/CC_buttonJump', 'vJumpOtherGameSidebarItem/CC_buttonSwitch'];
    expect(icons.map(isShown)).toEqual([false, false]);
  });

  test('no door at the left edge is seen before all of them slide in', async () => {
    await enter();
    mgrDirector.openDialog('vHudDialog', {}, true);
    const places = () =>
      hud()
        .doors.filter(
          ({ name, slot }) => name === 'MainQuestPlot' || slot.parent === hud().nodeLeftToRightTop2Content,
        )
        .map(({ slot }) => slot.toWorld());
    const isSeen = ({ x, y }: Point) => x > 0 && y < hud().height;
    // The slide begins after 0.5 + 0.5 = 1 second at the earliest and ends 1.2 seconds later, so
    // at 1.3 the doors must still be outside.
    await advance(1.3);
    const early = places().some(isSeen);
    await advance(2);
    expect([early, places().every(isSeen)]).toEqual([false, true]);
  });

  test('the drawer keeps its place when a host answers while the columns slide in', async () => {
    await enter();
    mgrCop.setRemoteValue('b_jump_other_game2', 1);
    mgrDirector.openDialog('vHudDialog', {}, true);
    const handle = () => Math.round(hud().buttonJumpOtherGame2.node.toWorld().y);
    await advance(1.3);
    const column = hud().nodeLeftToRightTop2Content;
    const away = column.x;
    // This message asks for a layout even during the arrival, while most others wait until it is
    // over.
    hud().sendMsg('MSG_SDK_RECORD_GAME_VIDEO_RESULT', { bSuccessful: true, action: 'stop' });
    await advance(0.1);
    const early = handle();
    await advance(2);
    // The first value proves that the column was still on its way when the message came. The
    // second compares the early height of the handle with its final one.
    expect([column.x > away, early]).toEqual([true, handle()]);
  });

  test('to a mode that needs a name ask for it first; closing all dialogs leads nowhere', async () => {
    await enter();
    const go = vi.fn();
    nameFirst(hud(), go);
    await advance(1);
    expect([isShown('vInputNameDialog'), go.mock.calls.length]).toEqual([true, 0]);
    // Closing the question gives no name, so it must not count as an answer.
    mgrDirector.closeAllDialog();
    expect(go).not.toHaveBeenCalled();
    mgrPlayer.setName('小汐');
    nameFirst(hud(), go);
    // With a name `go` runs within the call itself, without any time passing.
    expect(go).toHaveBeenCalledTimes(1);
  });

  test('she walks to the town as a small figure', async () => {
    await enter();
    expect(isShown('CC_buttonSmallGame')).toBe(!!views.get('vSmallGameMainDialog'));
    // The warp is replaced, so the main screen stays and can be examined after the walk.
    const [warp, sound] = [
      vi.spyOn(mgrDirector, 'warpDialogWithEffect').mockReturnValue(),
      vi.spyOn(mgrSound, 'play'),
    ];
    goToTown(hud(), nodesNamed('CC_buttonSmallGame')[0]!);
    await advance(2.3);
    const small: Node = hud().nodeAvatarSmallGame;
    expect({
      doors: hud().nodeHudUI.active,
      heroine: hud().nodeAvatarBase.active,
      opacity: small.opacity,
      scale: small.scale,
    }).toEqual({ doors: false, heroine: false, opacity: 255, scale: 0.8 });
    // With the interface hidden the main screen doesn't count as free, so the host's
    // recommendations have gone.
    expect(mgrSdk.bCrossRecommends).toBe(false);
    await advance(2);
    expect(sound.mock.calls.map(([id]) => id).filter((id) => [304, 305, 306].includes(Number(id)))).toEqual([
      305, 306, 304,
    ]);
    // One warp, with nothing but the name, and the small figure has been taken out of its node.
    expect([warp.mock.calls, small.childrenCount]).toEqual([[['vSmallGameMainDialog']], 0]);
    expect(DialogBase.GLOBAL_DIALOG_COUNT).toBe(1);
  });
});
