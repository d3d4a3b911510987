/*
 * Shows a value changing over time: a number that rolls, a bar that fills, a text that is typed.
 * Rolling stops the node's other actions first, so a new roll replaces one under way.
 */
import { actionFloat, call, scaleTo, sequence } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import type { Label } from '#engine/ui/Label';
import type { ProgressBar } from '#engine/ui/ProgressBar';
import { Timer } from '#zuframework/utils/Timer';

interface Rolled extends Node {
  _originScale?: number;
}

const POP_SCALE = 1.5;

/** Counts up or down while the label pops. */
export const rollLabelAmount = (
  label: Label,
  duration = 0.3,
  from = 0,
  to = 0,
  onDone?: (() => void) | null,
): void => {
  // Nothing to roll: the text stays as it is and `onDone` isn't called.
  if (from === to) return;
  const node: Rolled = label.node;
  node.stopAllActions();
  // Kept from the first roll on. A roll that interrupts another would otherwise take the enlarged
  // size for the normal one.
  node._originScale ??= node.scale || 1;
  const scale = node._originScale;
  node.runAction(sequence(scaleTo(duration, POP_SCALE * scale), scaleTo(0.8 * duration, scale)));
  const show = (value: number): void => {
    label.string = String(Math.floor(value));
  };
  // Runs beside the pop: by default `onDone` comes after 0.3 seconds, while the label shrinks
  // until 0.54.
  node.runAction(
    sequence(
      actionFloat(duration, from, to, show),
      call(() => onDone?.()),
    ),
  );
};

export const rollProgressBarPercent = (
  bar: ProgressBar,
  duration = 0.3,
  from = 0,
  to = 0,
  onStep?: ((progress: number) => void) | null,
  onDone?: (() => void) | null,
): void => {
  if (from === to) return;
  bar.node.stopAllActions();
  const show = (progress: number): void => {
    bar.progress = progress;
    onStep?.(progress);
  };
  bar.node.runAction(
    sequence(
      actionFloat(duration, from, to, show),
      call(() => onDone?.()),
    ),
  );
};

/** Letter by letter. The caller may stop the timer early. */
export const wordForWordShow = (label: Label, text: string, step = 0.1): Timer => {
  label.string = '';
  return Timer.callLoop(step, (timer) => {
    if (!label.isValid || timer.count > text.length) timer.stop();
    else label.string = text.slice(0, timer.count);
  });
};
