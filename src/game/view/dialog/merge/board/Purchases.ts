import { call, delay, ease, jumpTo, parallel, removeSelf, scaleTo, sequence } from '#engine/action';
import { Node } from '#engine/scene/Node';
import { Const } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { mergeRow } from '#game/view/node/merge/vMergeItem';
import type { vMergeDialog } from '../vMergeDialog';
import { FINISHED } from './Board';

const SOUND_BUY = 109;
const TAG_PRESS = 1;
const PRESS_TIME = 0.1;
const FLY_TIME = 0.4;
const FLY_HEIGHT = 100;
/** The icon lands in the size of the item that takes its place. */
const ICON_SCALE = 84 / 160;

/** Buys new items, which fly out of the buy button. */
export class Purchases {
  constructor(readonly view: vMergeDialog) {}

  /** True when something was placed. `fDone` runs when it has landed, or at once when nothing was placed. */
  doBuy(bFree = false, fDone?: () => void): boolean {
    const { view } = this;
    const { board, gifts } = view;
    if (!board.type) {
      fDone?.();
      return false;
    }
    if (!bFree) mgrSound.play(SOUND_BUY);
    view.guidePoint('buttonBuy.click');
    const cell = gifts.tryPlaceSpecial() || this.#place(bFree);
    if (cell) this.#deliver(cell, bFree, fDone);
    else fDone?.();
    return !!cell;
  }

  /** Buys an item, and returns its cell, or 0. */
  #place(bFree: boolean): number {
    const { board, crazy, offers } = this.view;
    const [bEnoughGold, bPlaced, cell] = mgrMerge.buy(board.type, mgrMerge.getBuyLevel(board.type), bFree);
    if (bPlaced) return cell;
    // when crazy time is offered next, one prompt is enough
    if (!bEnoughGold && crazy.isDue) mgrTip.showMsgTip('[金币]不足');
    else if (!bEnoughGold) mgrShop.onCostNotEnought(Const.ITEM_ID_GOLD);
    else if (!bFree) {
      if (!crazy.isCrazyModing && !crazy.isDue) offers.tryUnlock();
      mgrTip.showMsgTip(board.isFinished ? FINISHED : '没有位置了,尝试合成吧');
    }
    return 0;
  }

  #deliver(cell: number, bFree: boolean, fDone?: () => void): void {
    const { view } = this;
    const { autoMerge, board, items } = view;
    const enable = board.disable(cell);
    const isShown = () => item.isValid && view.isValid;
    const item = items.__getItemByIndex(cell)!;
    const land = (): void => {
      if (isShown()) {
        item.scale = 1;
        if (!autoMerge.isOn) mgrTip.sparkle(item);
        view.guidePoint('buttonBuy.clickSuccess');
      }
      enable();
      fDone?.();
    };
    this.press(() => {
      if (!isShown()) {
        land();
        return;
      }
      items.refill(cell);
      item.scale = 0;
      mgrTip.sparkle(this.#button);
      this.popBoughtPartToCell(cell, land, this.#iconOf(cell), bFree ? 2 : 1);
    });
  }

  get #button(): Node {
    const { crazy, nodeButtonBuy, nodeButtonBuyCrazy } = this.view;
    return crazy.isCrazyModing ? nodeButtonBuyCrazy : nodeButtonBuy;
  }

  /** Shows the button being pressed. Each of several quick taps presses it anew, and throws its own item out. */
  press(onDown = () => {}): void {
    const button = this.#button;
    button.stopActionByTag(TAG_PRESS);
    button.runAction(
      sequence(scaleTo(PRESS_TIME, 1.1).easing(ease.powerIn(2)), scaleTo(0.075, 0.95), scaleTo(0.03, 1)),
    ).tag = TAG_PRESS;
    this.view.nodeContent.runAction(sequence(delay(PRESS_TIME), call(onDown)));
  }

  /** The flying icon. A special gift shows what is in it. */
  #iconOf(cell: number): string {
    const { board } = this.view;
    const special = mgrMerge.getSpecialGiftPartLevel(board.type, cell);
    return special ? mgrPlayer.getIcon(mergeRow(board.type, special).partId) : this.view.buyPartIcon;
  }

  popBoughtPartToCell(cell: number, fDone: () => void, icon: string, speed = 1): void {
    const { bEnterCompleted, cells, nodeContent } = this.view;
    if (!bEnterCompleted) {
      fDone();
      return;
    }
    const flyer = new Node('bought item');
    flyer.addChild(mgrDirector.createSpriteNode(icon)).scale = ICON_SCALE;
    flyer.scale = 0.2;
    const start = nodeContent.toLocal(this.#button.toWorld());
    flyer.setPosition(start.x, start.y);
    nodeContent.addChild(flyer);
    const target = nodeContent.toLocal(cells.node(cell).toWorld());
    const half = FLY_TIME / 2 / speed;
    flyer.runAction(
      sequence(
        parallel(
          jumpTo(FLY_TIME / speed, target, FLY_HEIGHT),
          sequence(scaleTo(half, 1.2), scaleTo(half, 1)),
        ),
        call(fDone),
        removeSelf(),
      ),
    );
  }
}
