import { Const } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { Timer } from '#zuframework/utils/Timer';

declare global {
  interface Messages {
    MSG_AD_CLOSE_WAITING: void;
    MSG_AD_CLOSE_FAILD: void;
  }
}

type Send = (message: 'MSG_AD_CLOSE_WAITING' | 'MSG_AD_CLOSE_FAILD') => void;

/** The dialogs shown while the player waits for a video: first that it is loading, after a while that it has failed. */
export class AdWaiting {
  bWaiting = false;
  bFailding = false;
  #timer: Timer | null = null;

  constructor(private readonly send: Send) {}

  get isOn(): boolean {
    return this.bWaiting || this.bFailding;
  }

  showWaiting(): void {
    this.hide();
    this.bWaiting = true;
    this.#open('vAdWaitingDialog');
  }

  showFaild(): void {
    this.hide();
    this.bFailding = true;
    this.#open('vAdFaildDialog');
  }

  /** High enough to lie above any dialog that can ask for a video. */
  #open(viewName: 'vAdWaitingDialog' | 'vAdFaildDialog'): void {
    mgrDirector.openDialog(viewName, { globalDialogzIndex: Const.GLOBAL_ORDER_NATIVE_VIEW }, true);
  }

  hide(): void {
    this.hideWaiting();
    this.hideFaild();
  }

  hideWaiting(): void {
    this.bWaiting = false;
    this.send('MSG_AD_CLOSE_WAITING');
  }

  hideFaild(): void {
    this.bFailding = false;
    this.send('MSG_AD_CLOSE_FAILD');
  }

  end(): void {
    this.stopTimer();
    this.hide();
  }

  startTimer(seconds: number): void {
    this.stopTimer();
    this.#timer = Timer.callLater(seconds, () => this.showFaild());
  }

  stopTimer(): void {
    this.#timer?.stop();
    this.#timer = null;
  }
}
