/*
 * Plays the steps of a story one after another as a small state machine. Ready shows the present
 * step, playing waits for its time or a tap, and ending moves the index on and returns to ready
 * while steps are left. Pictures and texts run on their own clock beside this and may outlast
 * their step, so `update` moves to clear only when neither a step nor such a thing remains. Clear
 * and the skip button meet in one closing method, which runs the callback and closes the dialog.
 */
import { fadeOut, removeSelf, sequence } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import { clock } from '#engine/time/clock';
import { Widget } from '#engine/ui/Widget';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrSound } from '#game/manager/core/mgrSound';
import { placeOf } from '#game/manager/dress/stage/roomPictures';
import type { StoryTalk } from '#game/view/node/dress/StoryTalk';
import { vStoryLeftTalk } from '#game/view/node/dress/vStoryLeftTalk';
import { vStoryRightTalk } from '#game/view/node/dress/vStoryRightTalk';
import { Timer } from '#zuframework/utils/Timer';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { FSMDialogBase } from '#zuframework/view/FSMDialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { type StoryStep, StoryStepType } from './story/steps';
import { createPicture, createText } from './story/things';

interface StoryContext extends Context {
  storyId: number;
  /** The story takes place where this stage does. */
  stageId?: number | string;
  /** Runs when the story has been told, or skipped. */
  finishCallback?: () => void;
}

/**
 * Ready, playing and ending repeat for each step; clear comes once, after the last step and the
 * last picture or text.
 */
export enum StoryState {
  ready = 1,
  playing = 2,
  ending = 3,
  clear = 4,
}

const SOUND = 3;
const SHADOW_OPACITY = 220;
const FADE_TIME = 0.3;
/** Pictures lie above talks and texts. */
const PICTURE_ORDER = 20;

/** The scene before a stage, step by step as `story_db` tells it. */
export class vStoryDialog extends withPrefab(FSMDialogBase, 'dialog/vStoryDialog') {
  /**
   * `declare` gives the inherited field a narrower type without creating a new one, which could
   * overwrite the context set by the base constructor.
   */
  declare context: StoryContext;
  /**
   * Grows by one in `onEnterEnding`. Once it equals the number of steps, `#step` is undefined, and
   * that is the sign that all has been shown.
   */
  #index = 0;
  #stepTimer: Timer | null = null;
  /**
   * The latest talk, which may belong to a step already past. It is null before the first talk and
   * after a tap has sent the speaker away.
   */
  #talk: StoryTalk | null = null;
  /** Pictures and texts, each with the time when it goes. `clock.elapsed` doesn't mind if the device's clock is changed. */
  #things: { node: Node; end: number }[] = [];

  constructor(context?: Context) {
    super(context);
    this.context.bImmediately = true;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    this.setShadowOpacity(SHADOW_OPACITY);
    mgrSound.play(SOUND);
    // Without a `stageId`, row 0 is looked up. If no row is found, the background stays as the
    // prefab has it.
    const stage = mgrCfg.get('stage_db', this.context.stageId ?? 0);
    if (stage) this.spriteBg.loadSpriteFrame(placeOf(stage));
    this.registerState(StoryState.ready, 'onEnterReady');
    this.registerState(StoryState.playing, 'onEnterPlaying', null, 'onLeavePlaying');
    this.registerState(StoryState.ending, 'onEnterEnding');
    this.registerState(StoryState.clear, 'onEnterClear');
    this.setNextState(StoryState.ready);
  }

  override isClickShadowClose(): boolean {
    return this.getState() === StoryState.clear;
  }

  /**
   * A thing leaves the list in the same frame in which its fading starts, so it isn't faded again
   * in the next one. The check for clear at the top keeps the change to that state from being
   * asked for again in later frames.
   */
  override update(dt: number): void {
    super.update(dt);
    if (!this.isResourceLoaded() || this.getState() === StoryState.clear) return;
    const now = clock.elapsed();
    const isOver = ({ end }: { end: number }) => now > end;
    for (const { node } of this.#things.filter(isOver)) node.runAction(fadeOut(FADE_TIME));
    this.#things = this.#things.filter((thing) => !isOver(thing));
    if (!this.#step && !this.#things.length) this.setNextState(StoryState.clear);
  }

  /**
   * Undefined past the last step and also for a story that isn't in the table. Such a story stays
   * in ready until `update` leads it to clear.
   */
  get #step(): StoryStep | undefined {
    return mgrCfg.get('story_db', this.context.storyId)?.[this.#index];
  }

  /** The speaker of the present step. An earlier one may still stand there. */
  get #speaker(): StoryTalk | null {
    // Compares the step objects themselves, not their indexes. This holds as long as the table
    // hands out the same object that `#show` gave to the talk.
    return this.#talk?.context.storyData === this.#step ? this.#talk : null;
  }

  // ---- states ----

  onEnterReady(): void {
    // With no step the state stays ready, and `onEnterPlaying` can count on a step being there.
    const step = this.#step;
    if (!step) return;
    this.#show(step);
    this.setNextState(StoryState.playing);
  }

  /**
   * A talk replaces the one before it, while pictures and texts are kept with a time of their own.
   * A background step only takes the background away; no step brings it back.
   */
  #show(step: StoryStep): void {
    switch (step.type) {
      case StoryStepType.left:
        this.#say(step, vStoryLeftTalk.with({ storyData: step }));
        break;
      case StoryStepType.right:
        this.#say(step, vStoryRightTalk.with({ storyData: step }));
        break;
      case StoryStepType.img:
        this.#keep(step, createPicture(step), PICTURE_ORDER);
        break;
      case StoryStepType.text:
        this.#keep(step, createText(step));
        break;
      case StoryStepType.bg:
        if (this.spriteBg.isValid) this.spriteBg.node.runAction(sequence(fadeOut(FADE_TIME), removeSelf()));
    }
  }

  /** The previous speaker leaves in front of the new one. */
  #say({ index }: StoryStep, talk: StoryTalk): void {
    this.#talk?.fadeOut();
    this.#talk = talk;
    talk.addComponent(Widget, (widget) => {
      widget.bottom = 0;
    });
    // A later talk gets a lower order: step 3 lies at -3 and step 4 at -4, behind it. Texts at
    // order 0 are thus above the talks of later steps.
    this.nodeContent.addChild(talk, -index);
  }

  /**
   * `duration` is in seconds and the clock in milliseconds, so a duration of 4 ends 4000 after
   * now. It isn't tied to `stepDuration`, which only decides when the next step comes.
   */
  #keep({ duration }: StoryStep, node: Node, order = 0): void {
    this.nodeContent.addChild(node, order);
    this.#things.push({ node, end: clock.elapsed() + 1000 * duration });
  }

  /**
   * The timer leads to ending after `stepDuration`. A picture or text has no speaker, so its time
   * begins at once.
   */
  onEnterPlaying(): void {
    const step = this.#step!;
    const begin = () => {
      this.#stepTimer = Timer.callLater(step.stepDuration, () => this.setNextState(StoryState.ending), this);
    };
    // the time of a talk begins when its bubble stands
    const talk = this.#speaker;
    if (talk) talk.monitorAsyncValue('bBubbleStands', true, begin);
    else begin();
  }

  /**
   * A tap can end the step before its timer does. If the timer ran on, it would end the following
   * step too early.
   */
  onLeavePlaying(): void {
    this.#stepTimer?.stop();
  }

  /**
   * After the last step the state stays ending. `update` then waits for the remaining pictures and
   * texts before it goes on to clear.
   */
  onEnterEnding(): void {
    this.#index++;
    if (this.#step) this.setNextState(StoryState.ready);
  }

  onEnterClear(): void {
    this.#finish();
  }

  /**
   * The skip button and the clear state can both get here. The callback is taken out of the
   * context before it runs, so that a second pass finds none.
   */
  #finish(): void {
    if (this.bClosing) return;
    const { finishCallback } = this.context;
    this.context.finishCallback = undefined;
    finishCallback?.();
    this.closeDialog(true);
  }

  // ---- touches ----

  override getWayOut(): RegExp {
    return /^CC_buttonSkip$/;
  }

  onTouchButtonSkip(event: TouchLike): void {
    if (event.isClick()) this.#finish();
  }

  /** Shows the whole line, or sends the speaker away and goes on. */
  onTouchButtonClick(event: TouchLike): void {
    // During a picture or text there is no speaker and the tap has no effect. The same holds
    // outside playing, when the step is already changing.
    const talk = this.#speaker;
    if (!event.isClick() || !talk || this.getState() !== StoryState.playing) return;
    talk.tryFadingOut(() => {
      // the step may have ended by itself meanwhile
      if (this.#speaker !== talk) return;
      // Forgets the speaker who has gone, so that `#say` doesn't fade the same talk out once more
      // for the next step.
      this.#talk = null;
      this.setNextState(StoryState.ending);
    });
  }
}
