/*
 * Runs mgrAd inside a started game and checks when an ad may be offered, what the player is told
 * otherwise, and how answers to requests pay. Limits, chances and cool-downs come from remote
 * values that a test sets after the game has started. In the later tests the harness holds
 * requests back, so a test decides when, how often and in which order they are answered, even
 * after the page that asked has been replaced. The results are read from messages, the player's
 * items and mgrAd's own record.
 */
import { describe, expect, test, vi } from 'vitest';
import { setChance } from '#engine/time/chance';
import { scriptedChance } from '#engine/time/scripted';
import { Const } from '#game/Const';
import { slowHost } from '#harness/ads';
import { sleep } from '#harness/engine';
import { advance, isShown, startGame, travel } from '#harness/game';
import { leftBy, owned, startAgain } from '#harness/player';
import { mgrCfg } from '../core/mgrCfg';
import { mgrCop } from '../core/mgrCop';
import { mgrDirector } from '../core/mgrDirector';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrRecord } from '../core/mgrRecord';
import { mgrSdk } from '../core/mgrSdk';
import { mgrSound } from '../core/mgrSound';
import { mgrTip } from '../core/mgrTip';
import { mgrAd } from './mgrAd';

const VIDEO = 'video_free_rmb_name';
/**
 * Success on this one adds 50 diamonds by itself, while VIDEO adds none and leaves the reward to
 * whoever hears the message. Tests that count payments therefore use PAYING.
 */
const PAYING = 'video_welfare_free_rmb_name';
/**
 * mgrAd looks these values up at each question, so a change also applies to a cool-down that is
 * already running: only its start is stored.
 */
const set = (key: string, value: number) => mgrCop.setRemoteValue(key, value);
/**
 * Writes into the table row itself, so mgrAd meets the changed fields at its next lookup.
 */
const change = (id: string, fields: object) => Object.assign(mgrCfg.get('ad_event_db', id), fields);
const isSilent = () => mgrSound.pauseSoundTagDict.has(mgrSound.SOUND_OPERATION_TAG_AD);

/** The outcomes as they come: "SUCCESSD", "FAILD", … */
const hear = () => {
  const heard: string[] = [];
  // Kept before the spy replaces it; calling mgrAd.sendMsg inside the mock would call the mock
  // again.
  const send = mgrAd.sendMsg;
  vi.spyOn(mgrAd, 'sendMsg').mockImplementation(function (this: typeof mgrAd, ...sent) {
    const [name] = sent;
    if (name.startsWith('MSG_AD_EVENT_')) heard.push(name.slice('MSG_AD_EVENT_'.length));
    // Passed on after it is noted, so the game's own listeners still react. The original is a
    // static method and needs its class as "this".
    send.call(this, ...sent);
  });
  return heard;
};

test('daily limits and cool-downs survive a reload; a new day resets the limits', async () => {
  let device = await startGame();
  set(`daily_count_${VIDEO}`, 2);
  set(`cd_group_${VIDEO}`, 600);
  // Forced, so it plays even during a cool-down. The short advance lets the answer arrive, which
  // counts the video and starts the cool-down.
  const watch = async () => {
    mgrAd.triggerAdEvent(VIDEO, null, true);
    await advance(0.1);
  };
  await watch();
  // One of two is used, so 2 - 1 = 1 remains, yet the 600 seconds have just begun and the offer is
  // refused.
  expect([mgrAd.getAdEventRemainCount(VIDEO), mgrAd.preCheckCanTriggerAdEvent(VIDEO)]).toEqual([1, false]);
  sleep(600);
  expect(mgrAd.preCheckCanTriggerAdEvent(VIDEO)).toBe(true);
  await watch();

  const reload = async () => {
    device = await startAgain(device);
    // The ad record holds counts and finishing times but not the operator's values, so they are
    // set again for the new page.
    set(`daily_count_${VIDEO}`, 2);
    set(`cd_group_${VIDEO}`, 600);
  };
  await reload();
  expect(mgrAd.getAdEventRemainCount(VIDEO)).toBe(0);
  // Not exactly 600, because a little time may pass between the answer and this line.
  expect(mgrAd.getAdEventRemainCd(VIDEO)).toBeGreaterThan(590);
  sleep(24 * 3600);
  await reload();
  expect([mgrAd.getAdEventRemainCount(VIDEO), mgrAd.getAdEventRemainCd(VIDEO)]).toEqual([2, 0]);

  // the same in a page that stays open
  await watch();
  // Without a reload, the counts must be emptied by the running game itself; the advance gives it
  // time to notice the new day.
  travel.toNextDay();
  await advance(1);
  expect(mgrAd.getAdEventRemainCount(VIDEO)).toBe(2);
});

test('a damaged record is ignored', async () => {
  await startGame();
  // Two fields have the wrong type and one key bears the name of a method. Taken over as they are,
  // null would make markFinished throw, and the 1 would replace triggerAdEvent, which is called
  // below.
  mgrRecord.setData('ad', { lastFinishedTimes: null, dailyAdSuccessedCountDict: 'x', triggerAdEvent: 1 });
  mgrAd.loadRecord();
  expect([mgrAd.preCheckCanTriggerAdEvent(VIDEO), mgrAd.triggerAdEvent(VIDEO, null, true)]).toEqual([
    true,
    true,
  ]);
});

describe('whether a video is offered', () => {
  const canHave = () => mgrAd.preCheckCanTriggerAdEvent(VIDEO);

  // The chance is 30 of 100, so a draw of 0.29 passes and 0.3 is already refused. A missing
  // parameter is refused because mgrAd requires a chance greater than 0. The gold matters only in
  // the case that makes it the removing item.
  test.each([
    ['the draw is within its chance', () => setChance(scriptedChance([0.29])), true],
    ['the draw is beyond its chance', () => setChance(scriptedChance([0.3])), false],
    ['the host has no video', () => mgrAd.onMsgSdkAdvValidCount({ video: 0 }), false],
    ['its rule fails', () => change(VIDEO, { aluId: 'host_ads' }), false],
    [
      'the player owns the item that removes it',
      () => change(VIDEO, { wipeItemId: Const.ITEM_ID_GOLD }),
      false,
    ],
    ['its parameter is missing', () => change(VIDEO, { ratioFromCopKey: 'nobody' }), false],
  ])('%s', async (_, prepare, expected) => {
    await startGame();
    mgrPlayer.addItemAmount(Const.ITEM_ID_GOLD, 1);
    set(`ad_${VIDEO}_ratio`, 30);
    // This draw passes, so the other cases fail for their own reason. It must precede prepare(),
    // which may replace it.
    setChance(scriptedChance([0]));
    prepare();
    expect(canHave()).toBe(expected);
  });

  test('events of one group share a cool-down; one that starts with the check refuses the request itself', async () => {
    await startGame();
    set('cd_group_int', 300);
    change('video_double_sign', { cdGroup: 'cd_group_int' });
    change(VIDEO, { cdGroup: 'cd_group_int', bRecordCdWhenPreCheck: true });
    // The check passes and starts the shared cool-down of 300 seconds; triggerAdEvent then finds
    // it running and returns nothing. The other event of the group is blocked by the same entry,
    // while a forced request skips the check.
    expect(mgrAd.triggerAdEvent(VIDEO)).toBeUndefined();
    expect(mgrAd.preCheckCanTriggerAdEvent('video_double_sign')).toBe(false);
    expect(mgrAd.triggerAdEvent(VIDEO, null, true)).toBe(true);
  });
});

test('a request for an owed video succeeds even if the host has none', async () => {
  await startGame();
  set(`daily_count_${VIDEO}`, 2);
  const { requests } = slowHost();
  const heard = hear();
  mgrAd.onMsgSdkAdvValidCount({ video: 0 });
  // Empties the day's counts, as if midnight had passed since the video was counted. oweVideo then
  // has nothing to take back, and the remaining count stays 2 instead of rising to 3.
  mgrAd.refreshDailyData();
  mgrAd.oweVideo(VIDEO);
  expect([mgrAd.preCheckCanTriggerAdEvent(VIDEO), mgrAd.getAdEventRemainCount(VIDEO)]).toEqual([true, 2]);
  mgrAd.triggerAdEvent(VIDEO, null, true);
  await advance(0.1);
  // The host was never asked. The success is delivered by a timer, hence after REQUESTED, and uses
  // up the debt, so the next check fails again.
  expect([heard, requests]).toEqual([['REQUESTED', 'SUCCESSD'], []]);
  expect(mgrAd.preCheckCanTriggerAdEvent(VIDEO)).toBe(false);
});

test('the refusal tells how long a video is unavailable', async () => {
  await startGame();
  const say = vi.spyOn(mgrTip, 'showMsgTip');
  const told = () => {
    mgrAd.tellWhyNoVideo(VIDEO);
    return say.mock.lastCall![0];
  };
  set(`cd_group_${VIDEO}`, 7000);
  mgrAd.markFinished(VIDEO);
  // 7000 seconds are more than an hour, and 7000 / 3600 = 1.94 is rounded up to 2. Likewise 100 /
  // 60 = 1.67 becomes 2 minutes below.
  expect(told()).toBe('冷却中,2小时后再试');
  set(`cd_group_${VIDEO}`, 100);
  expect(told()).toBe('冷却中,2分钟后再试');
  // nothing comes back before tomorrow
  set(`daily_count_${VIDEO}`, 1);
  mgrAd.dailyAdSuccessedCountDict[VIDEO] = 1;
  expect(told()).toBe('今天的视频看完啦，明天再来吧~');
  // nor tomorrow, when it rests for days
  set(`cd_group_${VIDEO}`, 36 * 3600);
  // Hours are used up to and including two days, so 36 hours stay hours while 96 become 4 days.
  // The limit is still used up, but the cool-down ends after midnight and takes precedence.
  expect(told()).toBe('冷却中,36小时后再试');
  set(`cd_group_${VIDEO}`, 96 * 3600);
  expect(told()).toBe('冷却中,4天后再试');
  // switched off: tomorrow there won't be any, either
  set(`cd_group_${VIDEO}`, 0);
  set(`daily_count_${VIDEO}`, 0);
  expect(told()).toBe('现在没有视频,请稍后再试');
});

describe('answers', () => {
  test('each request pays once, however often and late it is answered', async () => {
    await startGame();
    const { answer } = slowHost();
    const heard = hear();
    const diamonds = owned(Const.ITEM_ID_RMB);
    mgrAd.triggerAdEvent(PAYING, { amount: 5 }, true);
    travel.ahead(200);
    await advance(0.1);
    // A failure leaves the request unpaid, so the success after it still pays. From then on the
    // ledger rejects further answers, whether the code is a number or text.
    answer(0, 0, '没有广告');
    answer(1);
    answer('1');
    // a failure after the reward
    answer(0);
    expect(heard).toEqual(['REQUESTED', 'FAILD', 'SUCCESSD']);
    expect(owned(Const.ITEM_ID_RMB)).toBe(diamonds + 50);
    // Fields of the request overwrite those of the row's param. The upper bound of 200 is
    // exclusive.
    mgrAd.triggerAdEvent(PAYING, { rewards: [[Const.ITEM_ID_GOLD, 100, 200, true]], rewardBoxId: 0 }, true);
    const gold = owned(Const.ITEM_ID_GOLD);
    answer();
    expect(owned(Const.ITEM_ID_GOLD) - gold).toBeGreaterThanOrEqual(100);
    expect(owned(Const.ITEM_ID_GOLD) - gold).toBeLessThan(200);
    // a box of gold and more
    mgrAd.triggerAdEvent(PAYING, { rewards: [], rewardBoxId: 100401 }, true);
    answer();
    // Still measured from before the previous reward, which was below 200, so more than 2800 must
    // come from the box.
    expect(owned(Const.ITEM_ID_GOLD) - gold).toBeGreaterThan(3000);
  });

  test.each([
    ['a success', 1],
    ['a failure', 0],
    ['an unknown code', 7],
    ['no answer at all', null],
  ])('the game is silent until %s', async (_, code) => {
    await startGame();
    const { answer } = slowHost();
    mgrAd.triggerAdEvent(VIDEO, null, true);
    travel.ahead(100);
    await advance(0.1);
    expect(isSilent()).toBe(true);
    // The jump of 100 seconds on the clock has not ended the wait, but 21 seconds of running game
    // do.
    if (code === null) await advance(21);
    else answer(code);
    expect(isSilent()).toBe(false);
  });

  test.each([
    ['the first', [0, 1]],
    ['the second', [1, 0]],
  ])('giving up and asking again is rewarded once, when %s video ends first', async (_, order) => {
    await startGame();
    const { answer } = slowHost();
    const diamonds = owned(Const.ITEM_ID_RMB);
    mgrAd.triggerAdEvent(PAYING, null, true);
    mgrAd.discardLastTriggerAdEvent();
    mgrAd.triggerAdEvent(PAYING, null, true);
    // Whichever success comes first pays; the other is no longer unpaid and is dropped before it
    // is rewarded or counted.
    for (const request of order) answer(1, request);
    expect([owned(Const.ITEM_ID_RMB), mgrAd.getDailySuccessedCount(PAYING)]).toEqual([diamonds + 50, 1]);
  });

  test.each([
    ['pays', PAYING, 50, undefined],
    ['is owed if only its screen knew the reward', VIDEO, 0, 1],
  ] as const)(
    'a video during which the page was closed %s, and the next one is rewarded',
    async (_, id, paid, owed) => {
      const device = await startGame();
      const { requests } = slowHost();
      mgrAd.triggerAdEvent(id, null, true);
      // as older saves hold it
      mgrAd.unpaidVideos = [`${id} ${JSON.parse(requests[0]!).pageTime}`];
      mgrAd.saveRecord();
      // Writes the record out before leftBy takes over what the device holds for the next page.
      mgrRecord.flush();
      await startGame(leftBy(device));
      const diamonds = owned(Const.ITEM_ID_RMB);
      const answer = (code: number, userData = requests[0]) =>
        mgrSdk.dispatchCmd('/c/openAdvResult', { code, userData });
      // The repeated success and the late failure must change nothing: neither a second payment
      // nor a second owed video.
      for (const code of [1, 1, 0]) answer(code);
      expect([owned(Const.ITEM_ID_RMB) - diamonds, mgrAd.owedVideos[id]]).toEqual([paid, owed]);
      const heard = hear();
      mgrAd.triggerAdEvent(PAYING, null, true);
      // A debt belongs to one event, so even after VIDEO is owed, PAYING still goes to the host
      // and needs this answer.
      answer(1, requests.at(-1));
      expect([heard, owned(Const.ITEM_ID_RMB) - diamonds]).toEqual([['REQUESTED', 'SUCCESSD'], paid + 50]);
    },
  );

  test.each([
    ['its own page', 0],
    ['the page after it', 1],
  ])('a video that has paid on %s does not pay again when later pages hear of it', async (_, reloads) => {
    let device = await startGame();
    const { answer } = slowHost();
    const diamonds = owned(Const.ITEM_ID_RMB);
    mgrAd.triggerAdEvent(PAYING, null, true);
    for (let page = 0; page < 3; page++) {
      // With one reload, page 0 gets no answer, page 1 pays 50, and page 2 and the page after the
      // loop hear the same success in vain.
      if (page >= reloads) answer(1, 0);
      device = await startAgain(device);
    }
    answer(1, 0);
    expect([owned(Const.ITEM_ID_RMB) - diamonds, mgrAd.unpaidVideos]).toEqual([50, []]);
  });

  test('a video that has paid does not pay for the next one, during which the page was closed', async () => {
    const device = await startGame();
    const { answer } = slowHost();
    const diamonds = owned(Const.ITEM_ID_RMB);
    mgrAd.triggerAdEvent(PAYING, null, true);
    answer();
    mgrAd.triggerAdEvent(PAYING, null, true);
    await startAgain(device);
    const paid = [0, 0, 1, 1].map((request) => {
      answer(1, request);
      return owned(Const.ITEM_ID_RMB) - diamonds;
    });
    // The first 50 were paid before the reload, so repeating request 0 adds nothing. Request 1
    // then pays once, although its page is gone.
    expect(paid).toEqual([50, 50, 100, 100]);
  });

  test('a late answer to another ad of a closed page takes no video from her', async () => {
    const device = await startGame();
    const { answer } = slowHost();
    mgrAd.triggerAdEvent('banner_sign_dialog', null, true);
    await startAgain(device);
    const diamonds = owned(Const.ITEM_ID_RMB);
    mgrAd.triggerAdEvent(PAYING, null, true);
    // Serial numbers start again with each page, so both requests may carry the same one. Event
    // and page time must tell them apart, or the banner's success would use up the video.
    for (const request of [0, 1]) answer(1, request);
    expect(owned(Const.ITEM_ID_RMB) - diamonds).toBe(50);
  });

  test('the failure of an older request does not end the newer one; a warp ends the wait', async () => {
    await startGame();
    await advance(3);
    const { answer } = slowHost();
    for (let i = 0; i < 2; i++) mgrAd.triggerAdEvent(VIDEO, null, true);
    // Both requests are for the same event, so only the serial number shows that this failure is
    // outdated. It must not end the wait or the silence of the second.
    answer(0, 0);
    expect([mgrAd.isAwaitingVideo(), isSilent()]).toEqual([true, true]);
    // The warp discards the request, as if the player had given up waiting.
    mgrDirector.warpDialogWithEffect('vSmallGameMainDialog');
    await advance(3);
    expect({
      awaiting: mgrAd.isAwaitingVideo(),
      silent: isSilent(),
      sign: isShown('vAdWaitingDialog'),
    }).toEqual({ awaiting: false, silent: false, sign: false });
  });

  test('the host may return the request data parsed instead of as text', async () => {
    await startGame();
    const { requests } = slowHost();
    const diamonds = owned(Const.ITEM_ID_RMB);
    mgrAd.triggerAdEvent(PAYING, null, true);
    mgrSdk.dispatchCmd('/c/openAdvResult', { code: 1, userData: JSON.parse(requests[0]!) });
    expect([owned(Const.ITEM_ID_RMB) - diamonds, mgrAd.isAwaitingVideo()]).toEqual([50, false]);
  });

  test('a host that returns only the event pays once for each request', async () => {
    await startGame();
    slowHost();
    const diamonds = owned(Const.ITEM_ID_RMB);
    const paid = [];
    for (const adEventId of [VIDEO, PAYING, PAYING] as const) {
      mgrAd.triggerAdEvent(adEventId, null, true);
      for (let i = 0; i < 2; i++)
        mgrSdk.dispatchCmd('/c/openAdvResult', { code: 1, userData: { adEventId } });
      paid.push(owned(Const.ITEM_ID_RMB) - diamonds);
    }
    // Without a serial number an answer counts for the latest request of this page, so the second
    // one in each round finds nothing left to pay. VIDEO itself adds no diamonds.
    expect(paid).toEqual([0, 50, 100]);
  });

  test('answers without a known request are ignored', async () => {
    await startGame();
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    const heard = hear();
    for (const userData of [undefined, '', 'x', 'null', '{"adEventId":"nobody"}'])
      mgrSdk.dispatchCmd('/c/openAdvResult', { code: 1, userData });
    // Data that names no event, or one without a row, ends at a warning before any message is
    // sent.
    expect(heard).toEqual([]);
  });
});
