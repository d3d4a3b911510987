import type { Point } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { Const } from '#game/Const';
import { Timer } from '#zuframework/utils/Timer';
import { mgrDirector } from '../mgrDirector';

const TIP_ROOT = '__tip_root__';
const TICK_TIME = 0.3;
/** Seconds that a child needs to read one character. */
const READING_TIME = 0.12;

/** The layer above all dialogs, for toasts and effects that play once. */
export function tipRootNode(): Node {
  const canvas = mgrDirector.getRunningSceneCanvas();
  const found = canvas.children.find((node) => node.name === TIP_ROOT && node.isValid);
  if (found) return found;
  const root = new Node(TIP_ROOT);
  canvas.addChild(root, Const.GLOBAL_ORDER_TIP);
  return root;
}

interface MsgTip {
  text: string;
  startPosition: Point;
}

/** Short messages above everything else. Several at once appear one after another. */
export class Toasts {
  msgTipQueue: MsgTip[] = [];
  msgTipTimer: Timer | null = null;

  show(text: string, at?: Point): void {
    const startPosition = at ?? { x: 0.5 * mgrDirector.width, y: 0.75 * mgrDirector.height };
    this.msgTipQueue.push({ text, startPosition });
    if (this.msgTipTimer) return;
    this.msgTipTimer = Timer.callLoop(TICK_TIME, () => this.#showNext(), true);
    this.#showNext();
  }

  #showNext(): void {
    const next = this.msgTipQueue.shift();
    if (!next) {
      this.msgTipTimer?.stop();
      this.msgTipTimer = null;
      return;
    }
    const tip = mgrDirector.createView('vMsgTip');
    tip?.setText(next.text);
    tip?.play(next.startPosition, READING_TIME * next.text.length);
  }
}
