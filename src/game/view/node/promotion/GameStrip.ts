/*
 * Asks the host for a list of games, shows their pictures in a scrolling list and sends a click on
 * one back to the host. The strip stays hidden until the first list with games arrives; later
 * lists are ignored. A timer moves scrollIndex by one game per step and turns round at both ends,
 * while touches on the list stop and restart that timer. Subclasses choose the direction through
 * createLayouter, which is called during loading.
 */
import { contains } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/ui/Sprite';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { type PromotedGame, type PromotedGames, promotion } from '#game/manager/core/tip/promotion';
import { Timer } from '#zuframework/utils/Timer';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { ReuseLayouterHBox, ReuseLayouterVBox } from '#zuframework/view/list/layouters';
import { listIn } from '#zuframework/view/list/listIn';
import { type ReuseCell, ReuseList } from '#zuframework/view/list/ReuseList';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { showGamePicture } from './showGamePicture';

const CELL = { width: 69, height: 90, gap: 15, margin: 5 };
const STEP_TIME = 2;
/** Games that are in sight at a time. */
const SEEN = 5;

const createCell = (cell: ReuseCell<PromotedGame>): void => {
  const picture = new Node('picture');
  picture.setContentSize(CELL.width, CELL.height);
  cell.sprite = picture.addComponent(Sprite);
  cell.addChild(picture);
};

/** Other games, scrolling to and fro until a finger holds them. */
export abstract class GameStrip extends withPrefab(ViewBase, [
  'node/vJumpOtherGameBannerItem',
  'node/vJumpOtherGameBannerItemVertical',
]) {
  readonly list = new ReuseList<PromotedGame>();
  bFilled = false;
  scrollIndex = 0;
  #step = 1;
  readonly #timer = new Timer(STEP_TIME, -1, () => this.#scroll());

  protected abstract createLayouter(): ReuseLayouterHBox | ReuseLayouterVBox;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const layouter = this.createLayouter().setCellSize(CELL.width, CELL.height);
    this.list
      .setLayouter(layouter.setGap(CELL.gap).setPending(CELL.margin))
      // a reused cell would have to load its picture again
      .setReuseEnabled(false)
      .setCreator(createCell)
      .setSetter((cell, { url }) => showGamePicture(cell.sprite, url));
    this.list.onTouchHandler = (event) => this.#onTouchList(event);
    listIn(this.nodeList, this.list);
    // some hosts have no games
    this.nodeResource!.active = false;
    // The listener stands before the question is put, so that even an immediate answer finds it.
    this.registerListeners({ MSG_SDK_OPEN_JUMP_RESULT: this.onMsgSdkOpenJumpResult });
    promotion.ask('list');
    this.#timer.startAndBindToNode(this);
  }

  onMsgSdkOpenJumpResult({ type, jumpInfo }: PromotedGames): void {
    // The same message also answers questions of type 'single', which belong to the icon. An empty
    // list leaves the strip hidden and still open to a later answer.
    if (this.bFilled || type !== 'list' || !jumpInfo.length) return;
    this.bFilled = true;
    this.nodeResource!.active = true;
    this.list.setDatas(jumpInfo);
  }

  /**
   * The step turns as soon as an end is reached. With 10 games the last index is 10 - 5 = 5, so it
   * runs 1, 2, 3, 4, 5, 4 and so on down to 0. Before the games are there the index just swings
   * between 1 and 0.
   */
  #scroll(): void {
    this.scrollIndex += this.#step;
    if (this.scrollIndex <= 0 || this.scrollIndex >= this.list.datas.length - SEEN) this.#step *= -1;
    // A scroll lasts as long as the timer's interval, so the next begins when this one ends.
    if (this.bFilled) this.list.scrollToIndex(this.scrollIndex, null, STEP_TIME, false);
  }

  #onTouchList(event: TouchLike): void {
    // Whatever ends the touch starts the timer again, not just a lifted finger; otherwise a
    // cancelled touch would leave the strip standing still.
    if (event.name === 'began') this.#timer.stop();
    else if (event.name !== 'moved') this.#timer.start();
    if (!event.isClick()) return;
    const touched = this.list.cells.filter((cell) => contains(cell.box, cell.toLocal(event.location)));
    for (const { data } of touched) mgrSdk.jumpOtherGame(data.index, 'list');
  }
}
