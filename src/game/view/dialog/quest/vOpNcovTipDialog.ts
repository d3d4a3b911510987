/*
 * Steps through three pictures with one handler for both buttons, moving currIndex forward until
 * the last picture, where a tap collects the reward and closes the dialog. fill derives everything
 * visible from currIndex and mgrOpNcov, so it can be called again at any time outside a slide.
 * During a slide bBanButton blocks taps and refills, and the slide's last step calls fill and then
 * lifts the block.
 */
import { call, delay, ease, fadeIn, fadeOut, moveBy, scaleTo, sequence } from '#engine/action';
import { Node } from '#engine/scene/Node';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrOpNcov } from '#game/manager/quest/mgrOpNcov';
import type { ScleableButton } from '#zuframework/component/ScleableButton';
import type { TouchLike } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

const SLIDE_WIDTH = 400;
const SLIDE_TIME = 0.5;
const SLIDE_RATE = 1.5;

/** Three pictures on staying healthy; the last one pays once a day. */
export class vOpNcovTipDialog extends withPrefab(DialogBase, 'dialog/vOpNcovTipDialog', {
  CC_buttonReward: 'onTouchButtonNext',
  CC_spriteImage1: Node,
  CC_spriteImage2: Node,
  CC_spriteImage3: Node,
}) {
  currIndex = 0;
  /** While the pictures change. */
  bBanButton = false;

  #slides: Node[] = [];

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.#slides = [this.spriteImage1, this.spriteImage2, this.spriteImage3];
    this.nodeButton.opacity = 0;
    this.#showButtons();
    this.fill();
    // A day change during a slide is skipped here, because fill would hide the picture that is
    // leaving; the slide's own final fill picks up the new day.
    this.registerListeners({ MSG_DAY_CHANGED: () => !this.bBanButton && this.fill() });
  }

  fill(): void {
    for (const [i, slide] of this.#slides.entries()) slide.active = i === this.currIndex;
    // The order of the checks matters: the icon and amount are loaded only on the last picture and
    // while the reward can be received. If #showReward finds no reward or icon, the next button
    // stays.
    const bReward = this.#isLast() && mgrOpNcov.canReceive() && this.#showReward();
    this.#setShown(this.buttonReward, bReward);
    this.#setShown(this.buttonNext, !bReward);
  }

  #isLast(): boolean {
    return this.currIndex === this.#slides.length - 1;
  }

  #showReward(): boolean {
    const [reward] = mgrOpNcov.getRewards();
    const icon = reward && mgrCfg.get('item_template_db', reward[0])?.icon;
    if (!icon) return false;
    this.spriteRewardIcon.loadSpriteFrameAndKeepSize(icon);
    this.labelRewardAmount.string = zu.format('%d', reward[1]);
    return true;
  }

  /** Both buttons lie in the same place, so the one that is seen has to lie on top of the other. */
  #setShown({ node }: ScleableButton, bShown: boolean): void {
    node.opacity = bShown ? 255 : 0;
    node.zIndex = bShown ? 1 : 0;
  }

  #showButtons(): void {
    this.nodeButton.runAction(sequence(delay(1), fadeIn(0.5)));
  }

  onTouchButtonNext(event: TouchLike): void {
    if (!event.isClick() || this.bBanButton || this.bClosing) return;
    if (this.#isLast()) {
      mgrOpNcov.tryReceive();
      this.closeDialog();
      return;
    }
    this.currIndex++;
    this.#changeSlide(this.#slides[this.currIndex - 1]!, this.#slides[this.currIndex]!);
  }

  /**
   * Both pictures travel 400 to the left in 0.5 seconds: the old one leaves, the new one goes from
   * x 400 to 0, and then swells to 1.05 and settles at 1. The block lasts 0.5 + 0.1 + 0.5 = 1.1
   * seconds.
   */
  #changeSlide(last: Node, next: Node): void {
    this.bBanButton = true;
    const toLeft = () => moveBy(SLIDE_TIME, { x: -SLIDE_WIDTH, y: 0 }).easing(ease.powerIn(SLIDE_RATE));
    last.runAction(toLeft());
    // The block ends after 1.1 seconds, but the buttons need 0.3 + 1 + 0.5 = 1.8 to return, so a
    // quick second tap can find this fade still running.
    this.nodeButton.stopAllActions();
    this.nodeButton.runAction(
      sequence(
        fadeOut(0.3),
        call(() => this.#showButtons()),
      ),
    );
    next.active = true;
    next.x = SLIDE_WIDTH;
    next.runAction(
      sequence(
        toLeft(),
        scaleTo(0.1, 1.05).easing(ease.powerInOut(SLIDE_RATE)),
        scaleTo(0.5, 1).easing(ease.backOut()),
        call(() => {
          // At 1.1 seconds the buttons are still faded out, so the change from next to reward is
          // not seen.
          this.fill();
          this.bBanButton = false;
        }),
      ),
    );
  }
}
