import { Sprite } from '#engine/ui/Sprite';
import { Widget } from '#engine/ui/Widget';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { withPrefab } from '#zuframework/view/withPrefab';
import { MAX_LEVEL, vLevelBar } from '../core/vLevelBar';
import { PartCell } from './PartCell';

/** Of the pictures in the level bar; drawn smaller, they stand further apart. */
const STAR = { size: 40, space: -14, scale: 0.74 };
const TAG = { scale: 0.7, gap: 4, step: 30 };

/** Some hosts want a trial to look so. */
const TRIAL_BADGE = {
  picture: '2d/ui/room/icon_trial_head_line',
  size: [70, 24],
  margins: { left: null, top: null, right: 85, bottom: 130 },
  icon: { x: -15, size: 22 },
} as const;

/** A part in the dressing room: a tap puts it on, holding it tells what it is. */
export class vRoomListItemPart extends withPrefab(PartCell, 'node/vRoomListItemPart') {
  static override waits = ['showPart'];

  levelBar: vLevelBar = null!;

  #shown = '';
  #bRecommand = false;

  override onResourceLoaded(): void {
    this.levelBar = new vLevelBar();
    this.levelBar.setSpace(STAR.space);
    this.levelBar.setItemScale(STAR.scale);
    this.nodeLevel.addChild(this.levelBar);
    this.nodeLevel.setScale(0.8);
    this.registerListeners({ MSG_ITEM_AMOUNT_CHANGED: this.onMsgItemAmountChanged });
  }

  fillByPartId(partId: number, bTrialing = false, bRecommand = false): void {
    this.partId = partId;
    this.#bRecommand = bRecommand;
    this.showPart(partId, bTrialing, bRecommand);
  }

  /** The list is refreshed at every change of the outfit, most cells stay as they are. */
  showPart(partId: number, bTrialing: boolean, bRecommand: boolean): void {
    const bLocked = !bTrialing && mgrPlayer.getItemAmount(partId) <= 0;
    const shown = [partId, bLocked, bRecommand].join();
    if (shown === this.#shown) return;
    this.#shown = shown;
    const { icon, topSubjectIds } = mgrCfg.get('cosmetic_part_db', partId);
    this.spriteIcon.spriteFrame = null;
    this.spriteIcon.loadSpriteFrameAndKeepSize(icon);
    this.#showLevel(mgrCfg.get('item_template_db', partId, 'level') || 1);
    this.nodeRecommandFlag.active = bRecommand;
    this.nodeLockFlag.active = bLocked;
    this.nodePrice.active = false;
    if (bLocked && mgrChannel.isAdCloseBtn()) this.#showTrialBadge();
    this.#showTags(topSubjectIds, bLocked);
  }

  onMsgItemAmountChanged({ itemId }: { itemId: ItemId }): void {
    if (Number(itemId) === Number(this.partId)) this.fillByPartId(this.partId, false, this.#bRecommand);
  }

  /** The stars lie on the empty ones of the prefab, from the left. */
  #showLevel(level: number): void {
    this.spriteBg.loadSpriteFrame(`2d/ui/slot-${Math.min(level, MAX_LEVEL)}`);
    this.levelBar.setLevel(MAX_LEVEL, level);
    this.levelBar.x = (-(MAX_LEVEL - level) / 2) * (STAR.size + STAR.space);
  }

  /** One below the other; the badge takes the first place. */
  #showTags(tagIds: number[], bBelowBadge: boolean): void {
    this.nodeSubject.destroyAllChildren();
    const tags = mgrStage.addSubjectNodes(tagIds, this.nodeSubject, TAG.scale, TAG.gap) ?? [];
    for (const [i, tag] of tags.entries()) tag.setPosition(0, -TAG.step * (bBelowBadge ? i + 1 : i));
  }

  #showTrialBadge(): void {
    const { picture, size, margins, icon } = TRIAL_BADGE;
    this.spriteAdFlag.node.setContentSize(icon.size, icon.size);
    this.spriteAdFlag.node.setPosition(icon.x, 0);
    mgrChannel.changeAdIcon(this.spriteAdFlag.node);
    this.nodeLockFlag.getComponent(Sprite)!.loadSpriteFrame(picture);
    this.nodeLockFlag.setContentSize(...size);
    const widget = this.nodeLockFlag.getComponent(Widget)!;
    Object.assign(widget, margins);
    widget.updateAlignment();
  }
}
