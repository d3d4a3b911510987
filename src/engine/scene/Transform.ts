import { type DrawNode, drawer } from '../draw';
import { type Matrix, type Point, type Point3, RAD, type Rect, type Size } from '../math';

/** Where a node lies in its parent, and how large it is. x and y are measured from the parent's anchor, y upwards. */
export abstract class Transform {
  #x = 0;
  #y = 0;
  #z = 0;
  #scaleX = 1;
  #scaleY = 1;
  #scaleZ = 1;
  #angleX = 0;
  #angleY = 0;
  #angle = 0;
  #skewX = 0;
  #skewY = 0;
  #pressScale = 1;
  #pressDrop = 0;
  #anchorX = 0.5;
  #anchorY = 0.5;
  #width = 0;
  #height = 0;
  #draw: DrawNode | null = drawer?.node() ?? null;

  abstract emit(type: string, ...args: unknown[]): void;

  /** What visible components draw on; null when headless. */
  get drawNode(): DrawNode | null {
    return this.#draw;
  }

  // ---- place ----

  get x(): number {
    return this.#x;
  }
  set x(value: number) {
    this.setPosition(value, this.#y, this.#z);
  }
  get y(): number {
    return this.#y;
  }
  set y(value: number) {
    this.setPosition(this.#x, value, this.#z);
  }
  get z(): number {
    return this.#z;
  }
  set z(value: number) {
    this.setPosition(this.#x, this.#y, value);
  }

  get position(): Point3 {
    return { x: this.#x, y: this.#y, z: this.#z };
  }
  set position(p: Point & { z?: number }) {
    this.setPosition(p.x, p.y, p.z ?? this.#z);
  }

  setPosition(x: number, y: number, z = this.#z): void {
    this.#x = x;
    this.#y = y;
    this.#z = z;
    this.#draw?.move(x, y - this.#pressDrop);
  }

  get scaleX(): number {
    return this.#scaleX;
  }
  set scaleX(value: number) {
    this.setScale(value, this.#scaleY, this.#scaleZ);
  }
  get scaleY(): number {
    return this.#scaleY;
  }
  set scaleY(value: number) {
    this.setScale(this.#scaleX, value, this.#scaleZ);
  }
  get scaleZ(): number {
    return this.#scaleZ;
  }
  set scaleZ(value: number) {
    this.setScale(this.#scaleX, this.#scaleY, value);
  }
  /** Reads x; sets all three. */
  get scale(): number {
    return this.#scaleX;
  }
  set scale(value: number) {
    this.setScale(value, value, value);
  }

  setScale(x: number, y = x, z = this.#scaleZ): void {
    this.#scaleX = x;
    this.#scaleY = y;
    this.#scaleZ = z;
    this.#reshape();
  }

  /** Degrees, counter-clockwise. */
  get angle(): number {
    return this.#angle;
  }
  set angle(value: number) {
    this.#angle = value;
    this.#reshape();
  }

  get eulerAngles(): Point3 {
    return { x: this.#angleX, y: this.#angleY, z: this.#angle };
  }
  set eulerAngles(angles: Point3) {
    this.#angleX = angles.x;
    this.#angleY = angles.y;
    this.#angle = angles.z;
    this.#reshape();
  }

  get skewX(): number {
    return this.#skewX;
  }
  set skewX(value: number) {
    this.#skewX = value;
    this.#reshape();
  }
  get skewY(): number {
    return this.#skewY;
  }
  set skewY(value: number) {
    this.#skewY = value;
    this.#reshape();
  }

  // ---- under a finger: seen only, so that it gets in nobody's way ----

  /** Times the node's own scale. */
  get pressScale(): number {
    return this.#pressScale;
  }
  set pressScale(factor: number) {
    this.#pressScale = factor;
    this.#reshape();
  }

  /** How far it lies below its place. */
  get pressDrop(): number {
    return this.#pressDrop;
  }
  set pressDrop(by: number) {
    this.#pressDrop = by;
    this.#draw?.move(this.#x, this.#y - by);
  }

  protected pressed(m: Matrix): Matrix {
    const by = this.#pressScale;
    return by === 1 ? m : { ...m, a: m.a * by, b: m.b * by, c: m.c * by, d: m.d * by };
  }

  // ---- size ----

  get width(): number {
    return this.#width;
  }
  set width(value: number) {
    this.setContentSize(value, this.#height);
  }
  get height(): number {
    return this.#height;
  }
  set height(value: number) {
    this.setContentSize(this.#width, value);
  }

  get contentSize(): Size {
    return { width: this.#width, height: this.#height };
  }

  /** Sends "size-changed" if it is different. */
  setContentSize(width: number, height: number): void {
    if (width === this.#width && height === this.#height) return;
    this.#width = width;
    this.#height = height;
    this.emit('size-changed', this);
  }

  get anchorX(): number {
    return this.#anchorX;
  }
  get anchorY(): number {
    return this.#anchorY;
  }

  /** Sends "anchor-changed" if it is different. Children stay where they are relative to the anchor. */
  setAnchorPoint(x: number, y: number): void {
    if (x === this.#anchorX && y === this.#anchorY) return;
    this.#anchorX = x;
    this.#anchorY = y;
    this.emit('anchor-changed', this);
  }

  /** The content's rectangle around the anchor. */
  get box(): Rect {
    return {
      x: -this.#anchorX * this.#width,
      y: -this.#anchorY * this.#height,
      width: this.#width,
      height: this.#height,
    };
  }

  localMatrix(): Matrix {
    const sx = this.#seenScaleX;
    const sy = this.#seenScaleY;
    const ax = (this.#angle + this.#skewY) * RAD;
    const ay = (this.#angle - this.#skewX) * RAD;
    return {
      a: Math.cos(ax) * sx,
      b: Math.sin(ax) * sx,
      c: -Math.sin(ay) * sy,
      d: Math.cos(ay) * sy,
      tx: this.#x,
      ty: this.#y,
    };
  }

  protected freeDrawing(): void {
    this.#draw?.free();
    this.#draw = null;
  }

  /** A turn around x or y is seen from the front as a narrower node. */
  get #seenScaleX(): number {
    return this.#scaleX * (this.#angleY ? Math.cos(this.#angleY * RAD) : 1);
  }
  get #seenScaleY(): number {
    return this.#scaleY * (this.#angleX ? Math.cos(this.#angleX * RAD) : 1);
  }

  #reshape(): void {
    const press = this.#pressScale;
    this.#draw?.shape(
      this.#seenScaleX * press,
      this.#seenScaleY * press,
      this.#angle,
      this.#skewX,
      this.#skewY,
    );
  }
}
