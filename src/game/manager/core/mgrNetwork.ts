/*
 * Sends requests to a server and turns their outcome into messages and dialogs. `onLoad` builds
 * one `NetworkManager` that a looping timer keeps updating, so it has to run before `send`,
 * `getTasks` and the other queue methods. A task from `send` comes back through `onRequest`, then
 * `onResponse` or `onFaild`, which open or close the dialogs and send the messages that the rest
 * of the game listens to. The single requests further down don't touch that queue: they use
 * adapters of their own and, where an answer matters, a timer that gives up.
 */
import { Const, HttpSendDataType } from '#game/Const';
import { Manager } from '#zuframework/manager/Manager';
import {
  NetworkAdapterHttp,
  NetworkAdapterHttpZuServer,
  type RequestData,
} from '#zuframework/network/adapters';
import { NetworkManager, type NetworkTask } from '#zuframework/network/NetworkManager';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import { mgrDirector } from './mgrDirector';

declare global {
  interface Messages {
    MSG_NETWORK_RESPONSE: { requestData: RequestData; responseData: unknown };
    MSG_NETWORK_FAILD: { requestData: RequestData; faildMsg: string };
    MSG_NETWORK_STOP_TASK: { requestData: RequestData };
    /**
     * The two close messages are sent without a check whether such a dialog is open, so a receiver
     * has to take them at any time.
     */
    MSG_NETWORKE_CLOSE_WAITING: void;
    MSG_NETWORK_CLOSE_FAILD: void;
  }
}

const STEP = 1 / 60;
const SERVER_TIMEOUT = 5;
const PLATFORM = 'pc';
const CHANNEL = 'vantorel';
const PROBE = '/cc_patch/fake_version.txt';
const UPLOAD = '/appstatusrequest';
/** A single request is checked every 0.1 s and given up after 50 checks. */
const CHECK_TIME = 0.1;
/**
 * With checks every 0.1 s this gives up after 50 * 0.1 = 5 seconds.
 */
const MAX_CHECKS = 50;

/** Requests to the rank server, which show a waiting and a failure dialog, and a few single requests without any. */
export class mgrNetwork extends Manager {
  static override place = 14;
  static #network: NetworkManager;

  static override onLoad(): void {
    super.onLoad();
    const adapter = new NetworkAdapterHttpZuServer();
    adapter.setHost(Const.SERVER_HOST);
    adapter.setUrlFormat(Const.SERVER_URL_FORMAT);
    adapter.setZuServerArg(Const.SERVER_SIGN_KEY, PLATFORM, `${Const.SERVER_APP_ID}`, CHANNEL);
    adapter.setTimeout(SERVER_TIMEOUT);
    this.#network = new NetworkManager(adapter);
    Timer.callLoop(STEP, (timer) => this.onTimerSpan(timer.span), true);
  }

  static onTimerSpan(span: number): void {
    this.#network.update(span);
  }

  static getTasks(): readonly NetworkTask[] {
    return this.#network.getTasks();
  }

  // ---- the rank server ----

  static send(cmd: string, fields?: RequestData, bBackground?: boolean): void {
    // `fields` is spread after `cmd`, so a field named `cmd` would replace the argument. Without
    // `fields` the request holds `cmd` alone.
    this.#network.addTask(
      { cmd, ...fields },
      (task) => this.onResponse(task),
      (task) => this.onFaild(task),
      (task) => this.onRequest(task),
      bBackground,
    );
  }

  static onRequest(task: NetworkTask): void {
    if (!task.isBackgroundEnabled()) this.showWaiting();
  }

  static onResponse(task: NetworkTask): void {
    // With 2 or more tasks listed the dialog stays open, as others still wait for an answer.
    if (this.getTasks().length <= 1) this.hideWaiting();
    this.sendMsg('MSG_NETWORK_RESPONSE', {
      requestData: task.getRequestData(),
      responseData: task.getResponseData(),
    });
  }

  static onFaild(task: NetworkTask): void {
    // A failed background task has no dialog in which the player could retry, so it ends the whole
    // queue, foreground tasks included. A failed foreground task leaves the queue as it is, for
    // `retryCurrentTask`.
    if (task.isBackgroundEnabled()) this.stopAllTasks();
    else this.showFaild();
    this.sendMsg('MSG_NETWORK_FAILD', { requestData: task.getRequestData(), faildMsg: task.getFaildMsg() });
  }

  static stopAllTasks(): void {
    // Collected before the queue is stopped, because the messages below need the request data of
    // tasks that may not be listed afterwards.
    const stopped = this.getTasks().map((task) => task.getRequestData());
    this.#network.stopAllTasks();
    this.hideWaiting();
    this.hideFaild();
    // Comes last, so a listener that calls `send` again doesn't have its new task stopped or its
    // waiting dialog closed by the steps above.
    for (const requestData of stopped) this.sendMsg('MSG_NETWORK_STOP_TASK', { requestData });
  }

  static retryCurrentTask(): void {
    this.#network.retryCurrentTask();
    if (this.getTasks().length) this.showWaiting();
  }

  // ---- its dialogs ----

  static showWaiting(): void {
    // Both dialogs are closed first, so repeated calls don't stack them and waiting and failure
    // don't show together.
    this.hideWaiting();
    this.hideFaild();
    mgrDirector.openDialog('vNetworkWaitingDialog');
  }

  static hideWaiting(): void {
    this.sendMsg('MSG_NETWORKE_CLOSE_WAITING');
  }

  static showFaild(): void {
    this.hideWaiting();
    this.hideFaild();
    mgrDirector.openDialog('vNetworkFaildDialog', null, true);
  }

  static hideFaild(): void {
    this.sendMsg('MSG_NETWORK_CLOSE_FAILD');
  }

  // ---- single requests ----

  /** Returns a function that runs only the first answer it gets. If none comes in time, `onFail` runs. */
  static #settleOnce(onFail: () => void, onCheck?: () => void): (answer: () => void) => void {
    let bSettled = false;
    const settle = (answer: () => void) => {
      if (bSettled) return;
      bSettled = true;
      // `timeout` is declared below, but callers get `settle` only after it has been assigned.
      // Stopping it before the answer runs means no further check follows.
      timeout.stop();
      answer();
    };
    const timeout = new Timer(CHECK_TIME, MAX_CHECKS, (timer) => {
      // Runs before the count is compared, so an answer that arrives during check 50 still wins
      // over `onFail`.
      onCheck?.();
      if (timer.count === MAX_CHECKS) settle(onFail);
    }).start();
    return settle;
  }

  // ---- complete, but nothing in the game asks for these so far ----

  /** Finds out whether the network can be reached. In a browser it can: the page itself came from there. */
  static tryCheckNetwork(onOk: () => void, onFail: () => void): void {
    if (Tools.isPlatformH5()) {
      onOk();
      return;
    }
    const settle = this.#settleOnce(onFail);
    const fail = () => settle(onFail);
    new NetworkAdapterHttp()
      .setReceiveCallback(() => settle(onOk))
      .setFaildCallback(fail)
      .setTimeOutCallback(fail)
      .send({ url: Const.PATCH_HOST + PROBE });
  }

  static tryDownloadImg(
    url: string,
    fields: RequestData | null,
    onOk: (answer: { requestData: RequestData; responseData: unknown }) => void,
    onFail: () => void,
  ): void {
    const network = new NetworkManager(new NetworkAdapterHttp());
    // This manager isn't driven by the loop in `onLoad`; the checks update it, and end as soon as
    // the request is settled.
    const settle = this.#settleOnce(onFail, () => network.update(CHECK_TIME));
    // Drops fields with an empty value: { a: 0, b: 'x', c: '' } leaves only b.
    const given = Object.entries(fields ?? {}).filter(([, value]) => value);
    network.addTask(
      { ...Object.fromEntries(given), url },
      (task) =>
        settle(() => onOk({ requestData: task.getRequestData(), responseData: task.getResponseData() })),
      () => settle(onFail),
      null,
      true,
    );
    // Gives the queue its first update now instead of at the first check, 0.1 s later.
    network.update(0);
  }

  static sendDataToStatvault(data: unknown, typeIndex = 0): void {
    if (!data || !Const.STATVAULT_HOST) return;
    const types = Const.STATVAULT_TYPE_ID_ARR;
    // An index outside the list falls back to the first type, and an empty list to 0. With [5, 8],
    // index 1 gives '8' and index 7 gives '5'.
    const typeid = `${types[typeIndex] ?? types[0] ?? 0}`;
    new NetworkAdapterHttp().send({
      url: Const.STATVAULT_HOST + UPLOAD,
      requestType: 'POST',
      sendDataType: HttpSendDataType.form,
      postData: `updata=${JSON.stringify({ typeid, updata: data })}`,
    });
  }
}
