/*
 * Turns the clips of a model into bone matrices and passes these, with the node's place, opacity
 * and colour, to a drawing that is made on demand. Showing a moment sets all values to rest,
 * overwrites those that have a track and then works out the bones. That needs no drawing: `follow`
 * makes one as soon as there is a drawer, and afterwards sends only what has changed. Another
 * model frees the drawing, so that the next `follow` makes one from the new shape.
 */
import { Player } from '../animation/Player';
import { type DrawModel, stageDrawer } from './draw';
import { compose, identity4, multiply4 } from './matrix4';
import { type Model, type ModelClip, VALUES } from './model';
import { placeOf } from './places';

/**
 * One bone's values at rest, in the order of `VALUES`: no offset, no turn, scale 1.
 */
const REST = [0, 0, 0, 0, 0, 0, 1, 1, 1];
/**
 * Shared by all players: `#solve` overwrites it for each bone and copies the result out before the
 * next one.
 */
const own = identity4();

/** Shows a model and plays its clips; the events are those of `Player`. Models are only visible on the stage. */
export class ModelPlayer extends Player<ModelClip> {
  static readonly shown = new Set<ModelPlayer>();

  #model: Model | null = null;
  #drawing: DrawModel | null = null;
  #values = new Float64Array(0);
  #bones = new Float32Array(0);
  /** The version of the node's place that is drawn. */
  #version = 0;
  #opacity = 1;
  #visible = true;

  /** Shows the first moment of its first clip. */
  get model(): Model | null {
    return this.#model;
  }
  set model(model: Model | null) {
    if (model === this.#model) return;
    this.#free();
    this.#model = model;
    this.#values = new Float64Array((model?.bones.length ?? 0) * VALUES.length);
    // A new array holds zeros, which as scales would shrink each bone to nothing. `show` does this
    // too, but isn't called for a model without clips.
    this.#rest();
    this.#bones = new Float32Array((model?.bones.length ?? 0) * 16);
    if (model?.clips[0]) this.show(model.clips[0], 0);
    else this.#solve();
  }

  override get clips(): readonly ModelClip[] {
    return this.#model?.clips ?? [];
  }

  /** The bones' places within the model, 16 numbers each. */
  get bones(): Float32Array {
    return this.#bones;
  }

  protected override show(clip: ModelClip, time: number): void {
    this.#rest();
    for (const { at, track } of clip.tracks) this.#values[at] = track.at(time);
    this.#solve();
  }

  override onEnable(): void {
    super.onEnable();
    ModelPlayer.shown.add(this);
    this.node.on('color-changed', this.#tint, this);
    this.#tint();
  }

  override onDisable(): void {
    super.onDisable();
    ModelPlayer.shown.delete(this);
    this.node.off('color-changed', this.#tint, this);
    this.#drawing?.visible(false);
    this.#visible = false;
    // Places that were worked out have versions from 1 upwards, so 0 makes the next `follow` send
    // again even if the node stood still.
    this.#version = 0;
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#free();
  }

  /** Called by the frame only: brings what is drawn up to date with the node and the animation. */
  follow(): void {
    if (!this.#drawing) {
      if (!stageDrawer || !this.#model) return;
      this.#drawing = stageDrawer.model(this.#model.shape);
      this.#drawing.pose(this.#bones);
      this.#version = 0;
      this.#opacity = 1;
      this.#visible = true;
      this.#tint();
    }
    const { version, matrix, opacity, onStage } = placeOf(this.node);
    if (version === this.#version) return;
    this.#version = version;
    if (onStage !== this.#visible) this.#drawing.visible(onStage);
    this.#visible = onStage;
    if (!onStage) return;
    this.#drawing.place(matrix);
    if (opacity !== this.#opacity) this.#drawing.opacity(opacity);
    this.#opacity = opacity;
  }

  #rest(): void {
    const values = this.#values;
    for (let i = 0; i < values.length; i++) values[i] = REST[i % REST.length]!;
  }

  #tint(): void {
    this.#drawing?.tint(this.node.color);
  }

  #free(): void {
    this.#drawing?.free();
    this.#drawing = null;
  }

  #solve(): void {
    const bones = this.#model?.bones ?? [];
    const v = this.#values;
    const all = this.#bones;
    bones.forEach(({ parent, at }, i) => {
      const o = i * VALUES.length;
      compose(
        own,
        { x: at[0] + v[o]!, y: at[1] + v[o + 1]!, z: at[2] + v[o + 2]! },
        { x: v[o + 3]!, y: v[o + 4]!, z: v[o + 5]! },
        { x: v[o + 6]!, y: v[o + 7]!, z: v[o + 8]! },
      );
      // A view, so writing to it fills `#bones` directly: bone 2 has the numbers 32 to 47. The
      // parent's numbers must already be final, which holds because parents stand before their
      // children.
      const to = all.subarray(i * 16, i * 16 + 16);
      if (parent < 0) to.set(own);
      else multiply4(to, all.subarray(parent * 16, parent * 16 + 16), own);
    });
    this.#drawing?.pose(all);
  }
}
