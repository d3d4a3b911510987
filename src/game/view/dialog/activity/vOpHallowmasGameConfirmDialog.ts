/*
 * Opens the way into the first game and sees that the caller's callback runs when the player is
 * done. If a game starts, the callback travels in the game's context and runs when that closes. If
 * none starts, it runs as this dialog begins to close. The flag set in gameContext decides between
 * the two, so the callback isn't run by both.
 */
import { delay, repeatForever, scaleTo, sequence } from '#engine/action';
import { hallowmas } from '#game/manager/activity/hallowmas';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { withPrefab } from '#zuframework/view/withPrefab';
import { HallowmasStartBase } from './HallowmasStartBase';

const EVENT_TAPPED = 100205;
const NAME = 'vOpHallowmasGameConfirmDialog';

interface ConfirmContext extends Context {
  /** Runs when the player is back on the main screen. */
  callback?: () => void;
}

/** Says how the pumpkin boxes are played, and starts the first game. */
export class vOpHallowmasGameConfirmDialog extends withPrefab(HallowmasStartBase, `dialog/${NAME}`, {
  CC_buttonAdClose: 'onTouchButtonClose',
}) {
  declare context: ConfirmContext;
  protected readonly startEvent = 8001;
  #bStarted = false;

  override onResourceLoaded(): void {
    this.video.look = {
      button: this.buttonStartAd.node,
      close: this.buttonClose.node,
      giveUp: this.buttonAdClose.node,
      besideX: 90,
    };
    super.onResourceLoaded();
    mgrGuide.registerGuideNode(`${NAME}.buttonStart`, this.buttonStart.node);
    this.sendMsg('MSG_GUIDE_POINT', { id: `${NAME}.beginButtonStart` });
  }

  protected override fill(): void {
    super.fill();
    // Relies on super.fill having decided whether the video button is shown, so the base class
    // must run first.
    const { node } = this.buttonStartAd.node.active ? this.buttonStartAd : this.buttonStart;
    // Filling again would otherwise put a second pulse on top of the first.
    node.stopAllActions();
    // The plain button pulses just when a free play is left. One round takes 0.3 + 0.3 + 0.2 = 0.8
    // seconds.
    if (node === this.buttonStartAd.node || hallowmas.hasFreePlay())
      node.runAction(repeatForever(sequence(scaleTo(0.3, 1.1), scaleTo(0.3, 1), delay(0.2))));
  }

  protected override gameContext(): Context {
    this.#bStarted = true;
    return { fOnDialogClose: () => this.context.callback?.() };
  }

  override onCloseDialogStart(): void {
    super.onCloseDialogStart();
    if (!this.#bStarted) this.context.callback?.();
  }

  override onTouchButtonStart(event: TouchLike): void {
    if (!event.isClick() || this.bClosing) return;
    mgrStatics.statisCommonEvent(EVENT_TAPPED);
    this.sendMsg('MSG_GUIDE_POINT', { id: `${NAME}.buttonStart.click` });
    super.onTouchButtonStart(event);
  }

  override onTouchButtonStartAd(event: TouchLike): void {
    // Filters the statistics alone; the event itself is passed on to the base class in any case.
    if (event.isClick() && !this.bClosing) mgrStatics.statisCommonEvent(EVENT_TAPPED);
    super.onTouchButtonStartAd(event);
  }
}
