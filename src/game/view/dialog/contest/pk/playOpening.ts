/*
 * Plays the entrance of the contest screen. Subject, buttons and right corner come in through a
 * shared effect, while the bottom panel rises on a sequence of its own, whose last step sets up
 * the guide, the start button's pulse and the jump node.
 */
import { call, delay, ease, fadeIn, moveTo, sequence } from '#engine/action';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { pulse } from '#game/manager/core/effect/pulse';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import type { vPvpPkDialog } from '../vPvpPkDialog';

const TIME = 0.5;
const PANEL = { from: -500, wait: 1.5, time: 0.8 };

/** Everything slides in around the stage. Touches count once the panel has arrived. */
export const playOpening = (view: vPvpPkDialog): void => {
  const { buttonClose, buttonRank, buttonRefresh, buttonStart, nodeBottomPk: panel } = view;
  const buttons = [buttonClose, buttonRank, buttonRefresh].map(({ node }) => node);
  mgrEffect.playComebackTogetherAction([view.nodeSubject], { dy: 300, wait: 2 });
  mgrEffect.playComebackTogetherAction(buttons, { dy: 410, wait: 3 });
  mgrEffect.playComebackTogetherAction([view.nodeRightBottom], { dx: 300, wait: 1 });
  // The resting place must be read before the panel is put down at -500, because the rise ends
  // there.
  const home = { x: panel.x, y: panel.y };
  panel.y = PANEL.from;
  panel.active = true;
  const arrive = () => {
    mgrGuide.registerGuideNode('vPvpPkDialog.buttonGiftItem1', view.buttonGiftItem1.node);
    view.guidePoint('onLoadedInit', { bLikeFlag: mgrOfflinePvp.getHistoryLikedNum() > 0 ? 1 : 0 });
    if (!mgrGuide.isGuiding()) buttonStart.node.runAction(pulse());
    view.nodeJumpGame.runAction(sequence(delay(TIME), fadeIn(TIME)));
    // Lifted 1.5 + 0.8 = 2.3 seconds after the sequence starts, once the guide has had its say.
    view.nodeMask.active = false;
  };
  const rise = moveTo(PANEL.time, home).easing(ease.elasticOut(1.2));
  panel.runAction(sequence(delay(PANEL.wait), rise, call(arrive)));
};
