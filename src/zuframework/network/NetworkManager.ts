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

/** Tasks in a row. Standing by hands none of them to the adapter: there is no server yet that would answer. */
export class NetworkManager extends FSMObject {
  tasks: NetworkTask[] = [];
  currTask: NetworkTask | null = null;
  bAutoDoNextTask = true;

  constructor(readonly adapter: NetworkAdapterBase) {
    super();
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
    fOnReceive: OnTask = null,
    fOnFaild: OnTask = null,
    fOnRequest: OnTask = null,
    bBackgroundEnabled?: boolean,
  ): void {
    if (!requestData) return;
    const callbacks = { fOnReceive, fOnFaild, fOnRequest };
    this.tasks.push(Object.assign(new NetworkTask(), { requestData, ...callbacks, bBackgroundEnabled }));
  }

  getCurrentTask(): NetworkTask | undefined {
    return this.tasks[0];
  }

  getTasks(): readonly NetworkTask[] {
    return this.tasks;
  }

  setAutoDoNextTaskEnabled(on: boolean): void {
    this.bAutoDoNextTask = on;
  }

  onReceive(data: unknown): void {
    if (this.getState() !== NetworkState.request || !this.currTask) return;
    this.currTask.responseData = data;
    this.setNextState(NetworkState.response);
  }

  onFaild(text: string): void {
    if (this.getState() !== NetworkState.request || !this.currTask) return;
    this.currTask.faildMsg = text;
    this.setNextState(NetworkState.failed);
  }

  doNextTask(): void {
    if (!this.currTask) return;
    this.currTask = null;
    this.tasks.shift();
    this.setNextState(NetworkState.standby);
  }

  retryCurrentTask(): void {
    if (this.getState() === NetworkState.failed) this.setNextState(NetworkState.standby);
  }

  stopAllTasks(): void {
    this.tasks = [];
    this.currTask = null;
    this.adapter.disconnect();
    this.setNextState(NetworkState.standby);
  }
}
