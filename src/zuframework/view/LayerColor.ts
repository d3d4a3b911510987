/*
 * Draws a plain rectangle by tinting a white image on an inner node. Size and anchor go to both
 * nodes, the colour only to the inner one, so the layer's own opacity stays free for fades.
 */
import { Color } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/ui/Sprite';
import { ports } from '../ports';

/** A coloured rectangle. */
export class LayerColor extends Node {
  nodeSprite = new Node('nodeSprite');

  constructor(color = Color.BLACK) {
    super('LayerColor');
    const sprite = this.nodeSprite.addComponent(Sprite);
    sprite.sizeMode = 'custom';
    this.nodeSprite.color = new Color(color.r, color.g, color.b);
    this.nodeSprite.opacity = color.a;
    this.addChild(this.nodeSprite);
    // The image may arrive after the layer is gone, hence the check of the sprite.
    ports.loadRes('2d/default/white_dot', 'frame', (_error, frame) => {
      if (frame && sprite.isValid) sprite.spriteFrame = frame;
    });
  }

  override setContentSize(width: number, height: number): void {
    super.setContentSize(width, height);
    this.nodeSprite.setContentSize(width, height);
  }

  override setAnchorPoint(x: number, y: number): void {
    super.setAnchorPoint(x, y);
    this.nodeSprite.setAnchorPoint(x, y);
  }

  /**
   * Once the inner node is destroyed, reading gives black and writing does nothing.
   */
  override get color(): Color {
    return this.nodeSprite.isValid ? this.nodeSprite.color : Color.BLACK;
  }
  override set color(color: Color) {
    if (this.nodeSprite.isValid) this.nodeSprite.color = color;
  }
}
