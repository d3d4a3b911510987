/*
 * Shows a suit with its name, its bonus and whether it is in use in the game named by the context.
 * setSuitId draws all of it from the managers, so a message that suits have changed can simply run
 * it again with the stored id. A tap passes on a complete suit to the owner's callback and answers
 * an incomplete one with a tip.
 */
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrShader } from '#game/manager/core/mgrShader';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrSGameStore } from '#game/manager/smallgame/mgrSGameStore';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { showSuitIcon } from './showSuitIcon';

interface ItemContext extends Context {
  index: number;
  gameId: number;
  fOnClickDress: (gameId: number, suitId: number) => void;
}

/** A suit and what it adds to a building; grey until all its parts are there. */
export class vSmallGameSuitListItem extends withPrefab(ViewBase, 'node/vSmallGameSuitListItem') {
  static override waits = ['setSuitId'];

  declare context: ItemContext;
  suitId = 0;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.registerListeners({ MSG_SMALL_GAME_SUIT_CHANGED: this.onMsgSmallGameSuitChanged });
  }

  setSuitId(suitId: number): void {
    this.suitId = suitId;
    if (!showSuitIcon(this.spriteSuitIcon, suitId))
      console.warn('-----------------------套装数据异常，没有找到此套装suitId=', suitId);
    this.labelSuitName.string = mgrCfg.get('suit_db', suitId)?.name ?? '';
    // The bonus is kept in hundredths of a percent and rounded down: 1250 shows as 12%.
    this.labelSuitAdddition.string = `${Math.floor(mgrSGameStore.getSuitAddditionBySuitId(suitId) / 100)}%`;
    this.nodeDressed.active = mgrSGameStore.isSuitBeUsed(this.context.gameId, suitId);
    // Both cases set a shader, so a cell that is filled again doesn't keep the look of its last
    // suit.
    if (mgrPlayer.isSuitPartAllCollected(suitId)) mgrShader.setNormal(this.spriteSuitIcon);
    else mgrShader.setGray(this.spriteSuitIcon);
  }

  onMsgSmallGameSuitChanged(): void {
    console.debug('----------------onMsgSmallGameSuitChanged');
    // Until the suit is complete the message changes nothing here.
    if (mgrPlayer.isSuitPartAllCollected(this.suitId)) this.setSuitId(this.suitId);
  }

  onTouchButtonBg(event: TouchLike): void {
    if (!event.isClick()) return;
    const { gameId, fOnClickDress } = this.context;
    // Asked anew at the tap, so the answer doesn't depend on when the cell was last drawn.
    if (mgrPlayer.isSuitPartAllCollected(this.suitId)) fOnClickDress(gameId, this.suitId);
    else mgrTip.showMsgTip('还没有收集齐的呢');
  }
}
