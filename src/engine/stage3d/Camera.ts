import type { Texture } from '../assets/types';
import { Color } from '../math';
import { Component } from '../scene/Component';
import type { Node } from '../scene/Node';
import { view } from '../scene/view';
import { ClearFlag, capture } from './capture';

const FOV = 60;

/**
 * The stage is seen through the first camera whose node is marked 3D. Any other one takes pictures: it looks at the flat
 * nodes around its own place and paints them into its target when `render` is called.
 */
export class Camera extends Component {
  static readonly #list: Camera[] = [];

  /** All cameras in the scene, in order of arrival. */
  static get all(): readonly Camera[] {
    return Camera.#list;
  }

  static get stage(): Camera | null {
    return Camera.#list.find((camera) => camera.node.is3D) ?? null;
  }

  /**
   * The distance at which the stage appears in its own size. It follows from the height of the design, not of the screen:
   * a taller one shows more and enlarges nothing.
   */
  static focalLength(camera: Node | null): number {
    const fov = camera?.getComponent(Camera)?.fov ?? FOV;
    return view.design.height / 2 / Math.tan((fov * Math.PI) / 360);
  }

  /** Pictures only: design pixels are enlarged by this. */
  zoomRatio = 1;
  /** Pictures only: bit n lets nodes of the render group n be seen. */
  cullingMask = 0xffffffff;
  /** Pictures only. */
  clearFlags: number = ClearFlag.COLOR | ClearFlag.DEPTH | ClearFlag.STENCIL;
  backgroundColor = new Color(0, 0, 0, 0);
  /** Pictures only: what `render` paints into. */
  targetTexture: Texture | null = null;

  /** Degrees from the lower to the upper edge of the design. */
  fov = FOV;
  /** Keeps its place in front of the stage, where what stands at z 0 appears in its own size. */
  alignWithScreen = true;

  /** Takes one picture immediately. */
  render(): void {
    if (this.targetTexture) capture(this, this.targetTexture);
  }

  override onEnable(): void {
    Camera.#list.push(this);
  }

  override onDisable(): void {
    Camera.#list.splice(Camera.#list.indexOf(this), 1);
  }

  /** Called by the frame only. */
  align(): void {
    if (!this.alignWithScreen) return;
    this.node.setPosition(0, 0, Camera.focalLength(this.node));
    this.node.eulerAngles = { x: 0, y: 0, z: 0 };
  }
}
