/*
 * Opens the card lottery from a door that glows and floats. `arrive` starts both when the door
 * first shows, and `open` starts the floating again if it has ended.
 */
import type { Node } from '#engine/scene/Node';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrPool } from '#game/manager/core/mgrPool';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrCardLottery } from '#game/manager/quest/mgrCardLottery';
import { Tools } from '#zuframework/utils/Tools';
import type { Door } from '../Door';

const SOUNDS = [1561, 1562];
/** It stays on its shelf. */
const FLIGHT = { period: 2.5, height: 5 };

/** Starts to float, unless it does already: a new start would take the present height for the button's place. */
const float = (button: Node): void => {
  // Counts all actions of the button, so another one that still runs also keeps the floating from
  // starting.
  if (!button.getNumberOfRunningActions())
    mgrEffect.easeUpDownFlutter(button, null, FLIGHT.period, FLIGHT.height);
};

export default {
  icon: '2d/sticker/card-lottery',
  text: '翻牌',
  place: 'leftLow',
  order: 2,
  arrive(button): void {
    const glow = mgrPool.get('animNode', '47_card_glow');
    // The pool may have nothing to give, and the door then does without its glow. The order of -1
    // puts the glow behind the button's other parts.
    if (glow) button.addChild(glow, -1);
    glow?.play();
    float(button);
  },
  open(_hud, button): void {
    mgrStatics.statisCommonEvent(104000, [0]);
    mgrSound.play(Tools.randomGotOneArrayData(SOUNDS)!);
    mgrDirector.warpDialogWithSmallEffect('vCardLotteryDialog');
    float(button);
  },
  // With the last draw of the day used up, the next `refreshDoors` hides the door.
  isShown: () => mgrCardLottery.getRemainDailyCount() > 0,
} satisfies Door;
