/*
 * Shows one item with optional lock, name, amount and stars, each switched on by a flag in the
 * context. Loading hides the optional parts, then fillByItemId decides on the lock and the text,
 * while the setters for flag, background and label style change the look on their own. The star
 * flag is read at load only, the lock, name and amount flags again at each fill.
 */
import type { Color } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { LabelOutline } from '#engine/ui/LabelOutline';
import type { Sprite } from '#engine/ui/Sprite';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { RewardContext } from '#game/manager/core/tip/rewards';
import { zu } from '#zuframework/utils/zu';
import { withPrefab } from '#zuframework/view/withPrefab';
import { ItemIconBase, type ItemIconContext } from './ItemIconBase';
import { vLevelBar } from './vLevelBar';

export interface ItemIconLook {
  /** How far the name and the stars are moved. */
  nameOffset?: { x: number; y: number };
  levelOffset?: { x: number; y: number };
  fontColor?: Color;
  outlineColor?: Color;
  outlineWidth?: number;
  iconScale?: number;
  levelScale?: number;
  fontSize?: number;
}

interface NamedIconContext extends ItemIconContext {
  bShowLevel?: boolean;
  bShowLock?: boolean;
  bShowName?: boolean;
  bShowAmount?: boolean;
  /** With this, a click opens the item's details. */
  autoShowDetailContext?: RewardContext;
}

/** An item with its name. */
export class vItemIcon extends withPrefab(ItemIconBase, 'node/vItemIcon') {
  declare context: NamedIconContext;
  static override waits = [
    'fillByItemId',
    'setFlagTexture',
    'setBgTexture',
    'setBgTextureOpacity',
    'setName',
    'updateLabel',
  ];

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    for (const part of [this.spriteOwnFlag, this.spriteLockFlag, this.spriteFlag, this.labelName])
      part.node.active = false;
    // Without the flag no bar is ever made here, so setting it after the load brings no stars.
    if (!this.context.bShowLevel) return;
    this.levelBar = new vLevelBar();
    this.nodeLevel.addChild(this.levelBar);
  }

  override fillByItemId(itemId: ItemId, amount = 1): void {
    super.fillByItemId(itemId, amount);
    const { bShowLock, bShowName, bShowAmount } = this.context;
    // The lock stands for an item of which the player owns none.
    this.spriteLockFlag.node.active = !!bShowLock && mgrPlayer.getItemAmount(itemId) <= 0;
    const name = bShowName ? mgrCfg.get('item_template_db', itemId, 'name') || '未知' : '';
    // An amount of 12 gives the name with +12 behind it, an amount of 1 the bare name. With the
    // name switched off, only +12 is left.
    this.setName(bShowAmount && this.amount > 1 ? zu.format('%s+%d', name, this.amount) : name);
  }

  setFlagTexture(path?: string | null): void {
    this.#show(this.spriteFlag, path);
  }
  setBgTexture(path?: string | null): void {
    this.#show(this.spriteBg, path);
  }
  setBgTextureOpacity(opacity: number): void {
    this.spriteBg.node.opacity = opacity;
  }

  setName(name?: string | null): void {
    this.labelName.string = name ?? '';
    this.labelName.node.active = !!name;
  }

  /**
   * The size and the outline width fall back to 20 and 0 when left out; the other fields then keep
   * what the nodes have.
   */
  updateLabel(look: ItemIconLook): void {
    const { fontSize = 20, outlineWidth = 0, nameOffset, levelOffset } = look;
    const { node } = this.labelName;
    this.labelName.fontSize = fontSize;
    // The outline adds its width above and below the text: size 20 with an outline of 2 needs a
    // line of 24.
    this.labelName.lineHeight = fontSize + 2 * outlineWidth;
    if (look.fontColor) node.color = look.fontColor;
    // The outline is added once and reused, so repeated calls don't pile up components.
    const outline = node.getComponent(LabelOutline) ?? node.addComponent(LabelOutline);
    outline.enabled = outlineWidth > 0;
    outline.width = outlineWidth;
    if (look.outlineColor) outline.color = look.outlineColor;
    // Offsets count from the present position, not from the prefab's: two calls with x 5 move the
    // name by 10.
    if (nameOffset) node.setPosition(node.x + nameOffset.x, node.y + nameOffset.y);
    if (levelOffset)
      this.nodeLevel.setPosition(this.nodeLevel.x + levelOffset.x, this.nodeLevel.y + levelOffset.y);
    if (look.iconScale) this.nodeIcon.scale = look.iconScale;
    if (look.levelScale) this.nodeLevel.scale = look.levelScale;
  }

  getNameLabelNode(): Node | null {
    return this.labelName?.node ?? null;
  }

  override onClickIcon(): void {
    super.onClickIcon();
    const { autoShowDetailContext } = this.context;
    // The dialog gets a shallow copy, so fields set on it there don't reach this icon's context.
    if (autoShowDetailContext)
      mgrTip.showItemDetailDialog(this.itemId, this.amount, { ...autoShowDetailContext });
  }

  #show(sprite: Sprite, path?: string | null): void {
    sprite.node.active = !!path;
    if (path) sprite.loadSpriteFrame(path);
  }
}
