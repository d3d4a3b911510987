/*
 * Keeps the avatar and the panels beside her in step with the good chosen in the dialog. show is
 * the entry: it sets the panels and texts, dresses one shared sAvatar and moves the node, and a
 * moment later #redraw brings the new outfit to the screen. Every place is reckoned from the
 * position and scale that the node had when the Preview was created. A good that is still locked
 * replaces the buy panel with its condition.
 */
import { ease, moveTo, parallel, scaleTo } from '#engine/action';
import { Const, type CPartType, QuestState } from '#game/Const';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrDebug } from '#game/manager/dev/mgrDebug';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { showLevel } from '#game/view/node/core/vLevelBar';
import { showAvatar } from '#game/view/node/dress/showAvatar';
import type { vAvatar } from '#game/view/node/dress/vAvatar';
import { Timer } from '#zuframework/utils/Timer';
import type { vShopDialog } from '../vShopDialog';

export const DEFAULT_AVATAR_SCALE = 0.8;
const MOVE_TIME = 0.2;
const MOVE_RATE = 1.5;
const REDRAW_DELAY = 0.01;
const BURST = { id: 'bao_2', y: 180, scale: 0.6 };

/** The tag that the part is best at; of equal ones the first. */
const bestTagOf = (part: Row<'cosmetic_part_db'>): Row<'cosmetic_subject_tag_db'> | null => {
  let best: Row<'cosmetic_subject_tag_db'> | null = null;
  mgrCfg.forDb('cosmetic_subject_tag_db', (_id, tag) => {
    // Strictly greater keeps the first of equal tags and ignores scores of 0. With scores 3, 5, 5
    // the second tag wins; with no score above 0 the result is null and no tag is shown.
    if ((part[tag.id] ?? 0) > (best ? part[best.id] : 0)) best = tag;
  });
  return best;
};

/** What the player still has to do before it is sold; null: nothing. */
const conditionOf = ({ unlockAid }: Row<'shop_template_db'>): string | null => {
  // The debug switch is checked before anything else, so it also opens goods whose achievement is
  // unfinished.
  if (mgrDebug.bUnlockAll || !unlockAid) return null;
  const goal = mgrAchievement.getAchievement(unlockAid);
  if (!goal || goal.state >= QuestState.finished) return null;
  // With maxCount 5 and count 2 the placeholder becomes 3. A goal without a description gives an
  // empty string, which is not null, so the good still counts as locked.
  return (goal.template?.desc ?? '').replace('$remain_count', `${goal.maxCount - goal.count}`);
};

/** The girl tries on the chosen good, and its name, price and stars stand beside her. */
export class Preview {
  readonly #view: vShopDialog;
  readonly #outfit = new sAvatar();
  readonly #avatar: vAvatar;
  readonly #home: { x: number; y: number; scale: number };

  constructor(view: vShopDialog) {
    this.#view = view;
    const { x, y, scale } = view.nodeAvatar;
    // Must be read before the first #place, which moves and scales this same node.
    this.#home = { x, y, scale };
    this.#avatar = showAvatar(view.nodeAvatar, this.#outfit, { scale: DEFAULT_AVATAR_SCALE });
    this.#avatar.setPreloadDelayRefresh(true);
  }

  /** Without a good, either no tab has been chosen yet, or everything on the tab has been bought. */
  show(good: Row<'shop_template_db'> | null, bImmediately: boolean): void {
    const bAllBought = !good && !!this.#view.selectedPartType;
    this.#showPanels(!!good, bAllBought);
    // Without a good the id is 0, and the lookups below fall back to empty texts.
    const itemId = good?.items?.[0]?.[0] ?? 0;
    const item: Row<'item_template_db'> | null = mgrCfg.get('item_template_db', itemId) ?? null;
    this.#view.labelName.string = item?.name ?? '';
    // an offer of several pieces is named after all of them
    this.#view.labelDesc.string = (good?.items?.[1] ? good.name : item?.desc) ?? '';
    showLevel(this.#view.nodeLevel, itemId);
    // Takes off what the previous good put on; goods that are not clothes leave her in the default
    // outfit.
    this.#outfit.setToDefault();
    if (bAllBought) this.#wearOwnClothes(bImmediately);
    else if (good && item?.flag === Const.ITEM_FLAG_PART) this.#tryOn(good, itemId, bImmediately);
    // The outfit has changed by now, but refreshAll runs only after this delay. The particles are
    // played for a good that was chosen with movement, not for an immediate change or an empty
    // tab.
    Timer.callLater(REDRAW_DELAY, () => this.#redraw(!!good && !bImmediately), this.#view);
  }

  #showPanels(bGood: boolean, bAllBought: boolean): void {
    const view = this.#view;
    view.nodeAvatar.active = bGood || bAllBought;
    view.nodeInfo.active = view.nodeDiscountTime.active = !bAllBought;
    view.nodeAllBought.active = bAllBought;
    view.nodeBuy.active = bGood;
    if (bGood) mgrGuide.registerGuideNode('vShopDialog.buttonBuy', view.nodeBuy);
    // only clothes have these
    view.nodeSubjects.active = view.spriteSubject.node.active = view.nodeCondition.active = false;
  }

  #wearOwnClothes(bImmediately: boolean): void {
    this.#outfit.fillByPartIds(mgrCosmetic.getLastAvatar().getUsedPartIds(true));
    this.#place(null, bImmediately);
  }

  #tryOn(good: Row<'shop_template_db'>, partId: number, bImmediately: boolean): void {
    const part = mgrCfg.get('cosmetic_part_db', partId);
    this.#showTag(part);
    this.#place(part.type, bImmediately);
    // The good's other parts are worn along with the one that gave the name and the tag.
    this.#outfit.fillByPartIds([partId, ...(good.shopPartIds ?? [])]);
    const condition = conditionOf(good);
    this.#view.nodeBuy.active = condition === null;
    this.#view.nodeCondition.active = condition !== null;
    this.#view.labelCondition.string = condition ?? '';
  }

  #showTag(part: Row<'cosmetic_part_db'>): void {
    const tag = bestTagOf(part);
    this.#view.nodeSubjects.active = this.#view.spriteSubject.node.active = !!tag;
    if (tag) this.#view.spriteSubject.loadSpriteFrameAndKeepSize(tag.texture);
  }

  /** Moves close to where such a part is worn; without a type all of her is seen. */
  #place(type: CPartType | null, bImmediately: boolean): void {
    const closeUp = type && mgrCfg.get('cosmetic_part_type_db', type, 'shopAvatarOffset');
    // Types without a close-up, and a null type, fall back to offset 0 and scale 1, which is the
    // home position.
    const { offset: [dx, dy] = [0, 0], scale = 1 } = closeUp || {};
    const { nodeAvatar } = this.#view;
    // Counting from home, not from where she stands, keeps moves from adding up. With home x 100
    // and scale 0.5, an offset of 20 and a scale of 2 give x 120 and scale 1, whatever was shown
    // before.
    const place = { x: this.#home.x + dx, y: this.#home.y + dy };
    const size = this.#home.scale * scale;
    // A move that is still running would go on pulling her to the earlier place, even after an
    // immediate change.
    nodeAvatar.stopAllActions();
    if (bImmediately) {
      nodeAvatar.setPosition(place.x, place.y);
      nodeAvatar.scale = size;
      return;
    }
    const easing = ease.powerInOut(MOVE_RATE);
    nodeAvatar.runAction(
      parallel(moveTo(MOVE_TIME, place).easing(easing), scaleTo(MOVE_TIME, size).easing(easing)),
    );
  }

  #redraw(bBurst: boolean): void {
    this.#avatar.refreshAll();
    const { id, y, scale } = BURST;
    if (bBurst) mgrTip.playParticleIn(this.#view.nodeAvatar, id, { y, scale });
  }
}
