/*
 * Keeps requests in a queue and follows the current one through the states of a state machine. The
 * adapter's answer or failure is written into the current task, and the state then moves to
 * response or failed. After a response the head of the queue is dropped and the manager stands by
 * again, if `bAutoDoNextTask` is on. A failed task stays at the head until it is retried or the
 * queue is stopped or moved on.
 */
import { FSMObject } from '../utils/FSMObject';
import type { NetworkAdapterBase, RequestData } from './adapters';

type OnTask = ((task: NetworkTask) => void) | null;

/** A request that waits for its turn. */
export class NetworkTask {
  requestData: RequestData = {};
  responseData: unknown = null;
  faildMsg = '';
  fOnRequest: OnTask = null;
  fOnReceive: OnTask = null;
  fOnFaild: OnTask = null;
  /** Shows no dialogs. */
  bBackgroundEnabled?: boolean;

  /**
   * The setters return the task so that `addTask` can chain them.
   */
  setRequestData(data: RequestData): this {
    this.requestData = data;
    return this;
  }
  setResponseData(data: unknown): this {
    this.responseData = data;
    return this;
  }
  setFaildMsg(text: string): this {
    this.faildMsg = text;
    return this;
  }
  setOnRequestCallback(fn: OnTask): this {
    this.fOnRequest = fn;
    return this;
  }
  setOnReceiveCallback(fn: OnTask): this {
    this.fOnReceive = fn;
    return this;
  }
  setOnFaildCallback(fn: OnTask): this {
    this.fOnFaild = fn;
    return this;
  }
  setBackgroundEnabled(on?: boolean): this {
    this.bBackgroundEnabled = on;
    return this;
  }

  getRequestData(): RequestData {
    return this.requestData;
  }
  getResponseData(): unknown {
    return this.responseData;
  }
  getFaildMsg(): string {
    return this.faildMsg;
  }
  isBackgroundEnabled(): boolean {
    return !!this.bBackgroundEnabled;
  }

  /**
   * The trigger methods pass the task itself, so a callback reads the response or the failure text
   * from it; a null callback is skipped.
   */
  triggerRequestCallback(): void {
    this.fOnRequest?.(this);
  }

  triggerResponseCallback(): void {
    this.fOnReceive?.(this);
  }

  triggerFaildCallback(): void {
    this.fOnFaild?.(this);
  }
}

export enum NetworkState {
  standby = 1,
  request = 2,
  response = 3,
  failed = 4,
}

/** Tasks in a row. Standing by hands none of them to the adapter: there is no server that would answer. */
export class NetworkManager extends FSMObject {
  tasks: NetworkTask[] = [];
  currTask: NetworkTask | null = null;
  bAutoDoNextTask = true;

  constructor(readonly adapter: NetworkAdapterBase) {
    super();
    // The adapter holds one callback of each sort, so this replaces any receive and failure
    // callbacks set on it before.
    adapter.setReceiveCallback((data) => this.onReceive(data)).setFaildCallback((text) => this.onFaild(text));
    this.registerState(NetworkState.standby);
    this.registerState(NetworkState.request);
    this.registerState(NetworkState.response, null, () => this.bAutoDoNextTask && this.doNextTask());
    this.registerState(NetworkState.failed);
    this.setNextState(NetworkState.standby);
  }

  override update(dt: number): void {
    super.update(dt);
    this.adapter.update(dt);
  }

  addTask(
    requestData: RequestData | null,
    onReceive: OnTask = null,
    onFaild: OnTask = null,
    onRequest: OnTask = null,
    bBackground?: boolean,
  ): void {
    if (!requestData) return;
    const task = new NetworkTask()
      .setRequestData(requestData)
      .setOnReceiveCallback(onReceive)
      .setOnFaildCallback(onFaild)
      .setOnRequestCallback(onRequest)
      .setBackgroundEnabled(bBackground);
    this.tasks.push(task);
  }

  getCurrentTask(): NetworkTask | undefined {
    // The head of the queue, undefined when it is empty. This is not `currTask`, which may be null
    // while tasks wait.
    return this.tasks[0];
  }

  getTasks(): readonly NetworkTask[] {
    // The live array, not a copy. `stopAllTasks` puts a new array in its place, so one fetched
    // earlier keeps the old tasks.
    return this.tasks;
  }

  setAutoDoNextTaskEnabled(on: boolean): void {
    this.bAutoDoNextTask = on;
  }

  onReceive(data: unknown): void {
    // Answers count only while a request is under way; one that arrives after `stopAllTasks` finds
    // no current task and is dropped.
    if (this.getState() !== NetworkState.request || !this.currTask) return;
    this.currTask.setResponseData(data);
    this.setNextState(NetworkState.response);
  }

  onFaild(text: string): void {
    if (this.getState() !== NetworkState.request || !this.currTask) return;
    this.currTask.setFaildMsg(text);
    this.setNextState(NetworkState.failed);
  }

  doNextTask(): void {
    // Without a current task nothing is shifted, so a task that is still waiting cannot be lost.
    if (!this.currTask) return;
    this.currTask = null;
    this.tasks.shift();
    this.setNextState(NetworkState.standby);
  }

  retryCurrentTask(): void {
    // The task is still at the head with its request data, so going back to standby is enough. In
    // other states the call does nothing.
    if (this.getState() === NetworkState.failed) this.setNextState(NetworkState.standby);
  }

  stopAllTasks(): void {
    this.tasks = [];
    // Cleared before disconnecting, so a callback that came during the disconnect would be
    // ignored.
    this.currTask = null;
    this.adapter.disconnect();
    this.setNextState(NetworkState.standby);
  }
}
