import type { Node } from '../../../../../engine/scene/Node';
import { mgrEffect } from '../../../../manager/core/mgrEffect';
import { mgrPool } from '../../../../manager/core/mgrPool';
import type { vHudDialog } from '../vHudDialog';

const PERIOD = 2.5;

/** Begun anew in the air they would stay there. */
export const floatCards = (cards: Node): void => {
  if (!cards.getNumberOfRunningActions()) mgrEffect.easeUpDownFlutter(cards, null, PERIOD, 20);
};

/** Doors that call her without words, once they stand in their places. */
export const moveDoors = (hud: vHudDialog): void => {
  mgrEffect.scaleForever(hud.buttonSuitCard.node);
  if (hud.buttonHalloween.node.active) mgrEffect.easeLeftRightFlutter(hud.nodeHalloween, null, PERIOD, 30);
  const cards = hud.buttonCardLottery.node;
  if (!cards.active) return;
  const glow = mgrPool.get('animNode', '47_card_glow');
  if (glow) cards.addChild(glow, -1);
  glow?.play();
  floatCards(cards);
};
