import { blankTexture } from '#engine/assets/pixels';
import type { Texture } from '#engine/assets/types';
import { Node } from '#engine/scene/Node';
import { Camera } from '#engine/stage3d';
import { Const } from '#game/Const';
import { Tools } from '#zuframework/utils/Tools';

const CAMERA_GROUP_INDEX = 20;
const CAMERA_ORDER = 30000;

export interface PhotoSetup {
  width: number;
  height: number;
  zoom: number;
  offsetY: number;
}

/** Takes pictures of a figure without its surroundings. */
export class Photographer {
  #camera: Camera | null = null;

  /** The graphics card returns pictures upside down, so everything in the studio stands on its head. */
  constructor(readonly studio: Node) {
    studio.setScale(1, -1);
    studio.group = CAMERA_GROUP_INDEX;
  }

  /** Takes the figure into the studio, and afterwards back to its place. */
  take(figure: Node, { width, height, zoom, offsetY }: PhotoSetup): Texture {
    const camera = (this.#camera ??= this.#setUp());
    const { parent, active, zIndex } = figure;
    camera.node.setPosition(0, Math.max(Const.DEFAULT_AVATAR_HEIGHT, height) / 2 + offsetY);
    this.studio.addChild(figure);
    Tools.changeNodeTo2D(this.studio);
    // in the figure's own size, however large it is shown
    const { a, b } = this.studio.worldMatrix();
    camera.zoomRatio = zoom / (Math.hypot(a, b) || 1);
    const texture = blankTexture(width, height);
    camera.targetTexture = texture;
    camera.enabled = true;
    figure.active = true;
    try {
      camera.render();
    } finally {
      camera.targetTexture = null;
      camera.enabled = false;
      figure.active = active;
      parent?.addChild(figure, zIndex);
    }
    return texture;
  }

  /** Drops the camera. The next picture gets a new one. */
  dismiss(): void {
    this.#camera?.node.destroy();
    this.#camera = null;
  }

  #setUp(): Camera {
    const node = new Node('camera');
    this.studio.addChild(node, CAMERA_ORDER);
    return node.addComponent(Camera, (camera) => {
      camera.enabled = false;
      camera.cullingMask = 1 << CAMERA_GROUP_INDEX;
    });
  }
}
