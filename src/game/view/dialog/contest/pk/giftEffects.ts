/*
 * Celebrates a gift and tells the caller when the next one may come. Gift 1 gets a banner, gifts 3
 * and 4 a bouquet, and other gifts a heart on a layer that is faded in first. Animations come from
 * a pool and go back to it on their end event, which also leads to `onDone`. The layer is left
 * active here, so hiding it is up to the caller.
 */
import { call, delay, fadeIn, fadeOut, parallel, scaleTo, sequence } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import type { Row } from '#game/manager/core/mgrCfg';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrPool } from '#game/manager/core/mgrPool';
import { mgrTip } from '#game/manager/core/mgrTip';
import { showHead } from '#game/view/node/contest/showHead';
import { Timer } from '#zuframework/utils/Timer';
import type { vPvpPkDialog } from '../vPvpPkDialog';

const FADE_TIME = 0.2;
const REST = 0.2;
/** Seconds after which a gift counts as celebrated: an effect that can't be loaded must not cover the room for good. */
const LONGEST = 6;
const HEART_Y = 120;
const BOUQUET_SCALE = 1.1;
const BOUQUETS: Record<number, [skeleton: string, petals: string]> = {
  3: ['ui_songlihuashu', '47_gift_flower'],
  4: ['ui_songlihuashu2', '47_gift_rose'],
};
const UNKNOWN = '2d/icon/unknown';

/** `onDone` may come twice. */
export const playGiftEffect = (
  view: vPvpPkDialog,
  gift: Row<'pvp_offline_gift_db'>,
  onDone: () => void,
): void => {
  if (gift.id === 1) {
    showBanner(view, gift);
    // Reported at once, while the banner is still sliding in, so a banner doesn't hold up the
    // gifts after it.
    onDone();
    return;
  }
  const layer = view.nodeEffectBackgroundMask;
  const finish = () => Timer.callLater(REST, onDone, view);
  const bouquet = BOUQUETS[gift.id];
  // A layer still active from the gift before keeps its opacity. Setting it to 0 again would make
  // the room flash up between two gifts.
  if (!layer.active) {
    layer.active = true;
    layer.opacity = 0;
  }
  const play = () => (bouquet ? playBouquet(layer, ...bouquet, finish) : playHeart(layer, finish));
  layer.runAction(sequence(fadeIn(FADE_TIME), call(play)));
  // Runs from the call, so the fade counts towards the 6 seconds. It isn't cancelled when the
  // animation ends properly, which is how `onDone` comes a second time.
  Timer.callLater(LONGEST, onDone, view);
};

const playHeart = (layer: Node, onDone: () => void): void => {
  const heart = mgrPool.get('animNode', '47_gift_heart');
  // Without a heart there is no end event, and only the timer in `playGiftEffect` reports the gift
  // as done.
  if (!heart) return;
  layer.addChild(heart).y = HEART_Y;
  heart.registerEventCallback(({ name }) => {
    if (name !== 'finished') return;
    // Detached before it goes back to the pool, so that nobody is handed a heart that still hangs
    // in this layer.
    heart.removeFromParent();
    mgrPool.put(heart);
    onDone();
  });
  heart.play();
};

const playBouquet = (layer: Node, skeleton: string, petals: string, onDone: () => void): void => {
  const bouquet = mgrPool.get('spine', skeleton);
  if (!bouquet) return;
  layer.addChild(bouquet).scale = BOUQUET_SCALE;
  bouquet.registerEventCallback(({ name }) => {
    if (name !== 'complete') return;
    bouquet.removeFromParent();
    mgrPool.put(bouquet);
    onDone();
  });
  bouquet.play('mov_1', false);
  // The petals play beside the bouquet and nobody waits for them. The end is decided by the
  // bouquet's 'complete' event alone.
  mgrTip.playAnimNodeIn(layer, petals);
};

/** A banner says who has given what. */
const showBanner = (view: vPvpPkDialog, { icon, name, starNum }: Row<'pvp_offline_gift_db'>): void => {
  const { labelSendGiftCount, nodeSendGift, nodeSendGiftContent: content } = view;
  nodeSendGift.active = true;
  view.labelSendGiftPlayerName.string = mgrPlayer.getName() ?? '';
  const row = mgrOfflinePvp.getPlayerData();
  showHead(view.spriteSendGiftPlayerIcon, row ? row.params.headIconIndex : mgrPlayer.getHeadIconIndex());
  view.spriteSendGiftIcon.loadSpriteFrameAndKeepSize(icon || UNKNOWN);
  view.labelSendGiftName.string = name || '';
  labelSendGiftCount.string = `x${starNum || 1}`;

  const count = labelSendGiftCount.node;
  // An earlier banner may still be in its one-second delay. Its `leave` would fade out the content
  // of this new one.
  count.stopAllActions();
  count.opacity = 0;
  count.scale = 3;
  const leave = () => {
    content.runAction(fadeOut(0.3));
    count.runAction(scaleTo(0.3, 0));
  };
  // Starts when the content has slid in. The count shrinks from 3 to 1 in 0.3 seconds and rests
  // for 1 second, then `leave` removes both, so a banner lasts about 1.9 seconds in all.
  const pop = () => count.runAction(sequence(parallel(scaleTo(0.3, 1), fadeIn(0.3)), delay(1), call(leave)));
  mgrEffect.playComebackTogetherAction([content], { dx: -200, time: 0.3, onDone: pop });
};
