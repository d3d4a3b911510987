import { Color, type Point, type Size } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { Mask } from '#engine/ui/Mask';
import { ScrollView } from '#engine/ui/ScrollView';
import { LayerColor } from '../LayerColor';

export type ContainerMoved = ((event?: ScrollView) => void) | null;

const DEBUG_COLOR = new Color(255, 255, 0, 63);

/** The base of all lists: a content that scrolls within the node's rectangle, and the switches for it. */
export abstract class ScrollingList extends Node {
  bInit = false;
  bDebugLineEnabled = false;
  bClippingEnabled = true;
  bElasticEnabled = true;
  /** Holds the cells; its size is the scrollable area, its origin the top left corner. */
  nodeContainer: Node | null = null;
  scrollView: ScrollView | null = null;
  fOnContainerMoved: ContainerMoved = null;

  #area: LayerColor | null = null;

  /** Shows the list's own rectangle behind the cells. */
  setDebugLineEnabled(on: boolean): this {
    this.bDebugLineEnabled = on;
    this.applySwitches();
    return this;
  }
  /** Cuts the cells off at the list's rectangle. */
  setClippingEnabled(on: boolean): this {
    this.bClippingEnabled = on;
    this.applySwitches();
    return this;
  }
  /** Lets the content be pulled past its ends. */
  setElasticEnabled(on: boolean): this {
    this.bElasticEnabled = on;
    this.applySwitches();
    return this;
  }
  setOnContainerMoved(fn: ContainerMoved): this {
    this.fOnContainerMoved = fn;
    return this;
  }

  abstract scrollToHead(duration?: number, attenuated?: boolean): void;
  abstract scrollToTail(duration?: number, attenuated?: boolean): void;
  abstract scrollToIndex(index: number, offset?: Point | null, duration?: number, attenuated?: boolean): void;

  jumpToHead(): void {
    this.scrollToHead(0, false);
  }
  jumpToTail(): void {
    this.scrollToTail(0, false);
  }
  jumpToIndex(index: number, offset?: Point | null): void {
    this.scrollToIndex(index, offset, 0, false);
  }

  onScrolling(event: ScrollView): void {
    this.onContainerMoved(event);
  }

  onContainerMoved(event?: ScrollView): void {
    this.fOnContainerMoved?.(event);
  }

  /** Builds the scroll machinery. */
  protected init(): void {
    this.bInit = true;
    const container = new Node('nodeContainer');
    container.setAnchorPoint(0, 1);
    this.addChild(container);
    this.nodeContainer = container;
    this.addComponent(Mask);
    this.scrollView = this.addComponent(ScrollView, (view) => (view.vertical = false));
    this.scrollView.content = container;
    this.applySwitches();
    this.on('scrolling', this.onScrolling, this);
    this.on('size-changed', this.layOut, this);
  }

  /** Brings everything in line with the list's size and what it holds. */
  protected abstract layOut(): void;

  protected applySwitches(): void {
    if (!this.scrollView) return;
    this.scrollView.elastic = this.bElasticEnabled;
    this.getComponent(Mask)!.enabled = this.bClippingEnabled;
    if (this.bDebugLineEnabled && !this.#area) {
      this.#area = new LayerColor(DEBUG_COLOR);
      this.addChild(this.#area, -1);
      this.#fitArea();
    }
    if (this.#area) this.#area.active = this.bDebugLineEnabled;
  }

  /** The scrollable area is never smaller than the list. The list stays where it has been scrolled to, if it still can. */
  protected setScrollableSize({ width, height }: Size): void {
    const view = this.scrollView!;
    const before = view.range;
    this.nodeContainer!.setContentSize(Math.max(this.width, width), Math.max(this.height, height));
    this.#fitArea();
    const { offset, range } = view;
    // only when the area has shrunk: otherwise the player may just be pulling the list past its end
    if ((range.x < before.x && offset.x > range.x) || (range.y < before.y && offset.y > range.y))
      view.scrollTo(offset);
  }

  protected moveToHead(duration: number, attenuated: boolean): void {
    this.scrollView?.scrollToEnd('top-left', duration, attenuated);
    if (duration <= 0) this.onContainerMoved();
  }

  protected moveToTail(duration: number, attenuated: boolean): void {
    this.scrollView?.scrollToEnd('bottom-right', duration, attenuated);
    if (duration <= 0) this.onContainerMoved();
  }

  /** Brings a point of the content, measured from its top left corner, to that of the list; no further than the ends. */
  protected moveToPoint(x: number, y: number, duration: number, attenuated: boolean): void {
    this.scrollView?.scrollTo({ x, y }, duration, attenuated);
    this.onContainerMoved();
  }

  #fitArea(): void {
    this.#area?.setAnchorPoint(this.anchorX, this.anchorY);
    this.#area?.setContentSize(this.width, this.height);
  }
}
