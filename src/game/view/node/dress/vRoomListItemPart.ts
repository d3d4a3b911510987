import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { withPrefab } from '#zuframework/view/withPrefab';
import { MAX_LEVEL, vLevelBar } from '../core/vLevelBar';
import { PartCell } from './PartCell';
import { ringTag } from './ringTag';

/** `size` is that of the star's picture, with which the level bar counts. */
const STAR = { size: 40, space: -14, scale: 0.74 };
const TAG = { scale: 0.7, opacity: 255, step: 30 };
/** Where the stage asks for tags, those stand out and the others step back. */
const WANTED = { scale: 1, opacity: 255, step: 45 };
const OTHER = { scale: 0.6, opacity: 140, step: 28 };
/** The room that a badge takes above them. */
const BADGE = 36;

const TRIAL_BADGE = { size: [70, 24], right: 85, bottom: 130 } as const;
const TRIAL_ICON_SIZE = 22;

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

  /** Does nothing if the cell shows that already: the list is refreshed at every change of the outfit. */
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
    if (bLocked && mgrChannel.isAdCloseBtn()) {
      this.spriteAdFlag.node.setContentSize(TRIAL_ICON_SIZE, TRIAL_ICON_SIZE);
      this.showTrialBadge(TRIAL_BADGE);
    }
    this.#showTags(topSubjectIds, bLocked);
  }

  onMsgItemAmountChanged({ itemId }: { itemId: ItemId }): void {
    if (Number(itemId) === Number(this.partId)) this.fillByPartId(this.partId, false, this.#bRecommand);
  }

  /** The stars cover the empty ones of the prefab, from the left. */
  #showLevel(level: number): void {
    this.spriteBg.loadSpriteFrame(`2d/ui/slot-${Math.min(level, MAX_LEVEL)}`);
    this.levelBar.setLevel(MAX_LEVEL, level);
    this.levelBar.x = (-(MAX_LEVEL - level) / 2) * (STAR.size + STAR.space);
  }

  /** The tags stand one below the other, wanted ones first. The badge takes the first place if there is one. */
  #showTags(tagIds: number[], bBelowBadge: boolean): void {
    const { wantedTagIds = [] } = this.context;
    const isWanted = (id: number) => wantedTagIds.includes(id);
    const ids = [...tagIds.filter(isWanted), ...tagIds.filter((id) => !isWanted(id))];
    this.nodeSubject.destroyAllChildren();
    let y = bBelowBadge ? -BADGE : 0;
    for (const [i, tag] of (mgrStage.addSubjectNodes(ids, this.nodeSubject) ?? []).entries()) {
      const look = !wantedTagIds.length ? TAG : isWanted(ids[i]!) ? WANTED : OTHER;
      if (i) y -= look.step / 2;
      tag.setScale(look.scale);
      tag.opacity = look.opacity;
      tag.setPosition(0, y);
      y -= look.step / 2;
      if (look === WANTED) ringTag(tag);
    }
  }
}
