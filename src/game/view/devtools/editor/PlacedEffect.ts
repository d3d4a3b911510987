import type { Point } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { Graphics } from '#engine/ui/Graphics';
import { ResourceType } from '#game/Const';
import type { EffectEntry } from '#game/manager/dress/cosmetic/effectLayout';
import { ResNode } from '#game/manager/dress/cosmetic/ResNode';

/** Entries that were written by hand may have other names for some fields. */
export interface LooseEntry extends EffectEntry {
  pos?: Partial<Point>;
  scale?: number;
  rotation?: number;
  apx?: number;
  apy?: number;
  tag?: unknown;
  tagFlag?: unknown;
}

const SIZE = 100;
const SPINE_ORDER = 3;
const FRAME_ORDER = 4;

const UNKNOWN: Record<number, string> = {
  [ResourceType.SPINE]: '----spine not exist id=',
  [ResourceType.PARTICLE]: '-----no particle id=',
  [ResourceType.ANINODE]: '-----no animNode id=',
};

/** An effect on the girl who is dressed in the editor, with a frame to take it by. Its own transform is what gets saved. */
export class PlacedEffect extends ResNode {
  declare readonly resType: ResourceType;
  readonly id: string;
  readonly tag: unknown;
  readonly tagFlag: unknown;
  readonly bg = new Node('bg');

  constructor(entry: LooseEntry) {
    const { resType, id, name = '', order = 0, pos, scale, tag, tagFlag } = entry;
    super(resType, id);
    if (!(this.sprite ?? this.spine ?? this.particle ?? this.animNode)) console.log(UNKNOWN[resType], id);
    this.id = id;
    this.name = name;
    this.tag = tag;
    this.tagFlag = tagFlag;
    this.zIndex = order;
    const { x = 0, y = 0 } = pos ?? { x: entry.posX, y: entry.posY };
    this.setPosition(x, y);
    this.setScale(scale || entry.scaleX || 1, scale || entry.scaleY || 1);
    this.angle = entry.rotate || entry.rotation || 0;
    const anchor = [entry.apx || 0.5, entry.apy || 0.5] as const;
    this.setAnchorPoint(...anchor);
    this.sprite?.setAnchorPoint(...anchor);
    if (this.spine) this.spine.zIndex = SPINE_ORDER;
    this.#addFrame();
  }

  /** The kind, then the sum of the id's character codes, read as one number. */
  get sortNumber(): number {
    let sum = 0;
    for (let i = 0; i < this.id.length; i++) sum += this.id.charCodeAt(i);
    return Number(`${this.resType}${sum}`);
  }

  #addFrame(): void {
    const { bg } = this;
    bg.setAnchorPoint(0, 0);
    bg.setContentSize(SIZE, SIZE);
    bg.setPosition(-SIZE / 2, -SIZE / 2);
    bg.addComponent(Graphics).rect({ x: 0, y: 0, width: SIZE, height: SIZE }, { color: '#ff00009b' });
    this.addChild(bg, FRAME_ORDER);
  }
}
