import {
  call,
  delay,
  ease,
  fadeIn,
  fadeOut,
  fadeTo,
  moveBy,
  parallel,
  rotateBy,
  scaleTo,
  sequence,
} from '#engine/action';
import { view as glass } from '#engine/scene/view';
import { Light } from '#engine/ui/Light';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { hintedShopItem, hintFor } from './hint';
import type { ResultView } from './ResultView';
import { calmDown, cheer } from './spotlights';

export const SOUND_APPLAUSE = 208;
const SOUND_PASSED = 201;
const SOUND_SORRY = 171;
const FALL = { time: 0.3, height: 260 };
const RAYS_TURN = 14;
/** The bright hall on her: from the ground, from above, and the beam before her. */
const BRIGHT = { ground: '#ffe9ff', above: '#ffffff', beam: 38 };
const BRIGHTEN = 0.4;
/** Where confetti is shot: shares of the screen from its middle, and seconds after the badge has landed. */
const CANNONS = [
  { x: -0.42, y: -0.3, wait: 0.05 },
  { x: 0.42, y: -0.3, wait: 0.25 },
  { x: -0.3, y: -0.1, wait: 1.1 },
  { x: 0.3, y: -0.1, wait: 1.3 },
];

/** The hall lights up and she with it, and confetti rains. */
const celebrate = (view: ResultView): void => {
  view.nodeMask.runAction(fadeOut(BRIGHTEN));
  view.nodeLights.runAction(fadeIn(BRIGHTEN));
  view.nodeBeam.runAction(fadeTo(BRIGHTEN, BRIGHT.beam));
  const light = view.nodeAvatar.getComponent(Light)!;
  view.nodeAvatar.runAction(light.turnTo(BRIGHTEN, BRIGHT.ground, BRIGHT.above));
  mgrEffect.rotateForever(view.nodeRays, RAYS_TURN);
  cheer(view);
  view.nodePaperRain.y += glass.beyond.top;
  view.nodePaperRain.active = true;
  mgrSound.play(SOUND_APPLAUSE);
  const { width, height } = mgrDirector.size;
  for (const { x, y, wait } of CANNONS) {
    const shoot = () => mgrTip.playParticleIn(view.nodeResource!, 'bao_2', { x: x * width, y: y * height });
    view.runAction(sequence(delay(wait), call(shoot)));
  }
};

/** Says kindly what would have helped. */
const comfort = ({ nodeHint, nodeHintClover, labelHint, buttonHint, stage, context }: ResultView): void => {
  if (!stage.hint) return;
  const hint = hintFor(stage, context.structAvatar.getUsedPartIds());
  const bShop = !!stage.hintView && hint === stage.hint && !!hintedShopItem(stage);
  labelHint.string = hint;
  nodeHint.active = true;
  // a clover wishes luck where no shop can help
  buttonHint.node.active = bShop;
  nodeHintClover.active = !bShop;
  mgrEffect.scalePop(nodeHint, 0.35);
};

const land = (view: ResultView): void => {
  const { nodeRate: rate, bStagePassed } = view;
  if (!bStagePassed) {
    rate.runAction(sequence(rotateBy(0.12, 5), rotateBy(0.2, -8), rotateBy(0.16, 3)));
    calmDown(view);
    comfort(view);
    return;
  }
  mgrTip.playParticleIn(rate, 'result_bao1', { scale: 1.3 });
  mgrTip.playParticleIn(view.labelScore.node, 'bao_2');
  rate.runAction(sequence(scaleTo(0.07, 1.16, 0.9), scaleTo(0.09, 0.96, 1.06), scaleTo(0.08, 1)));
  celebrate(view);
};

/** The badge falls into its place, and the hall applauds or comforts. */
export const dropBadge = (view: ResultView): void => {
  const { nodeRate: rate, bStagePassed } = view;
  rate.active = true;
  rate.scale = 0;
  rate.y += FALL.height;
  mgrSound.play(bStagePassed ? SOUND_PASSED : SOUND_SORRY);
  const fall = moveBy(FALL.time, { x: 0, y: -FALL.height }).easing(ease.powerIn(2));
  rate.runAction(
    sequence(
      parallel(scaleTo(FALL.time, 1), fall),
      call(() => land(view)),
    ),
  );
};
