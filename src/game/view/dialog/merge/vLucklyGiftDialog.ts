/*
 * Draws the levels of a gift once, shows them as tiles that pop up in turn, and hands them over
 * when the video offer pays. The same drawn list serves both the tiles and the payment. Whether
 * all of it or a single level is paid depends on the kind of gift in the cell. Closing by hand
 * reports a refusal first, while closing after payment does not.
 */
import type { AdEventId } from '#content';
import { delay, ease, scaleTo, sequence } from '#engine/action';
import { Node } from '#engine/scene/Node';
import { Layout } from '#engine/ui/Layout';
import { Sprite } from '#engine/ui/Sprite';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrTip } from '#game/manager/core/mgrTip';
import { GIFT_IDS, mgrMerge } from '#game/manager/merge/mgrMerge';
import { vMergeItem } from '#game/view/node/merge/vMergeItem';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

interface LucklyGiftContext extends Context {
  type: number;
  /** The gift's cell. */
  index: number;
  adEventId: AdEventId;
  /** Gives the player items of these levels. It returns false when the gift has gone. */
  adCallback: (levels: readonly number[]) => unknown;
  fOnClickRefuse?: () => void;
}

const TILE = '2d/ui/merge/art_05';
const TILE_SIZE = 80;
const POP = { time: 0.5, next: 0.1 };

/** Shows what is in a gift on the merge board, and opens it for a video. */
export class vLucklyGiftDialog extends withPrefab(DialogBase, 'dialog/vLucklyGiftDialog', {
  CC_buttonAdClose: 'onTouchButtonClose',
  CC_buttonCloseNormal: 'onTouchButtonClose',
}) {
  declare context: LucklyGiftContext;

  /** The levels in the gift. They are drawn once, so that a second try pays the same. */
  levels: number[] = [];

  /**
   * The callbacks read the context and the levels when they run, so the payment uses what #fill
   * has drawn by then.
   */
  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = this.context.adEventId;
    video.pay = () => this.#pay();
    video.onPaid = () => this.closeDialog();
  });

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    mgrEffect.roke(this.nodeTitle);
    const { x, y } = mgrDirector.center;
    mgrTip.playParticleOnce('bao_2', x, y);
    this.#fill();
    this.#dressButtons();
  }

  /**
   * Looks at the cell in the record at each call, so the text and the payment each ask anew.
   */
  #isNormal(): boolean {
    const { type, index } = this.context;
    return mgrMerge.getLevelByTypeIndex(type, index) === GIFT_IDS.normal;
  }

  #fill(): void {
    const { type, index } = this.context;
    this.labelAdTip.string = this.#isNormal() ? '全部获得以下物品' : '随机其中一个';
    // only as many items as find a place: in the gift's own cell and in the free ones
    const room = 1 + mgrMerge.getEmptyPosArr(type).length;
    // With 3 free cells there is room for 4, and a longer draw loses its tail.
    this.levels = mgrMerge.randomGift(type, index).slice(0, room);
    // The tiles start 0.1 s apart: the first at once, the third after 0.2 s.
    for (const [i, level] of this.levels.entries()) this.#addTile(level, i * POP.next);
    this.nodeLayoutItems.getComponent(Layout)!.updateLayout();
  }

  #addTile(level: number, wait: number): void {
    const tile = this.nodeLayoutItems.addChild(new Node('tile'));
    tile.setContentSize(TILE_SIZE, TILE_SIZE);
    tile.addComponent(Sprite).loadSpriteFrame(TILE);
    const item = tile.addChild(vMergeItem.with({ bDisableOutputTip: true }));
    item.fillByTypeLevel(this.context.type, level);
    // Keeps the tile invisible until its wait is over.
    tile.scale = 0;
    tile.runAction(sequence(delay(wait), scaleTo(POP.time, 1).easing(ease.backOut())));
  }

  #dressButtons(): void {
    const [cross, words] = [this.buttonCloseNormal.node, this.buttonClose.node];
    // The value 1 selects the button with words; any other value selects the cross.
    const bWords = mgrSdk.getCopNumberValueByKey('video_ad_mode') === 1;
    cross.active = !bWords;
    words.active = bWords;
    // The look names the close button chosen above, so it is set before the offer is dressed.
    this.#video.look = {
      mark: this.nodeAdButtonFlag,
      close: bWords ? words : cross,
      giveUp: this.buttonAdClose.node,
    };
    this.#video.dress();
  }

  onTouchButtonOpenAd(event: TouchLike): void {
    if (event.isClick() && !this.bClosing) this.#video.ask();
  }

  #pay(): unknown {
    const { levels } = this;
    // A normal gift pays every level shown, any other kind just one of them at random. The
    // callback's result is passed on, since false means that the gift has gone.
    return this.context.adCallback(this.#isNormal() ? levels : [Tools.randomGotOneArrayData(levels)!]);
  }

  override onTouchButtonClose(event: TouchLike): void {
    if (!event.isClick() || this.bClosing) return;
    // Runs before the dialog closes, and only on this path.
    this.context.fOnClickRefuse?.();
    this.closeDialog();
  }
}
