/*
 * Offers a revive that runs out by itself. Watching the video calls fOnClickRestart, while the
 * close buttons and the end of the countdown share one path to fOnClickClose. The caller decides
 * what either answer means for the game.
 */
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import type { TouchLike } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { countDown } from '../ad/countDown';

export const REVIVE = 'video_hallowmas_game_restart';
const SECONDS = 10;

interface RestartContext extends Context {
  /** The video has been watched. */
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

  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = REVIVE;
    // Doesn't close this dialog: whoever opened it has to do so in the callback, as the game's
    // #revive does.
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
    const show = (left: number) => {
      this.labelTime.string = zu.format('倒计时：%d', left);
    };
    countDown(this.buttonRestart, SECONDS, show, () => this.#giveUp());
  }

  #giveUp(): void {
    // The countdown and a tap on close can both get here. Without this check the second would run
    // fOnClickClose again and open another fail dialog.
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
