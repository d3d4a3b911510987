import type { SpriteFrame } from '../assets/types';
import type { Drawer, DrawNode, DrawParticles } from '../draw';
import { Emitter } from '../events';
import { Color, invert, type Matrix, multiply } from '../math';
import { Painted } from '../ui/Painted';
import { type EmitterFile, ParticleEmitter } from './particles';
import { ticker } from './ticker';

/** A particle file with its pictures. */
export interface ParticleData {
  emitters: { file: EmitterFile; frame: SpriteFrame | null }[];
}

export const PositionType = {
  /** Particles keep their place in the world when the node moves. */
  FREE: 0,
  /** Particles keep their place in the parent. */
  RELATIVE: 1,
  /** Particles move with the node. */
  GROUPED: 2,
} as const;

/** The drawings of all emitters, from the lowest to the highest, treated as one. */
class Layers implements Omit<DrawParticles, 'look' | 'points'> {
  readonly all: DrawParticles[] = [];
  constructor(readonly add: () => DrawParticles) {}
  box: DrawParticles['box'] = (rect) => {
    for (const one of this.all) one.box(rect);
  };
  tint: DrawParticles['tint'] = (color) => {
    for (const one of this.all) one.tint(color);
  };
  visible: DrawParticles['visible'] = (on) => {
    for (const one of this.all) one.visible(on);
  };
  material: DrawParticles['material'] = (material) => {
    for (const one of this.all) one.material(material);
  };
  free: DrawParticles['free'] = () => {
    for (const one of this.all) one.free();
  };
}

/** Emits small pictures. `events` sends 'finished' when emission has ended and no particle is left. */
export class ParticleSystem extends Painted<Layers> {
  readonly events = new Emitter();
  /** A `PositionType`. */
  positionType: number = PositionType.FREE;
  /** Tints new particles, on top of the file's own colours. */
  startColor = Color.WHITE;
  /** Destroys the node when it has finished. */
  autoRemoveOnFinish = false;

  #file: ParticleData | null = null;
  #emitters: ParticleEmitter[] = [];
  #running = false;
  #place: Matrix | null = null;

  /** Emission starts as soon as it is set. */
  get file(): ParticleData | null {
    return this.#file;
  }
  set file(file: ParticleData | null) {
    this.#file = file;
    this.#emitters = (file?.emitters ?? []).map((e) => new ParticleEmitter(e.file, e.frame));
    this.#running = this.#emitters.length > 0;
    this.showing(this.#emitters.flatMap(({ frame }) => frame?.texture ?? []));
    if (this.drawing) this.#look(this.drawing);
  }

  /** Seconds of emission; Infinity for one that never ends by itself. */
  get duration(): number {
    return Math.max(0, ...this.#emitters.map((e) => e.duration));
  }

  get particleCount(): number {
    return this.#emitters.reduce((sum, e) => sum + e.count, 0);
  }

  /** Starts again without any particles. */
  reset(): void {
    for (const emitter of this.#emitters) emitter.restart();
    this.#running = this.#emitters.length > 0;
    this.#place = null;
    this.#draw();
  }

  /** Ends emission; existing particles live on to their end. */
  stop(): void {
    for (const emitter of this.#emitters) emitter.stop();
  }

  tick(dt: number): void {
    if (!this.#running) return;
    this.#stayBehind();
    for (const emitter of this.#emitters) emitter.step(dt, this.startColor);
    this.#draw();
    if (!this.#emitters.every((e) => e.finished)) return;
    this.#running = false;
    this.events.emit('finished');
    // a listener may have started it again
    if (!this.#running && this.autoRemoveOnFinish) this.node.destroy();
  }

  override onEnable(): void {
    this.#place = null;
    super.onEnable();
    ticker.add(this);
  }

  override onDisable(): void {
    super.onDisable();
    ticker.remove(this);
  }

  override onDestroy(): void {
    super.onDestroy();
    this.events.clear();
  }

  protected override make(drawer: Drawer, on: DrawNode): Layers {
    return new Layers(() => drawer.particles(on));
  }

  protected override paint(drawing: Layers): void {
    this.#look(drawing);
  }

  #look({ all, add }: Layers): void {
    while (all.length > this.#emitters.length) all.pop()!.free();
    while (all.length < this.#emitters.length) all.push(add());
    this.placed();
    this.tinted();
    this.#emitters.forEach(({ frame, file }, i) => {
      all[i]!.look(frame, file.additive ?? false);
    });
    this.#draw();
  }

  /** Moves the particles against the node's own movement. */
  #stayBehind(): void {
    if (this.positionType === PositionType.GROUPED) return;
    const place = this.positionType === PositionType.FREE ? this.node.worldMatrix() : this.node.localMatrix();
    const before = this.#place;
    this.#place = place;
    if (!before || same(place, before)) return;
    const back = multiply(invert(place), before);
    // a node of no size has no place to return to
    if (!Number.isFinite(back.tx)) return;
    for (const emitter of this.#emitters) emitter.carry(back);
  }

  #draw(): void {
    if (!this.drawing) return;
    this.#emitters.forEach((emitter, i) => {
      emitter.draw();
      this.drawing!.all[i]!.points(emitter.count, emitter.points);
    });
  }
}

const same = (m: Matrix, n: Matrix): boolean =>
  m.tx === n.tx && m.ty === n.ty && m.a === n.a && m.b === n.b && m.c === n.c && m.d === n.d;
