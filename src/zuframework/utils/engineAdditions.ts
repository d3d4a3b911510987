import type { SpriteFrame } from '#engine/assets/types';
import { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/ui/Sprite';
import { ports } from '../ports';
import { Tools } from './Tools';

declare module '#engine/scene/Node' {
  interface Node {
    calcRecursiveScale(): number;
  }
}

declare module '#engine/ui/Sprite' {
  interface Sprite {
    /** What was asked for last; forgotten when the game sets another picture or none. */
    _sprite_frame_url?: string;
    __origin_width?: number;
    __origin_height?: number;
    /** Loads and shows a picture; an answer for an older address is dropped. */
    loadSpriteFrame(url: string, done?: () => void): void;
    /** The same, fitted into the size that the sprite had on the screen at first. */
    loadSpriteFrameAndKeepSize(url: string, done?: () => void): void;
    setSpriteFrameAndKeepSize(frame: SpriteFrame): void;
  }
}

/** Sprites that have asked for their picture. A copied sprite has the address only, and must still ask. */
const asking = new WeakSet<Sprite>();

const load = (sprite: Sprite, url: string, show: (frame: SpriteFrame) => void, done?: () => void): void => {
  if (!url || !sprite.isValid) return;
  sprite._sprite_frame_url = url;
  asking.add(sprite);
  ports.loadRes(url, 'frame', (_error, frame) => {
    if (!frame || !sprite.isValid || sprite._sprite_frame_url !== url) return;
    show(frame);
    sprite._sprite_frame_url ??= url;
    done?.();
  });
};

const plain = Object.getOwnPropertyDescriptor(Sprite.prototype, 'spriteFrame')!;
Object.defineProperty(Sprite.prototype, 'spriteFrame', {
  ...plain,
  set(this: Sprite, frame: SpriteFrame | null) {
    this._sprite_frame_url = undefined;
    plain.set!.call(this, frame);
  },
});

Node.prototype.calcRecursiveScale = function () {
  return Tools.calcRecursiveScale(this);
};

Object.assign(Sprite.prototype, {
  loadSpriteFrame(this: Sprite, url: string, done?: () => void) {
    if (url === this._sprite_frame_url && asking.has(this)) return;
    load(this, url, (frame) => (this.spriteFrame = frame), done);
  },

  loadSpriteFrameAndKeepSize(this: Sprite, url: string, done?: () => void) {
    load(this, url, (frame) => this.setSpriteFrameAndKeepSize(frame), done);
  },

  setSpriteFrameAndKeepSize(this: Sprite, frame: SpriteFrame) {
    const { node } = this;
    if (!node?.isValid || !frame) return;
    this.__origin_width ??= node.width * Math.abs(node.scaleX);
    this.__origin_height ??= node.height * Math.abs(node.scaleY);
    this.spriteFrame = frame;
    node.setContentSize(frame.size.width, frame.size.height);
    const fit = Math.min(this.__origin_width / node.width, this.__origin_height / node.height);
    node.setScale(fit * (Math.sign(node.scaleX) || 1), fit * (Math.sign(node.scaleY) || 1));
  },
});
