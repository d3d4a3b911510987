/*
 * Plays one speaker's turn in a story: figure, bubble and name enter, the line is typed, and
 * everything leaves again. Loading builds a spine, the player's avatar, both or neither from the
 * step's data and starts the entrance, whose end starts the typing. From then on tryFadingOut
 * drives it, first completing the line, then calling fadeOut, which destroys the view and reports
 * back. Subclasses supply the side and the turning of the figure.
 */
import { call, delay, ease, moveBy, moveTo, scaleTo, sequence } from '#engine/action';
import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrPool } from '#game/manager/core/mgrPool';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import type { StoryStep } from '#game/view/dialog/dress/story/steps';
import type { Timer } from '#zuframework/utils/Timer';
import type { Context } from '#zuframework/view/Context';
import type { Spine } from '#zuframework/view/node/Spine';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { showAvatar } from './showAvatar';
import type { vAvatar } from './vAvatar';

interface TalkContext extends Context {
  storyData: StoryStep;
}

const IDLE = 'mov_1';
const BUBBLE_DEPTH = 500;
/** Seconds for one character. The typing time in a step's row is that of three characters. */
const TYPING_TIME = 0.1 / 3;
/**
 * The bubble arrives after 0.4 + 0.15 = 0.55 seconds, just when the name begins to grow.
 */
const ENTER = { speaker: 0.5, bubbleWait: 0.4, bubble: 0.15, nameWait: 0.55, name: 0.15 };
const LEAVE = { wait: 0.4, time: 0.3, speakerRest: 0.02, rest: 0.1 };
/** A speaker who has finished makes room for the next one. */
const ASIDE = { x: 90, scale: 0.92, time: 0.2 };

/** A speaker of a story, with a bubble into which the line is typed. */
export abstract class StoryTalk extends withPrefab(ViewBase, [
  'node/vStoryLeftTalk',
  'node/vStoryRightTalk',
]) {
  declare context: TalkContext;

  /** Where the speakers of this side come from and go to. */
  protected abstract readonly outsideX: number;
  #spine: Spine | null = null;
  #avatar: vAvatar | null = null;
  #bubbleHome: Point = { x: 0, y: 0 };
  #typing: Timer | null = null;
  #bLeaving = false;

  /** Turns the speaker to the middle of the screen. */
  protected abstract turn(speakers: { spine: Spine | null; avatar: vAvatar | null }): void;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { name, spineId, bSelf } = this.context.storyData;
    this.labelName.string = name;
    this.labelContent.string = '';
    // Kept before the entrance lowers the bubble, since both the way in and the way out are
    // measured from it.
    this.#bubbleHome = { x: this.nodeContent.x, y: this.nodeContent.y };
    if (spineId) this.#spine = mgrPool.get('spine', spineId);
    if (this.#spine) this.nodeSpine.addChild(this.#spine);
    if (bSelf) this.#avatar = this.#showHer();
    this.turn({ spine: this.#spine, avatar: this.#avatar });
    this.#enter();
  }

  #showHer(): vAvatar {
    const { animation } = this.context.storyData;
    // The callback uses the constant assigned here, so it may run only after showAvatar has
    // returned.
    const avatar = showAvatar(this.nodeSpine, mgrCosmetic.getLastAvatar(), {
      fOnDrawn: () => avatar.playMovs(animation),
    });
    return avatar;
  }

  #enter(): void {
    const { animation } = this.context.storyData;
    this.#spine?.play(animation || IDLE);
    for (const speaker of [this.#spine, this.#avatar]) {
      if (!speaker) continue;
      // The present place is the goal of the move, so it's read before the speaker is put outside.
      const { x, y } = speaker;
      speaker.x = this.outsideX;
      speaker.runAction(moveTo(ENTER.speaker, { x, y }).easing(ease.backOut()));
    }
    const bubble = this.nodeContent;
    bubble.y -= BUBBLE_DEPTH;
    const arrive = moveTo(ENTER.bubble, this.#bubbleHome);
    bubble.runAction(
      sequence(
        delay(ENTER.bubbleWait),
        arrive,
        call(() => {
          this.registerAsyncValue('bBubbleStands', true);
          this.#type();
        }),
      ),
    );
    this.nodeName.scale = 0;
    this.nodeName.runAction(sequence(delay(ENTER.nameWait), scaleTo(ENTER.name, 1).easing(ease.backOut())));
  }

  // ---- the line ----

  get #line(): string {
    return this.context.storyData.texts?.[0] ?? '';
  }

  get #isWhole(): boolean {
    return this.labelContent.string === this.#line;
  }

  #type(): void {
    // Holds for an empty line, and for one that was completed while the bubble was still on its
    // way.
    if (this.#isWhole) return;
    const { effectDuration } = this.context.storyData;
    // An effectDuration of 0.3 means 0.1 seconds for each character; without one, or with 0, the
    // default applies.
    const pause = effectDuration ? effectDuration / 3 : TYPING_TIME;
    this.#typing = mgrEffect.wordForWordShow(this.labelContent, this.#line, pause);
  }

  #showWholeLine(): void {
    // The typing has to end first, or it would go on writing into the finished label.
    this.#typing?.stop();
    this.labelContent.string = this.#line;
  }

  // ---- going ----

  /** Shows the whole line; if it is there already, the speaker leaves. */
  tryFadingOut(callback?: () => void): void {
    if (!this.isResourceLoaded()) return;
    // A call that merely completes the line drops its callback; only the call that starts the
    // leaving passes it on.
    if (this.#isWhole) this.fadeOut(callback);
    else this.#showWholeLine();
  }

  fadeOut(callback?: () => void): void {
    // Leaving happens once: later calls are ignored together with their callbacks, so the spine
    // can't go back to the pool twice.
    if (this.#bLeaving) return;
    this.#bLeaving = true;
    const end = () => {
      this.destroy();
      callback?.();
    };
    // Before the load there is nothing to animate, so the view ends at once and still reports
    // back.
    if (!this.isResourceLoaded()) {
      end();
      return;
    }
    this.#showWholeLine();
    this.#stepAside();
    // The spine was taken from the pool, so it's detached and handed back, whereas the avatar is
    // destroyed.
    this.#sendAway(this.#spine, (spine) => {
      spine.removeFromParent();
      mgrPool.put(spine);
    });
    this.#sendAway(this.#avatar, (avatar) => avatar.destroy());
    const { x, y } = this.#bubbleHome;
    const sink = moveTo(LEAVE.time, { x, y: y - BUBBLE_DEPTH });
    // Also cancels an entrance under way, whose last step would start the typing.
    this.nodeContent.stopAllActions();
    // The bubble ends after 0.4 + 0.3 + 0.1 = 0.8 seconds and the speakers after 0.72, so the
    // spine is out before the view is destroyed.
    this.nodeContent.runAction(sequence(delay(LEAVE.wait), sink, delay(LEAVE.rest), call(end)));
  }

  #stepAside(): void {
    const { x, scale, time } = ASIDE;
    // Moves the holder, not the speakers in it, towards their own side: by -90 when outsideX is
    // negative. It's done after 0.2 seconds, before they set off at 0.4.
    this.nodeSpine.runAction(moveBy(time, { x: Math.sign(this.outsideX) * x, y: 0 }));
    this.nodeSpine.runAction(scaleTo(time, this.nodeSpine.scale * scale));
  }

  #sendAway(speaker: Node | null, end: (speaker: Node) => void): void {
    if (!speaker) return;
    // An unfinished entrance would pull against the move outwards.
    speaker.stopAllActions();
    const go = moveTo(LEAVE.time, { x: this.outsideX, y: speaker.y });
    speaker.runAction(sequence(delay(LEAVE.wait), go, delay(LEAVE.speakerRest), call(end)));
  }
}
