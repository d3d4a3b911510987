import { mgrAd } from '#game/manager/ad/mgrAd';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { Timer } from '#zuframework/utils/Timer';
import type { TouchLike } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

export const REVIVE = 'video_hallowmas_game_restart';
const SECONDS = 10;

interface RestartContext extends Context {
  /** The video was seen. */
  fOnClickRestart: () => void;
  fOnClickClose: () => void;
}

/** Full hearts for a video, for ten seconds. */
export class vOpHallowmasGameRestartDialog extends withPrefab(
  DialogBase,
  'dialog/vOpHallowmasGameRestartDialog',
  { CC_buttonAdClose: 'onTouchButtonClose' },
) {
  declare context: RestartContext;
  #seconds = SECONDS;

  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = REVIVE;
    video.onPaid = () => this.context.fOnClickRestart();
  });

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.#video.look = {
      mark: this.spriteAdFlag.node,
      button: this.buttonRestart.node,
      close: this.buttonClose.node,
      giveUp: this.buttonAdClose.node,
      besideX: 90,
    };
    this.#video.dress();
    this.#showTime();
    Timer.callLoop(1, () => this.#onSecond(), this);
  }

  #onSecond(): void {
    // a finger on the button came in time
    if (mgrAd.isAwaitingVideo() || this.bClosing || this.buttonRestart._bFocused) return;
    this.#seconds--;
    this.#showTime();
    if (this.#seconds <= 0) this.#giveUp();
  }

  #showTime(): void {
    this.labelTime.string = zu.format('倒计时：%d', this.#seconds);
  }

  #giveUp(): void {
    if (this.bClosing) return;
    this.context.fOnClickClose();
    this.closeDialog(true);
  }

  onTouchButtonRestart(event: TouchLike): void {
    if (event.isClick() && !this.bClosing) this.#video.ask();
  }

  override onTouchButtonClose(event: TouchLike): void {
    if (event.isClick()) this.#giveUp();
  }
}
