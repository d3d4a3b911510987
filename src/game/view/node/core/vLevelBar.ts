import { Node } from '#engine/scene/Node';
import { Layout } from '#engine/ui/Layout';
import { Sprite } from '#engine/ui/Sprite';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { ItemId } from '#game/manager/core/mgrPlayer';

/** The highest level of an item, and the most stars. */
export const MAX_LEVEL = 5;

/** The stars of a level. Picture, scale, spacing and direction have to be set before the first level. */
export class vLevelBar extends Node {
  maxLevel = MAX_LEVEL;
  curLevel = MAX_LEVEL;
  itemScale = 1;
  /** Below 0 the stars overlap. */
  space = -4;
  itemPath = '2d/icon/icon_item_level';
  layoutStyle: 'row' | 'column' = 'row';
  levelSprites: Sprite[] = [];

  constructor() {
    super('vLevelBar');
  }

  setItemPath(path: string): void {
    this.itemPath = path;
  }
  setItemScale(scale: number): void {
    this.itemScale = scale;
  }
  setSpace(space: number): void {
    this.space = space;
  }
  setLayoutStyle(style: 'row' | 'column'): void {
    this.layoutStyle = style;
  }

  setLevel(maxLevel: number, curLevel: number): void {
    this.maxLevel = maxLevel;
    this.curLevel = curLevel;
    this.generate();
  }

  /** Items without a level show none. */
  setItem(itemId: ItemId): void {
    this.setLevel(MAX_LEVEL, mgrCfg.get('item_template_db', itemId, 'level') || 0);
  }

  generate(): void {
    while (this.levelSprites.length < this.maxLevel) this.levelSprites.push(this.#addStar());
    if (!this.getComponent(Layout)) this.#addLayout();
    for (const [i, star] of this.levelSprites.entries())
      if (i < this.maxLevel) star.node.active = i < this.curLevel;
    this.getComponent(Layout)!.updateLayout();
  }

  #addStar(): Sprite {
    const node = new Node('star');
    const star = node.addComponent(Sprite);
    star.sizeMode = 'raw';
    node.scale = this.itemScale;
    this.addChild(node);
    mgrDirector.loadSpriteFrame(this.itemPath, (frame) => {
      if (star.isValid) star.spriteFrame = frame;
    });
    return star;
  }

  #addLayout(): void {
    this.setAnchorPoint(0.5, 0.5);
    this.addComponent(Layout, (layout) => {
      layout.direction = this.layoutStyle;
      layout.resizeContainer = true;
      if (this.layoutStyle === 'row') layout.spacingX = this.space;
      else layout.spacingY = this.space;
    });
  }
}

/** Shows the stars of an item in a holder. A bar that is there already is used again, and keeps its look. */
export const showLevel = (
  holder: Node,
  itemId: ItemId,
  look: { space?: number; scale?: number } = {},
): vLevelBar => {
  let bar = holder.children.find((child) => child instanceof vLevelBar);
  if (!bar) {
    bar = new vLevelBar();
    if (look.space !== undefined) bar.setSpace(look.space);
    if (look.scale !== undefined) bar.setItemScale(look.scale);
    holder.addChild(bar);
  }
  bar.setItem(itemId);
  return bar;
};
