/*
 * Feeds made-up server answers to `mgrPvp` and checks what it stores, announces and sends. The
 * order matters: the list fills the current season, which the later change of subject turns into
 * the last one.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { systemEvents } from '#engine/events';
import { startGame } from '#harness/game';
import { mgrNetwork } from '../core/mgrNetwork';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrPvp } from './mgrPvp';

test('uploaded outfits are read with their names, damaged ones are left out', async () => {
  await startGame();
  mgrPvp.onLoad();
  mgrPvp.startProcMsg();
  // Stops listening even if an expectation fails, so that later tests aren't disturbed.
  onTestFinished(() => mgrPvp.stopProcMsg());
  const sent = vi.spyOn(mgrNetwork, 'send').mockImplementation(() => {});
  mgrPlayer.setName('小汐');
  mgrPvp.requestUpload('1|2afa|2ee1');
  const info = sent.mock.calls[0]![1]!.info as any;
  expect(info).toMatchObject({ uidarray: [mgrPlayer.getUid()], scorearray: ['0'], rankid: '65' });

  const heard: any[] = [];
  const listen = (payload: any) => heard.push(payload.players);
  systemEvents.on('MSG_PVP_RESPONSE_PLAYER_FROM_RANK', listen);
  const answer = (cmd: string, msg: unknown) =>
    mgrNetwork.sendMsg('MSG_NETWORK_RESPONSE', { requestData: { cmd }, responseData: { code: 0, msg } });
  // The keys are ranks. Rank 2 has a name that can't be decoded and gets the default one; rank 4
  // is broken JSON and rank 5 has no outfit, so both are dropped.
  answer('/get/getPlayerInoByRankid', {
    3: JSON.stringify({ uid: 'a', score: '7', data: info.dataarray[0] }),
    2: JSON.stringify({ uid: 'b', score: 9, data: '%%|1|2afa' }),
    4: '{',
    5: JSON.stringify({ uid: 'c', data: '' }),
  });
  systemEvents.off('MSG_PVP_RESPONSE_PLAYER_FROM_RANK', listen);
  expect(heard).toEqual([
    [
      { uid: 'b', rank: 2, score: 9, name: '神秘苏小汐', data: '1|2afa', params: {} },
      { uid: 'a', rank: 3, score: 7, name: '小汐', data: '1|2afa|2ee1', params: {} },
    ],
  ]);

  // Forgets the player's own upload, which would otherwise be counted with those of the robots.
  sent.mockClear();
  // The count must come before the subject: robots join only if it is known and small.
  answer('/get/getUserNumInRank', { 65: '4' });
  answer('/get/getRankName', { 65: '海边假日' });
  const uploads = sent.mock.calls.filter(([cmd]) => cmd === '/set/setPlayerInfoWithScoreArray');
  expect([mgrPvp.serverSubject, uploads.length]).toEqual(['海边假日', 10]);
  expect(mgrPvp.getLastSeasonPlayerDatas().map(({ uid }) => uid)).toEqual(['b', 'a']);
});
