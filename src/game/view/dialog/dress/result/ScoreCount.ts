/*
 * Splits the score into six random steps and lets their labels rise into the total one after
 * another. start() opens the book and its light, then sends off an #add for each step, or goes
 * straight to #finish if the score is 0. An arriving step passes through #join to #show, which
 * keeps the running sum and reveals the mark for the reached target. The last step calls #finish,
 * which shows the exact score and then calls `onEnd`.
 */
import {
  actionFloat,
  call,
  delay,
  ease,
  fadeIn,
  fadeOut,
  fadeTo,
  moveBy,
  parallel,
  repeatForever,
  scaleTo,
  sequence,
} from '#engine/action';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { Tools } from '#zuframework/utils/Tools';
import type { ResultView } from './ResultView';

const SOUND_JOINS = 305;
const STEPS = 6;
const RISE = 270;
const TAG_PULSE = 1;

/** Six random parts that make up the total. */
export const scoreSteps = (total: number): number[] => {
  // For a total of 1000 this is 83, so the fixed halves make 498 and random extras come on top.
  // Below 12 it is 0, and then at most two steps get anything.
  const half = Math.floor(total / STEPS / 2);
  const steps = Array.from({ length: STEPS }, () => half + Tools.random(0, half));
  // What is missing goes to two random places, perhaps the same one twice: a rest of 5 is added as
  // 2 and 3. So the steps always add up to the total.
  const rest = total - steps.reduce((sum, step) => sum + step);
  for (const share of [Math.floor(rest / 2), Math.ceil(rest / 2)]) steps[Tools.random(STEPS) - 1]! += share;
  return steps;
};

/** Counts up the score in the book. */
export class ScoreCount {
  #sum = 0;

  constructor(
    private readonly view: ResultView,
    private readonly onEnd: () => void,
  ) {}

  start(): void {
    const { view } = this;
    const { nodeScoreBook: book, nodeScoreBookLight: light } = view;
    // Read before the light is flattened to 0 below, as `grow` needs the full height for its end.
    const { width, height } = light;
    const steps = scoreSteps(view.score);
    for (const [i, label] of view.labelScoreAdds.entries()) {
      label.string = String(steps[i]);
      label.node.active = false;
    }
    view.nodeResultInfo.opacity = 255;
    light.setContentSize(width, 0);
    book.opacity = 0;
    const pulse = repeatForever(sequence(fadeTo(0.3, 155), fadeTo(0.3, 255)));
    const count = () => {
      light.runAction(pulse);
      // At a score of 0 the six invisible steps would only cost two seconds, 0.3 * 5 + 0.5.
      if (view.score) for (const [i, step] of steps.entries()) this.#add(i, step);
      else this.#finish();
    };
    const grow = actionFloat(0.3, 0, height, (now) => light.setContentSize(width, now));
    book.runAction(sequence(fadeIn(0.1), grow, call(count)));
  }

  #add(i: number, step: number): void {
    const { node } = this.view.labelScoreAdds[i]!;
    const bLast = i === STEPS - 1;
    const join = () => {
      // A step of 0 makes no sound and no sparks, but the last one still has to finish the count.
      if (step) this.#join(step);
      if (bLast) this.#finish();
    };
    node.active = true;
    node.opacity = 0;
    const rise = moveBy(0.5, { x: 0, y: RISE }).easing(ease.sineIn());
    // a step of 0 takes its time like the others, but stays invisible
    node.runAction(
      sequence(delay(0.3 * i), parallel(fadeTo(0.1, step ? 255 : 0), rise), call(join), fadeOut(0.1)),
    );
  }

  #join(step: number): void {
    mgrSound.play(SOUND_JOINS);
    this.#show(this.#sum + step);
    const { node } = this.view.labelScore;
    // Only the earlier pulse is stopped, by its tag, so that two never pull at the scale together.
    node.stopActionByTag(TAG_PULSE);
    node.runAction(sequence(scaleTo(0.1, 1.1), scaleTo(0.1, 1))).tag = TAG_PULSE;
    mgrTip.playParticleIn(this.view.nodeScoreSparks, 'result_bao1', { scale: 0.8 });
  }

  #show(sum: number): void {
    const { view } = this;
    this.#sum = sum;
    view.labelScore.string = String(sum);
    const { nodeTargetReached: tick } = view;
    // An active mark means that the target was reached before, so it pops up only once. A stage
    // without a target score counts as 0 and is reached with the first sum shown.
    if (tick.active || sum < (view.stage.targetScore || 0)) return;
    const { scale } = tick;
    tick.active = true;
    tick.scale = 0;
    tick.runAction(scaleTo(0.3, scale).easing(ease.backOut()));
  }

  #finish(): void {
    const { view } = this;
    // At a score of 0 this is the first #show, which writes the 0 and may still reveal the mark.
    this.#show(view.score);
    view.labelScore.node.runAction(
      sequence(
        delay(0.3),
        call(() => {
          mgrTip.playParticleIn(view.labelScore.node, 'js_xingxing');
          this.onEnd();
        }),
      ),
    );
  }
}
