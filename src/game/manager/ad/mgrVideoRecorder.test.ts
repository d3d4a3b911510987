/*
 * Follows the recorder through its states, from ready through recording to finished, and checks
 * when a video may be shared, how its length is counted and what a share pays. Most tests begin
 * with `start`, which ends the recording that the main screen has begun and starts one at a known
 * time. Where the order of request and answer matters, the request to the host is mocked to do
 * nothing and the test sends the answer itself.
 */
import { expect, test, vi } from 'vitest';
import { Const } from '#game/Const';
import { advance, startGame } from '#harness/game';
import { mgrChannel } from '../core/mgrChannel';
import { mgrCop } from '../core/mgrCop';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrSdk } from '../core/mgrSdk';
import { mgrVideoRecorder as recorder } from './mgrVideoRecorder';

const { PRE_RECORD, RECORDING, RECORD_FINISH } = recorder;

const stop = async () => {
  // The recording ends with an answer from the host, so the state is read a moment later.
  recorder.stopRecordGameVideo();
  await advance(0.1);
};
const start = async () => {
  await startGame();
  // within three seconds the main screen begins one by itself
  await advance(3.9);
  await stop();
  recorder.tryStartRecordGameVideo();
  await advance(0.1);
};

test('a recording can be shared from five seconds on, and stops by itself after a minute', async () => {
  await start();
  // Three seconds are below the limit of five, so the recorder is back at its beginning. The 5.5
  // seconds of the next attempt are enough to share, though the recording is not finished.
  await advance(3);
  await stop();
  expect([recorder.recordStatus, recorder.canShare()]).toEqual([PRE_RECORD, false]);
  recorder.tryStartRecordGameVideo();
  await advance(5.5);
  await stop();
  expect([recorder.canShare(), recorder.isVideoFinish()]).toEqual([true, false]);
  recorder.tryStartRecordGameVideo();
  await advance(59);
  expect(recorder.isCanShareVideo()).toBe(true);
  // Makes 62 seconds in all, yet the length reads 60, as the recording has stopped at the full
  // minute.
  await advance(3);
  expect([recorder.recordStatus, recorder.lastRecordVideoTime]).toEqual([RECORD_FINISH, 60]);
});

test('a host without a recorder is never asked to record', async () => {
  await startGame();
  mgrChannel._isSupportRecordShare = false;
  const asked = vi.spyOn(mgrSdk, 'recordGameVideo');
  recorder.startRecordGameVideo();
  // Long enough to include the recording that the main screen would begin by itself.
  await advance(5);
  expect(asked).not.toHaveBeenCalled();
});

test('a recording can be stopped after an operator has switched recording off', async () => {
  await start();
  mgrCop.setRemoteValue('b_video_record', 0);
  await stop();
  expect(recorder.isRecording()).toBe(false);
});

test('what the host begins after she has switched recording off ends at once', async () => {
  await start();
  await stop();
  // Keeps the host silent, so that the switch can be turned off between the request and its
  // answer.
  const asked = vi.spyOn(mgrSdk, 'recordGameVideo').mockImplementation(() => {});
  recorder.startRecordGameVideo();
  Const.IS_OPEN_VIDEO_RECORD = false;
  mgrSdk.dispatchCmd('/c/recorderGameVideoResult', { code: 1 });
  expect(asked.mock.calls).toEqual([['start'], ['stop']]);
});

test('pauses do not count, and a restart counts from 0', async () => {
  await start();
  await advance(8);
  recorder.pauseRecordGameVideo();
  await advance(20);
  expect([recorder.lastRecordVideoTime, recorder.isRecording()]).toEqual([8, false]);
  recorder.resumeRecordGameVideo();
  await advance(0.1);
  // Called while a recording runs, this begins anew. After 2.5 seconds the length is 2; had the
  // earlier 8 seconds been kept, it would be 10.
  recorder.startRecordGameVideo();
  await advance(2.5);
  expect([recorder.recordStatus, recorder.lastRecordVideoTime]).toEqual([RECORDING, 2]);
});

test('a failure of the host resets the recorder, but keeps a finished recording', async () => {
  await start();
  const answer = (code: number, action: string) =>
    mgrSdk.dispatchCmd('/c/recorderGameVideoResult', { code, action });
  vi.spyOn(mgrSdk, 'recordGameVideo').mockImplementation(() => {});
  await advance(6);
  // Asks for a restart, which needs the running recording to stop first; the host then fails at
  // just that.
  recorder.startRecordGameVideo();
  answer(0, 'stop');
  // The length must stay at 6 during these seconds, which shows that the clock has stopped.
  await advance(5);
  expect({
    recordStatus: recorder.recordStatus,
    bRestartFlag: recorder.bRestartFlag,
    lastRecordVideoTime: recorder.lastRecordVideoTime,
  }).toEqual({ recordStatus: PRE_RECORD, bRestartFlag: false, lastRecordVideoTime: 6 });
  answer(1, 'start');
  await advance(6);
  answer(4, 'stop');
  // asked for twice
  answer(0, 'stop');
  expect(recorder.canShare()).toBe(true);
});

test('a shared video pays both rewards while rewarded shares are left', async () => {
  await start();
  const diamonds = mgrPlayer.getItemAmount(Const.ITEM_ID_RMB);
  mgrPlayer._setItemAmount(Const.ITEM_ID_VIDEO_SHARE_COUNT, 3);
  const share = async () => {
    mgrSdk.shareGameVideo();
    await advance(0.1);
    return mgrPlayer.getItemAmount(Const.ITEM_ID_RMB) - diamonds;
  };
  // These are totals since before the first share: it pays 17, the second adds 5 and the third
  // nothing.
  expect([await share(), await share(), await share()]).toEqual([17, 22, 22]);
  expect(recorder.recordStatus).toBe(PRE_RECORD);
});
