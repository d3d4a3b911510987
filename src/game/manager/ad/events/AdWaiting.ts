import { Timer } from '../../../../zuframework/utils/Timer';
import { mgrDirector } from '../../core/mgrDirector';

type Send = (message: string) => void;

/** What the player sees of a request that may take long: first that it is waited for, then that it has failed. */
export class AdWaiting {
  bWaiting = false;
  bFailding = false;
  #timer: Timer | null = null;

  constructor(private readonly send: Send) {}

  showWaiting(): void {
    this.hide();
    this.bWaiting = true;
    mgrDirector.openDialog('vAdWaitingDialog', null, true);
  }

  showFaild(): void {
    this.hide();
    this.bFailding = true;
    mgrDirector.openDialog('vAdFaildDialog', null, true);
  }

  hide(): void {
    this.hideWaiting();
    this.hideFaild();
  }

  hideWaiting(): void {
    this.send('MSG_AD_CLOSE_WAITING');
    this.bWaiting = false;
  }

  hideFaild(): void {
    this.send('MSG_AD_CLOSE_FAILD');
    this.bFailding = false;
  }

  /** The player has given it up; the dialog that said so closes itself. */
  end(): void {
    this.stopTimer();
    this.bWaiting = false;
    this.bFailding = false;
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
