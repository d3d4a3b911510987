import type { Texture } from '../assets/types';
import type { Drawer, DrawNode, DrawPiece, DrawSkeleton } from '../draw';
import { Emitter } from '../events';
import { host } from '../host/host';
import { Node } from '../scene/Node';
import { view } from '../scene/view';
import { Painted } from '../ui/Painted';
import { Bone } from './Bone';
import type { Play } from './Playback';
import { Puppet } from './Puppet';
import type { Movement } from './Rig';
import { type Attachment, NORMAL_SKIN, type SkeletonData, type Slot } from './SkeletonData';
import type { Sheet } from './sheets';
import { ticker } from './ticker';

/** Frames between two checks of how large the figure appears. */
const CHECK_EVERY = 20;
/** Pictures may be enlarged by this much before larger ones are taken. */
const MOST_ENLARGED = 1.25;

/** How much larger than its own area a node appears on the canvas. On the stage that depends on the camera. */
const seenArea = (node: Node): number => {
  const { parent, scaleX, scaleY } = node;
  if (!parent?.isSpace) return scaleX * scaleY * (parent ? seenArea(parent) : 1);
  const { a, b, c, d } = node.worldMatrix();
  return a * d - b * c;
};

/**
 * A figure of pictures on bones. `events` sends 'start', 'end', 'complete' (in a loop: each time round) and 'event', each
 * with a `SkeletonEvent`. It can be set up outside the scene, and moves while it is in the scene.
 */
export class Skeleton extends Painted<DrawSkeleton> {
  readonly events = new Emitter();
  skeletonData: SkeletonData | null = null;
  defaultSkin = NORMAL_SKIN;
  /** Plays in a loop as soon as the figure is set up. */
  defaultAnimation = '';
  /** Kept for the game; all pictures are loaded with their colours multiplied by alpha. */
  premultipliedAlpha = true;
  timeScale = 1;
  paused = false;
  /** Scale at which the figure will appear on the canvas; 0: measured. */
  scaleHint = 0;

  #data: SkeletonData | null = null;
  #puppet: Puppet | null = null;
  #slots: Slot[] = [];
  /** The skin it shows; null when code has changed a picture of it. */
  #worn: readonly Slot[] | null = null;
  #followers: { bone: number; node: Node }[] = [];
  /** What the drawing wants to know the place of: each picture, and the lower end of each that bends. */
  #shown: { bone: number; x: number; y: number }[] = [];
  #matrices = new Float32Array(0);
  #stamp = -1;
  /** The index of the sheet that suits how large it appears. */
  #size = 0;
  /** The sheet at that index, or null for the smallest one. */
  #closeUp: Sheet | null = null;
  /** What the pictures on show are cut from. */
  #texture: Texture | null = null;
  #frames = 0;

  /** Sets the figure up from its data, skin and default animation; throws when that can't be done. */
  rebuild(): void {
    const data = this.skeletonData;
    if (!data) throw new Error('a skeleton has no data');
    const skin = data.skins.get(this.defaultSkin);
    if (!skin) throw new Error(`${data.path} has no skin "${this.defaultSkin}"`);
    const first = data.rig.movements.get(this.defaultAnimation);
    if (this.defaultAnimation && !first)
      throw new Error(`${data.path} has no movement "${this.defaultAnimation}"`);
    this.#endCloseUp();
    this.#puppet?.playback.clear();
    this.#data = data;
    this.#puppet = new Puppet(data.rig, (type, event) => this.events.emit(type, event));
    this.#wear(skin);
    if (this.enabledInScene) this.#checkSize();
    if (first) this.#puppet.playback.play(0, first, true);
    this.#apply();
  }

  // ---- movements ----

  /** Plays immediately and drops everything else on the track. null: there is no such movement. */
  setAnimation(track: number, name: string, loop: boolean): Play | null {
    const movement = this.#movement(name);
    if (!movement) return null;
    const play = this.puppet.playback.play(track, movement, loop);
    this.#apply();
    return play;
  }

  /** Plays `delay` seconds after the last one on the track has ended; a loop ends when it next comes round. */
  addAnimation(track: number, name: string, loop: boolean, delay = 0): Play | null {
    const movement = this.#movement(name);
    return movement && this.puppet.playback.queue(track, movement, loop, delay);
  }

  /** What plays on the track now. */
  getCurrent(track: number): Play | null {
    return this.puppet.playback.current(track);
  }

  findAnimation(name: string): Movement | null {
    return this.puppet.rig.movements.get(name) ?? null;
  }

  /** Seconds in which `to` takes over from `from`. */
  setMix(from: string, to: string, seconds: number): void {
    this.puppet.playback.setMix(from, to, seconds);
  }

  clearTracks(): void {
    this.puppet.playback.clear();
  }

  clearTrack(track: number): void {
    this.puppet.playback.clearTrack(track);
  }

  // ---- looks ----

  setSkin(name: string): void {
    const skin = this.#data?.skins.get(name);
    if (!skin) {
      console.error(`${this.#data?.path} has no skin "${name}"`);
      return;
    }
    this.defaultSkin = name;
    if (skin !== this.#worn) this.#wear(skin);
    this.#apply();
  }

  /** Undoes all changes to bones and pictures made by code; movements keep playing. */
  setToSetupPose(): void {
    this.puppet.release();
    this.setSkin(this.defaultSkin);
  }

  /** A slot is named like its bone unless the data says otherwise. */
  getAttachment(slot: string): Attachment | null {
    return this.#slots.find((s) => s.name === slot)?.attachment ?? null;
  }

  /** The attachment may come from another skeleton. */
  setAttachment(slot: string, attachment: Attachment | null): void {
    const found = this.#slots.find((s) => s.name === slot);
    if (!found) return;
    found.attachment = attachment;
    this.#worn = null;
    this.#dress();
  }

  // ---- bones ----

  findBone(name: string): Bone | null {
    const index = this.puppet.rig.boneIndex(name);
    return index < 0 ? null : new Bone(this, name, index);
  }

  /** A node that follows the bone; whatever hangs on it moves along. */
  boneNode(name: string): Node | null {
    const bone = this.puppet.rig.boneIndex(name);
    if (bone < 0) return null;
    let follower = this.#followers.find((f) => f.bone === bone && f.node.isValid);
    if (!follower) {
      follower = { bone, node: new Node(name) };
      this.#followers.push(follower);
      this.node.addChild(follower.node);
      this.#follow();
    }
    return follower.node;
  }

  /** Gives access to the bones. Sets the figure up if necessary. */
  get puppet(): Puppet {
    if (!this.#puppet) this.rebuild();
    return this.#puppet!;
  }

  // ---- life ----

  tick(dt: number): void {
    if (!this.#puppet) return;
    if (!this.paused) this.#puppet.playback.step(dt * this.timeScale);
    if (!this.enabledInScene) return;
    this.#apply();
    if (++this.#frames % CHECK_EVERY === 0) this.#checkSize();
  }

  override onLoad(): void {
    if (this.skeletonData && !this.#puppet) this.rebuild();
  }

  override onEnable(): void {
    this.#checkSize();
    super.onEnable();
    // the pictures may have been released meanwhile
    if (this.#isDressed()) this.#apply();
    else this.#dress();
    ticker.add(this);
  }

  override onDisable(): void {
    super.onDisable();
    ticker.remove(this);
    this.#endCloseUp();
  }

  override onDestroy(): void {
    super.onDestroy();
    this.events.clear();
  }

  protected override make(drawer: Drawer, on: DrawNode): DrawSkeleton {
    return drawer.skeleton(on);
  }

  protected override paint(): void {
    this.#dress();
  }

  #movement(name: string): Movement | null {
    const movement = this.findAnimation(name);
    if (!movement) console.error(`${this.#data!.path} has no movement "${name}"`);
    return movement;
  }

  #wear(skin: readonly Slot[]): void {
    this.#worn = skin;
    this.#slots = skin.map((slot) => ({ ...slot }));
    this.#dress();
  }

  /** Hands the pictures to the drawing: in the size that suits, or the smallest while that is not in memory. */
  #dress(): void {
    this.#stamp = -1;
    const sheets = this.#data?.sheets ?? [];
    const size = sheets[this.#size]?.isHere ? this.#size : 0;
    const pieces: DrawPiece[] = [];
    this.#shown = [];
    for (const slot of this.#slots) {
      const { attachment } = slot;
      const frame = attachment?.frame(size) ?? attachment?.frame(0);
      if (!frame) continue;
      const { x, y, width, height } = attachment!;
      this.#shown.push({ bone: slot.bone, x, y });
      const joint = this.#data!.rig.bones[slot.bone]!.joint;
      if (joint && y - height / 2 < joint.y + joint.reach) {
        this.#shown.push({ bone: joint.bone, x, y });
        pieces.push({ frame, width, height, bend: { x: joint.x - x, y: joint.y - y, reach: joint.reach } });
      } else pieces.push({ frame, width, height });
    }
    this.#texture = sheets[size]?.texture ?? null;
    this.showing([...new Set(pieces.map(({ frame }) => frame.texture))]);
    if (!this.drawing) return;
    this.#matrices = new Float32Array(this.#shown.length * 6);
    this.drawing.pieces(pieces);
    this.#apply();
  }

  /** Whether it shows the pictures of the size that suits. */
  #isDressed(): boolean {
    const sheet = this.#data?.sheets[this.#size];
    return sheet ? sheet.isHere && sheet.texture === this.#texture : !this.#texture;
  }

  /** Shows the pose of this moment, if that has changed. */
  #apply(): void {
    const pose = this.#puppet?.pose();
    if (!pose || pose.stamp === this.#stamp) return;
    this.#stamp = pose.stamp;
    if (this.#followers.length) this.#follow();
    if (!this.drawing) return;
    const to = this.#matrices;
    const from = pose.matrices;
    for (let i = 0; i < this.#shown.length; i++) {
      const { bone, x, y } = this.#shown[i]!;
      const b = bone * 6;
      const t = i * 6;
      for (let k = 0; k < 4; k++) to[t + k] = from[b + k]!;
      to[t + 4] = from[b]! * x + from[b + 2]! * y + from[b + 4]!;
      to[t + 5] = from[b + 1]! * x + from[b + 3]! * y + from[b + 5]!;
    }
    this.drawing.pose(to);
  }

  #follow(): void {
    const { matrices: m } = this.puppet.pose();
    this.#followers = this.#followers.filter(({ node }) => node.isValid);
    for (const { bone, node } of this.#followers) {
      const { x, y } = this.puppet.rig.bones[bone]!;
      const o = bone * 6;
      const [a, b, c, d] = [m[o]!, m[o + 1]!, m[o + 2]!, m[o + 3]!];
      const length = Math.hypot(a, b);
      node.setPosition(a * x + c * y + m[o + 4]!, b * x + d * y + m[o + 5]!);
      node.setScale(length, length && (a * d - b * c) / length);
      node.angle = (Math.atan2(b, a) * 180) / Math.PI;
    }
  }

  /** Takes larger pictures when the figure appears larger. It keeps them until it leaves the scene. */
  #checkSize(): void {
    const sheets = this.#data?.sheets;
    if (!sheets || sheets.length < 2) return;
    const scale = this.scaleHint || Math.sqrt(Math.abs(seenArea(this.node)));
    const pixels = scale * view.scale * host.screen.pixelRatio;
    let size = sheets.findIndex((sheet) => sheet.scale * MOST_ENLARGED >= pixels);
    if (size < 0) size = sheets.length - 1;
    if (size <= this.#size) return;
    this.#endCloseUp();
    const sheet = sheets[size]!;
    this.#size = size;
    this.#closeUp = sheet;
    this.#data!.rig.closeUps++;
    if (sheet.isHere) this.#dress();
    else
      sheet.load(() => {
        if (this.#closeUp === sheet && !this.#isDressed()) this.#dress();
      });
  }

  #endCloseUp(): void {
    if (!this.#closeUp) return;
    this.#closeUp = null;
    this.#size = 0;
    this.#data!.rig.closeUps--;
  }
}
