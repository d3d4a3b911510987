import { fadeIn } from '../../../../engine/action';
import { Node } from '../../../../engine/scene/Node';
import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { Const } from '../../../Const';
import { mgrCfg } from '../../../manager/core/mgrCfg';
import { type ItemId, mgrPlayer } from '../../../manager/core/mgrPlayer';
import { mgrPool } from '../../../manager/core/mgrPool';
import { showLevel } from '../core/vLevelBar';
import { vLotteryItem } from '../quest/vLotteryItem';

const RING = 'kuang_square';
const STARS = { scale: 0.5, fadeTime: 0.2 };

/** Only clothes are worth nothing a second time. */
export const isOwnedPart = (itemId: ItemId): boolean =>
  mgrPlayer.getFlag(itemId) === Const.ITEM_FLAG_PART && mgrPlayer.getItemAmount(itemId) > 0;

/** A prize on the concert's wheel; clothes that the player has are ticked off. */
export class vConcertLotteryItem extends withPrefab(vLotteryItem, 'node/vConcertLotteryItem', {
  CC_nodeOwnedBgCover: Node,
}) {
  static override waits = ['fillByLotteryId'];

  /** Instead of the round ring. */
  override onResourceLoaded(): void {
    this.animNode = mgrPool.get('animNode', RING);
    if (!this.animNode) {
      console.error(`找不到animNode：${RING}`);
      return;
    }
    this.nodeIcon.addChild(this.animNode);
    this.animNode.play();
    this.animNode.active = false;
  }

  override fillByLotteryId(lotteryId: ItemId): void {
    this.context.lotteryId = lotteryId;
    const [itemId] = mgrCfg.get('concert_lottery_db', lotteryId, 'rewards')[this.getIndex()];
    const icon = mgrCfg.get('item_template_db', itemId)?.icon;
    this.spriteIcon.node.active = !!icon;
    if (icon) this.spriteIcon.loadSpriteFrameAndKeepSize(icon);
    this.nodeOwnedBgCover.active = isOwnedPart(itemId);
    const bNew = !this.nodeLevel.children.length;
    const stars = showLevel(this.nodeLevel, itemId);
    if (!bNew) return;
    stars.scale = STARS.scale;
    stars.opacity = 0;
    stars.runAction(fadeIn(STARS.fadeTime));
  }
}
