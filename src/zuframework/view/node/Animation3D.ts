/*
 * Loads a model and plays the clips that its table row names, one after another. A call to `play`
 * fills a queue, which starts at once if the model is there and otherwise when `begin` receives
 * it. From then on each 'finished' event that `heard` passes on fetches the next entry, unless a
 * listener has started something else.
 */
import { Color, type Point3 } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { ModelPlayer } from '#engine/stage3d';
import type { Loaded } from '#zuframework/manager/PoolManager';
import { ports } from '#zuframework/ports';
import { Tools } from '#zuframework/utils/Tools';
import { freshen } from './freshen';
import { type ClipEvent, PlayerNode } from './PlayerNode';

type MovKey = `mov_${number}`;

export interface Animation3DRow {
  id: string;
  prefabFolderName: string;
  scale: number;
  /** The names of clips. */
  [mov: MovKey]: string;
  /**
   * The flag for `mov_2` is `bLoopmov_2`.
   */
  [loop: `bLoop${MovKey}`]: boolean;
}

/** A model for the stage, by its row of `animation3d_db`. */
export class Animation3D extends PlayerNode<ModelPlayer> {
  readonly animData: Animation3DRow | null;
  prefab3DNode: Node | null = null;
  /** Movements still to play. */
  waitMovNames: string[] = [];
  _customEulerAngles: Point3 = { x: 0, y: 0, z: 0 };
  /** `play` has been called since the node was new. */
  #playing = false;
  /** Counts the clips begun. */
  #turn = 0;

  constructor(id: string, onLoaded: Loaded = null) {
    const row: Animation3DRow | null = ports.row('animation3d_db', id) ?? null;
    super(id, row?.prefabFolderName ?? '', ModelPlayer, onLoaded);
    this.animData = row;
    this.is3D = true;
  }

  /** Only the model turns. */
  override get eulerAngles(): Point3 {
    return this._customEulerAngles;
  }
  /**
   * Angles set before the model has come are kept here, and `begin` hands them over.
   */
  override set eulerAngles(angles: Point3) {
    this._customEulerAngles = angles;
    if (this.prefab3DNode?.isValid) this.prefab3DNode.eulerAngles = angles;
  }

  /** Columns of the row, one after the other; without any the model's first clip, once. */
  play(movKeys: string | readonly string[] = []): void {
    // Copied, because `#next` takes entries out of the queue and must not empty the caller's
    // array.
    this.waitMovNames = typeof movKeys === 'string' ? [movKeys] : [...movKeys];
    this.#playing = true;
    if (this.nodeResource) this.#start();
  }

  reset(): void {
    if (!this.isValid) return;
    this.waitMovNames = [];
    // Without this, a model that arrives after the reset would start to play in `begin`.
    this.#playing = false;
    this.player?.stop();
    const scale = this.animData?.scale;
    freshen(this, scale, scale, scale);
    this.setColorEx(Color.WHITE);
    Tools.changeNodeTo3D(this);
  }

  protected override begin(model: Node): void {
    this.prefab3DNode = model;
    Tools.changeNodeTo3D(this);
    model.eulerAngles = this._customEulerAngles;
    if (this.#playing) this.#start();
  }

  protected override heard(record: ClipEvent): void {
    // Say the listener calls `play(['mov_2', 'mov_3'])` on a loaded model: `mov_2` begins and
    // `#turn` rises. Without the comparison, `mov_3` would replace it at once.
    const turn = this.#turn;
    super.heard(record);
    // the listener may have begun something else
    if (record.name === 'finished' && turn === this.#turn && this.waitMovNames.length) this.#next();
  }

  #start(): void {
    if (this.waitMovNames.length) this.#next();
    else this.#show('', false);
  }

  #next(): void {
    const key = this.waitMovNames.shift() as MovKey;
    const clip = this.animData?.[key];
    // Read after the shift, so an empty queue means this is the last movement. With `['mov_1',
    // 'mov_2']`, `mov_1` plays once even if its flag is set; a loop there would keep `mov_2` from
    // its turn.
    const loop = !this.waitMovNames.length && !!this.animData?.[`bLoop${key}`];
    if (clip) this.#show(clip, loop);
    else this.player?.stop();
  }

  #show(clip: string, loop: boolean): void {
    this.#turn++;
    this.player?.stop();
    if (this.player?.play(clip)) this.player.wrapMode = loop ? 'loop' : 'normal';
  }
}
