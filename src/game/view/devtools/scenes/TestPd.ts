/*
 * Puts two pooled ribbons into the scene and moves the bones of one of them with actions. The
 * buttons look a bone up through `#joint`, which remembers its first pose in `#joints`; the
 * movements then write that pose plus an offset. The actions run on nodes, but their setters
 * change the bone itself. Both ribbons go back to the pool when the scene ends.
 */
import { actionFloat, repeatForever, sequence } from '#engine/action';
import type { Bone } from '#engine/animation/Bone';
import { Skeleton } from '#engine/animation/Skeleton';
import type { Node } from '#engine/scene/Node';
import { mgrPool } from '#game/manager/core/mgrPool';
import type { DebugMenuEntry } from '#game/view/dialog/dev/DebugMenu';
import type { Spine } from '#zuframework/view/node/Spine';
import { withPrefab } from '#zuframework/view/withPrefab';
import { addTools, PreviewScene } from './PreviewScene';

const BONES = [0, 1, 2, 3, 4, 5, 6];
/**
 * Each bone has its own tag, from 100 for bone 0 to 106 for bone 6, so one shaking can be stopped
 * without touching the others.
 */
const SHAKE_TAG = 100;

/**
 * Made once for each bone and then shared by the tools, so that swings are measured from one fixed
 * pose and do not drift.
 */
interface Joint {
  bone: Bone;
  /** Follows the bone. */
  node: Node;
  /** The bone's own pose, before it was moved. */
  rotation: number;
  /**
   * Used by the movement of `root`, which shifts the bone instead of turning it.
   */
  x: number;
}

/** Out to one side, over to the other one and back, for ever. */
const sway = (amplitude: number, set: (v: number) => void) =>
  repeatForever(
    sequence(
      actionFloat(0.5, 0, amplitude, set),
      actionFloat(1, amplitude, -amplitude, set),
      actionFloat(0.5, -amplitude, 0, set),
    ),
  );

/** A ribbon whose bones are moved by code. */
export class TestPd extends withPrefab(PreviewScene, '_devtest/TestPd') {
  ribbon: Spine | null = null;
  #other: Spine | null = null;
  /**
   * Keyed by bone name. An entry for `root` also tells that the whole ribbon is swaying already.
   */
  readonly #joints = new Map<string, Joint>();

  buildUi(): void {
    // The tools leave this ribbon alone; they move just the one in `ribbon`.
    this.#other = this.#addRibbon('piaodai_d', -150);
    this.ribbon = this.#addRibbon('piaodai', 0);
    const all = (run: (i: number) => void) => () => BONES.forEach(run);
    addTools(this, [
      ['newTestBone', () => this.newShakeBoneRotation()],
      ['boneRotation', () => this.#turn()],
      ...BONES.map((i): DebugMenuEntry => [`testBone${i}`, () => this.changeBone(i)]),
      ['testBone456', () => [4, 5, 6].forEach((i) => this.changeBone(i))],
      ['testBone0123456-1', all((i) => this.shakeBoneRotation(i, 0, 6, 0.9))],
      ['testBone0123456-2', all((i) => this.changeBone(i, 5))],
    ]);
  }

  override onDestroy(): void {
    super.onDestroy();
    for (const spine of [this.ribbon, this.#other]) {
      // A spine that never came, or that was destroyed with the scene, must not be put into the
      // pool.
      if (!spine?.isValid) continue;
      spine.removeFromParent();
      mgrPool.put(spine);
    }
  }

  /** Each call adds a movement to those that the bone has. */
  changeBone(i: number, amplitude = 5): void {
    // Indices start at 0 but bone names at 1: index 0 is `pd_01`, index 6 is `pd_07`.
    const joint = this.#joint(`pd_0${i + 1}`);
    joint?.node.runAction(sway(amplitude, (v) => (joint.bone.rotation = joint.rotation + v)));
  }

  /** Replaces the shaking that the bone already has. */
  shakeBoneRotation(i: number, low = -5, high = 5, period = 0.5): void {
    const joint = this.#joint(`pd_0${i + 1}`);
    if (!joint) return;
    const set = (v: number) => (joint.bone.rotation = joint.rotation + v);
    // Time for one degree, so `low` and `high` must differ. With the defaults it is 0.5 / 10 =
    // 0.05, and the three steps last 0.2, 0.5 and 0.2. With 0, 6 and 0.9 it is 0.15, and they last
    // 0.72, 0.9 and 0.
    const unit = period / Math.abs(high - low);
    // The old action has to stop before the new one gets the same tag. A joint is found only
    // through a ribbon, so `ribbon` is set here.
    this.ribbon!.stopActionByTag(SHAKE_TAG + i);
    this.ribbon!.runAction(
      repeatForever(
        sequence(
          actionFloat(unit * high * 0.8, 0, high, set),
          actionFloat(unit * Math.abs(high - low), high, low, set),
          actionFloat(unit * Math.abs(low) * 0.8, low, 0, set),
        ),
      ),
    ).tag = SHAKE_TAG + i;
  }

  /** The whole ribbon, from side to side. */
  newShakeBoneRotation(): void {
    // The first successful call enters `root` below, so later ones do not stack a second sway.
    // While the ribbon is still loading nothing is entered, and the button can be pressed again.
    if (this.#joints.has('root')) return;
    const joint = this.#joint('root');
    joint?.node.runAction(sway(10, (v) => (joint.bone.x = joint.x + v)));
  }

  #turn(): void {
    const joint = this.#joint('pd_01');
    // Sets the angle itself and ignores the remembered pose, unlike the swaying and shaking.
    if (joint) joint.bone.rotation = 10;
  }

  #addRibbon(id: string, x: number): Spine | null {
    const spine = mgrPool.get('spine', id);
    spine?.setPosition(x, 0);
    if (spine) this.nodeContent.addChild(spine);
    return spine;
  }

  /** null until the ribbon has loaded. */
  #joint(name: string): Joint | null {
    const known = this.#joints.get(name);
    if (known) return known;
    const skeleton = this.ribbon?.isLoaded() ? this.ribbon.getComponent(Skeleton) : null;
    const bone = skeleton?.findBone(name);
    const node = skeleton?.boneNode(name);
    // A failure is not remembered, so the next call looks again.
    if (!bone || !node) return null;
    // The pose is copied now, before the caller moves the bone.
    const joint = { bone, node, rotation: bone.rotation, x: bone.x };
    this.#joints.set(name, joint);
    return joint;
  }
}
