import { onReset } from '#engine/boot/reset';
import type { MessageName, Payloads } from '#engine/events';
import { guard } from '#engine/report';
import { messageOf } from '../utils/messageOf';
import { type Listeners, MsgHandler } from './MsgHandler';

declare global {
  interface Messages {
    MSG_RECORD_RESET: void;
    MSG_LOGIN_UID_CHANGED: void;
  }
}

type ManagerClass = typeof Manager;

/** What belongs to each manager class alone. As static fields of the base all of them would share it. */
interface Own {
  handler: MsgHandler;
  networkRegistered: boolean;
}

const owned = new Map<ManagerClass, Own>();

const ownOf = (manager: ManagerClass): Own => {
  let own = owned.get(manager);
  if (!own) {
    own = { handler: new MsgHandler(), networkRegistered: false };
    owned.set(manager, own);
  }
  return own;
};

/** The base of all game services: used through the class, never instantiated. */
export class Manager {
  static _managerInstances: ManagerClass[] = [];
  /** Managers start and load in the order of their places: tables first, then the record, then those that read it. */
  static place = 100;

  static init(): void {
    Manager._managerInstances.push(this);
    this._msgHander.startProcMsg();
  }

  static get _msgHander(): MsgHandler {
    return ownOf(this).handler;
  }

  static get _bNetworkResponseRegistered(): boolean {
    return ownOf(this).networkRegistered;
  }

  static loadAllManagers(): void {
    for (const manager of Manager._managerInstances) {
      try {
        manager.onLoad();
      } catch (error) {
        console.error('Manager.loadAllManager has error', manager.name, messageOf(error), error);
      }
    }
  }

  static onLoad(): void {
    this.registerListeners({
      MSG_RECORD_RESET: () => this.loadRecord(),
      MSG_LOGIN_UID_CHANGED: () => this.loadUserRecord(),
    });
    if (ownOf(this).networkRegistered) return;
    ownOf(this).networkRegistered = true;
    this.onRegisterNetworkResponseListeners();
  }

  static loadRecord(): void {}
  static saveRecord(): void {}
  static loadUserRecord(): void {}
  static saveUserRecord(): void {}
  static onRegisterNetworkResponseListeners(): void {}

  // ---- called by the manager that watches the day and the clock: each of them for all managers before the next one ----

  /** A new day has begun, perhaps while nobody played. Then the open views hear `MSG_DAY_CHANGED`. */
  static refreshDailyData(): void {}
  /** At each start, and when the device's clock went back: `Tools.cutTime` for the times that are saved. */
  static cutTimes(): void {}
  /** At each start, and on a new day: goals count what the other managers hold by now. */
  static refreshGoals(): void {}

  static callAll(step: 'refreshDailyData' | 'cutTimes' | 'refreshGoals'): void {
    for (const manager of Manager._managerInstances)
      guard(`${step} of ${manager.name}`, () => manager[step]());
  }

  static registerListeners(listeners: Listeners): void {
    this._msgHander.registerListeners(listeners, this);
  }

  static startProcMsg(): void {
    this._msgHander.startProcMsg();
  }

  static stopProcMsg(): void {
    this._msgHander.stopProcMsg();
  }

  static sendMsg<K extends MessageName>(name: K, ...payload: Payloads[K]): void {
    this._msgHander.sendMsg(name, ...payload);
  }
}

onReset(() => {
  Manager._managerInstances = [];
  owned.clear();
});
