import type { Mouse } from '../input/mouse';
import { claim, type Touch, takeOver } from '../input/touch';
import type { Point } from '../math';
import { Component } from '../scene/Component';
import type { Node } from '../scene/Node';
import { clock } from '../time/clock';

/** Movement after which a drag belongs to the list and no longer to the cell beneath the finger. */
const TAKE_OVER = 20;
/** The last milliseconds of a drag decide how fast the list runs on. */
const FLICK = 100;
const RESISTANCE = 0.5;
const SLOWEST = 10;
/** A touch on a list that runs faster than this only stops the list; its cells hear nothing. */
const CATCH_SPEED = 200;
/** Units and seconds per notch of the mouse wheel. */
const NOTCH = 120;
const NOTCH_TIME = 0.15;

type End = 'top' | 'bottom' | 'left' | 'right' | 'top-left' | 'bottom-right';

interface Ride {
  from: Point;
  to: Point;
  seconds: number;
  time: number;
  slowing: boolean;
}

interface Drag {
  id: number;
  taken: boolean;
  trail: { time: number; x: number; y: number }[];
}

/**
 * Moves `content` within its node by touch and by code. Offsets are measured from the head: how far the content's top left
 * corner has gone to the left and up. Sends "scrolling" at every movement and "scroll-ended" when it has come to rest.
 */
export class ScrollView extends Component {
  horizontal = false;
  vertical = true;
  /** May be pulled past its ends and springs back. */
  elastic = true;
  /** Runs on after the finger has let go. */
  inertia = true;
  /** How fast it slows down after that: 0 never, 1 soon. */
  brake = 0.75;
  /** Seconds it takes to spring back. */
  bounceDuration = 0.4;

  #content: Node | null = null;
  #x = 0;
  #y = 0;
  #speedX = 0;
  #speedY = 0;
  #ride: Ride | null = null;
  #drag: Drag | null = null;
  #moving = false;
  #touchEnabled = true;

  get content(): Node | null {
    return this.#content;
  }
  set content(content: Node | null) {
    this.#content?.off('size-changed', undefined, this);
    this.#content = content;
    content?.on('size-changed', this.#place, this);
    this.#place();
  }

  /** When off, touches stop scrolling at once; cells still get theirs. */
  get touchEnabled(): boolean {
    return this.#touchEnabled;
  }
  set touchEnabled(on: boolean) {
    this.#touchEnabled = on;
    if (!on) this.#drag = null;
  }

  get offset(): Point {
    return { x: this.#x, y: this.#y };
  }

  /** The largest offset on each axis. */
  get range(): Point {
    const content = this.#content;
    if (!content) return { x: 0, y: 0 };
    return {
      x: Math.max(0, content.width - this.node.width),
      y: Math.max(0, content.height - this.node.height),
    };
  }

  /** Immediate unless seconds are given. */
  scrollTo(offset: Partial<Point>, seconds = 0, slowing = true): void {
    const { range } = this;
    const to = {
      x: this.horizontal ? clamp(offset.x ?? this.#x, range.x) : this.#x,
      y: this.vertical ? clamp(offset.y ?? this.#y, range.y) : this.#y,
    };
    this.stop();
    if (seconds > 0) {
      this.#ride = { from: this.offset, to, seconds, time: 0, slowing };
      this.#moving = true;
    } else this.#move(to.x, to.y);
  }

  /** x from the left end (0) to the right (1), y from the bottom (0) to the top (1). */
  scrollToFraction(fraction: Partial<Point>, seconds = 0, slowing = true): void {
    const { range } = this;
    const x = fraction.x === undefined ? undefined : fraction.x * range.x;
    const y = fraction.y === undefined ? undefined : (1 - fraction.y) * range.y;
    this.scrollTo({ x, y }, seconds, slowing);
  }

  scrollToEnd(end: End, seconds = 0, slowing = true): void {
    const fraction: Partial<Point> = {};
    if (end.includes('left')) fraction.x = 0;
    if (end.includes('right')) fraction.x = 1;
    if (end.includes('top')) fraction.y = 1;
    if (end.includes('bottom')) fraction.y = 0;
    this.scrollToFraction(fraction, seconds, slowing);
  }

  /** Stops scrolling and gliding. */
  stop(): void {
    this.#ride = null;
    this.#speedX = this.#speedY = 0;
  }

  override onLoad(): void {
    const { node } = this;
    node.on('touch-start', this.#touchStart, this);
    node.on('touch-move', this.#touchMove, this);
    node.on('touch-end', this.#touchEnd, this);
    node.on('touch-cancel', this.#touchEnd, this);
    node.on('touch-start', this.#catch, this, true);
    node.on('mouse-wheel', this.#wheel, this);
    node.on('size-changed', this.#place, this);
    node.on('anchor-changed', this.#place, this);
    this.#place();
  }

  override onDisable(): void {
    this.#drag = null;
    this.stop();
  }

  override onDestroy(): void {
    this.content = null;
  }

  override update(dt: number): void {
    if (this.#drag?.taken) return;
    if (this.#ride) this.#step(this.#ride, dt);
    else this.#glide(dt);
  }

  #step(ride: Ride, dt: number): void {
    ride.time += dt;
    const t = Math.min(1, ride.time / ride.seconds);
    const share = ride.slowing ? 1 - (1 - t) ** 3 : t;
    const { from, to } = ride;
    if (t === 1) this.#ride = null;
    this.#move(from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share);
  }

  #glide(dt: number): void {
    const { range } = this;
    const [x, speedX] = this.#run(this.#x, this.#speedX, range.x, dt);
    const [y, speedY] = this.#run(this.#y, this.#speedY, range.y, dt);
    this.#speedX = speedX;
    this.#speedY = speedY;
    const still = x === this.#x && y === this.#y;
    this.#move(x, y);
    if (!still || !this.#moving) return;
    this.#moving = false;
    this.node.emit('scroll-ended', this);
  }

  /** One axis: slows down within the range, comes back from beyond it. */
  #run(at: number, speed: number, range: number, dt: number): [at: number, speed: number] {
    const end = clamp(at, range);
    const out = at - end;
    if (!out) {
      if (Math.abs(speed) < SLOWEST) return [at, 0];
      const next = at + speed * dt;
      const inside = clamp(next, range);
      return [
        this.elastic ? next : inside,
        next === inside || this.elastic ? speed * Math.exp(-4 * this.brake * dt) : 0,
      ];
    }
    if (!this.elastic || !this.bounceDuration) return [end, 0];
    // a critically damped spring
    const pull = 6 / this.bounceDuration;
    const fade = Math.exp(-pull * dt);
    const push = speed + pull * out;
    const left = (out + push * dt) * fade;
    if (Math.abs(left) < 0.5 || left * out < 0) return [end, 0];
    return [end + left, (speed - pull * push * dt) * fade];
  }

  /** The game also switches scrolling off by removing all touch listeners of the node. */
  get #scrollsByHand(): boolean {
    return this.#touchEnabled && this.node.hasListener('touch-move');
  }

  #touchStart(event: Touch): void {
    if (this.#drag || !this.#touchEnabled || !this.enabledInScene) return;
    this.stop();
    this.#drag = { id: event.id, taken: false, trail: [] };
  }

  #catch(event: Touch): void {
    const { range } = this;
    const within = clamp(this.#x, range.x) === this.#x && clamp(this.#y, range.y) === this.#y;
    if (!within || !this.#scrollsByHand || Math.hypot(this.#speedX, this.#speedY) < CATCH_SPEED) return;
    claim(event, this.node);
  }

  #wheel(event: Mouse): void {
    const { range } = this;
    const down = this.vertical && range.y > 0;
    if (!this.#scrollsByHand || this.#drag || !(down || (this.horizontal && range.x > 0))) return;
    event.stopPropagation();
    const from = this.#ride?.to ?? this.offset;
    const by = -event.wheel * NOTCH;
    this.scrollTo(down ? { y: from.y + by } : { x: from.x + by }, NOTCH_TIME);
  }

  #touchMove(event: Touch): void {
    const drag = this.#drag;
    if (drag?.id !== event.id) return;
    const { range } = this;
    const free = { x: this.horizontal && range.x > 0, y: this.vertical && range.y > 0 };
    if (!drag.taken) {
      const x = free.x ? event.location.x - event.startLocation.x : 0;
      const y = free.y ? event.location.y - event.startLocation.y : 0;
      // of nested lists the first one to take a touch keeps it
      if (Math.hypot(x, y) <= TAKE_OVER || !takeOver(event, this.node)) return;
      drag.taken = true;
      this.#moving = true;
    }
    this.#ride = null;
    const here = this.node.toLocal(event.location);
    // a dialog may close under the finger, and be flat for a moment
    if (!Number.isFinite(here.x)) return;
    const last = drag.trail.at(-1);
    drag.trail.push({ time: clock.now(), ...here });
    if (!last) return;
    this.#move(
      free.x ? this.#pull(this.#x, last.x - here.x, range.x) : this.#x,
      free.y ? this.#pull(this.#y, here.y - last.y, range.y) : this.#y,
    );
  }

  #touchEnd(event: Touch): void {
    const drag = this.#drag;
    if (drag?.id !== event.id) return;
    this.#drag = null;
    // a page view may already be scrolling it
    if (!drag.taken || this.#ride || !this.inertia) return;
    const now = clock.now();
    const trail = drag.trail.filter((p) => now - p.time <= FLICK);
    const [first] = trail;
    const last = trail.at(-1);
    if (!first || !last || first === last) return;
    const seconds = Math.max(now - first.time, 1000 / 60) / 1000;
    const { range } = this;
    this.#speedX = this.horizontal && range.x > 0 ? (first.x - last.x) / seconds : 0;
    this.#speedY = this.vertical && range.y > 0 ? (last.y - first.y) / seconds : 0;
  }

  #pull(at: number, by: number, range: number): number {
    const next = at + by;
    const inside = clamp(next, range);
    if (!this.elastic || next === inside) return inside;
    return at + by * RESISTANCE;
  }

  #move(x: number, y: number): void {
    if (x === this.#x && y === this.#y) return;
    this.#x = x;
    this.#y = y;
    this.#place();
    this.node.emit('scrolling', this);
  }

  #place(): void {
    const content = this.#content;
    if (!content) return;
    const { x, y, height } = this.node.box;
    const head = {
      x: x + content.anchorX * content.width,
      y: y + height - (1 - content.anchorY) * content.height,
    };
    // the content may lie in a mask of its own
    for (let up = content.parent; up && up !== this.node; up = up.parent) {
      head.x -= up.x;
      head.y -= up.y;
    }
    content.setPosition(head.x - this.#x, head.y + this.#y);
  }
}

const clamp = (value: number, range: number): number => Math.min(range, Math.max(0, value));
