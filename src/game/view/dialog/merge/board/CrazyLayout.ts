/*
 * Switches the merge screen between its normal and its crazy look. `enter` and `quit` are a pair,
 * and `bOn` makes a repeated call of either do nothing. The positions to return to are read once,
 * in the constructor, so this has to be built while the nodes still stand in their normal places.
 */
import { fadeOut, moveTo, scaleTo, sequence } from '#engine/action';
import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import type { vMergeDialog } from '../vMergeDialog';
import { comeIn, goOut } from './PartyRoom';

declare global {
  interface Messages {
    MSG_ENTER_IN_CRAZY_MODE: void;
    MSG_QUIT_OUT_CRAZY_MODE: void;
  }
}

const TIME = 0.3;
const TABS_TIME = 0.1;
const WHEEL = { id: '47_fksk_anniu', period: 1.8, degrees: 180 };
/** The remaining seconds of auto merge lie on its button, and have to move up with it. */
const REMAIN_TIME_LIFT = 27;

const replace = (from: Node, to: Node): void => {
  goOut(from);
  comeIn(to, TIME, TIME);
};

/** How the merge screen looks in crazy time: a party room, neon cells, and a wheel in place of the buttons. */
export class CrazyLayout {
  bOn = false;
  readonly #contentHome: Point;
  readonly #remainTimeHome: Point;

  constructor(readonly view: vMergeDialog) {
    const { nodeAutoMergeRemainTime: time, nodeItemContent: content } = view;
    this.#contentHome = { x: content.x, y: content.y };
    this.#remainTimeHome = { x: time.x, y: time.y };
    view.borrowed.take('animNode', WHEEL.id, view.nodeButtonBuyCrazyContent)?.play();
  }

  enter(): void {
    if (this.bOn) return;
    this.bOn = true;
    const { view } = this;
    mgrEffect.rotateForever(view.nodeButtonBuyCrazyContent, WHEEL.period, WHEEL.degrees);
    view.partyRoom.beginParty();
    this.#show(true);
    view.sendMsg('MSG_ENTER_IN_CRAZY_MODE');
    // The content slides to the middle (x = 0) and keeps its height.
    this.#move({ x: 0, y: this.#contentHome.y }, REMAIN_TIME_LIFT);
    replace(view.nodeNormalModeControlPanel, view.nodeCrazyModeControlPanel);
    view.autoMerge.dressMark(true);
    goOut(view.nodeNormalModeBg);
    // A fade-in left over from `quit` would work against the fade-out.
    view.nodeTypeButtons.stopAllActions();
    // Fading alone would leave the tabs at full size, so they are also shrunk to nothing once
    // invisible.
    view.nodeTypeButtons.runAction(sequence(fadeOut(TABS_TIME), scaleTo(0, 0)));
  }

  quit(): void {
    if (!this.bOn) return;
    this.bOn = false;
    const { view } = this;
    view.sendMsg('MSG_QUIT_OUT_CRAZY_MODE');
    this.#show(false);
    view.partyRoom.endParty();
    this.#move(this.#contentHome, 0);
    replace(view.nodeCrazyModeControlPanel, view.nodeNormalModeControlPanel);
    comeIn(view.nodeNormalModeBg);
    // `enter` left the tabs at scale 0, where a fade-in would show nothing.
    view.nodeTypeButtons.scale = 1;
    comeIn(view.nodeTypeButtons, TABS_TIME);
  }

  #show(bOn: boolean): void {
    const { cells, nodeCombo, nodeCrazyLineLeft, nodeCrazyLineRight } = this.view;
    for (const node of [nodeCombo, nodeCrazyLineLeft, nodeCrazyLineRight]) node.active = bOn;
    cells.refreshCells(bOn);
  }

  #move(content: Point, lift: number): void {
    const { nodeAutoMergeRemainTime: time, nodeItemContent } = this.view;
    nodeItemContent.runAction(moveTo(TIME, content));
    // Counted from the home position, not the current one, so repeated changes don't add up: a
    // lift of 27 always ends 27 above home, and 0 ends at home.
    const to = { x: this.#remainTimeHome.x, y: this.#remainTimeHome.y + lift };
    // A hidden node needs no glide and is put there at once, ready for when auto merge shows it.
    if (time.active) time.runAction(moveTo(TIME, to));
    else time.setPosition(to.x, to.y);
  }
}
