/*
 * Shows one game at a time on an icon that wobbles and leads to that game when clicked. The
 * question goes out on loading and again at the end of each wobble, and an answer replaces both
 * the picture and gameIndex. The icon stays hidden until the first answer with a game.
 */
import { call, delay, ease, repeatForever, rotateTo, sequence } from '#engine/action';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { type PromotedGames, promotion } from '#game/manager/core/tip/promotion';
import type { TouchLike } from '#zuframework/utils/Tools';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { showGamePicture } from './showGamePicture';

const WOBBLE = { angle: 15, rest: 1.5, half: 0.125, whole: 0.25, rate: 1.5 };

/** Another game, a new one every four seconds; it wobbles to be seen. */
export abstract class JumpIcon extends withPrefab(ViewBase, [
  'node/vHudJumpGameNode',
  'node/vHudJumpGameNodeCircle',
]) {
  /** Empty until the host has answered. */
  gameIndex = '';

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.setContentSize(this.nodeResource!.width, this.nodeResource!.height);
    // some hosts have no games
    this.nodeResource!.active = false;
    this.registerListeners({ MSG_SDK_OPEN_JUMP_RESULT: this.onMsgSdkOpenJumpResult });
    promotion.ask('single');
    this.#wobble();
  }

  /**
   * One round takes 1.5 + 0.125 + 3 × 0.25 + 0.125 + 1.5 = 4 s and ends with the next question.
   * The outer swings cover 15 degrees in half the time that the inner ones need for 30, so the
   * mean speed stays the same.
   */
  #wobble(): void {
    const { angle, rest, half, whole, rate } = WOBBLE;
    const swing = (to: number) => rotateTo(whole, to).easing(ease.powerInOut(rate));
    this.runAction(
      repeatForever(
        sequence(
          delay(rest),
          rotateTo(half, angle).easing(ease.powerOut(rate)),
          swing(-angle),
          swing(angle),
          swing(-angle),
          rotateTo(half, 0).easing(ease.powerIn(rate)),
          delay(rest),
          call(() => promotion.ask('single')),
        ),
      ),
    );
  }

  onMsgSdkOpenJumpResult({ type, jumpInfo: [game] }: PromotedGames): void {
    // Answers for the strip come by the same message. An empty answer leaves the last game in
    // place, still shown and clickable.
    if (type !== 'single' || !game) return;
    this.gameIndex = game.index;
    this.nodeResource!.active = true;
    showGamePicture(this.spriteIcon, game.url);
  }

  onTouchButtonJump(event: TouchLike): void {
    if (!event.isClick() || !this.gameIndex) return;
    mgrStatics.statisCommonEvent(mgrStatics.ENTERED, [15]);
    mgrSdk.jumpOtherGame(this.gameIndex, 'single');
  }
}
