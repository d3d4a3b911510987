import { BufferImageSource, Matrix, Texture, type WebGLRenderer } from 'pixi.js';
import type { Picture } from '../stage3d/capture';
import type { Atlas } from './atlas';
import { drawTexts } from './LabelContent';
import type { ViewNode } from './nodes';
import { refreshTexture } from './textures';

const ALL_FLAGS = 15;

/**
 * Paints nodes into a texture and reads its pixels back at once, so that a lost context takes no picture away. The
 * first row is the lowest, as on the GPU: mirror the node if a sprite is to show it upright.
 */
export const paintPicture = (pixi: WebGLRenderer, atlas: Atlas, { nodes, target, clear }: Picture): void => {
  const { width, height } = target;
  const there = target.source instanceof Uint8Array ? target.source : null;
  const pixels = there && !clear ? there : new Uint8Array(width * height * 4);
  if (clear?.a) {
    const share = clear.a / 255;
    const color = [clear.r * share, clear.g * share, clear.b * share, clear.a];
    for (let i = 0; i < pixels.length; i++) pixels[i] = color[i & 3]!;
  }
  if (!pixi.gl.isContextLost()) {
    drawTexts(atlas);
    const source = new BufferImageSource({
      resource: pixels,
      width,
      height,
      format: 'rgba8unorm',
      alphaMode: 'premultiplied-alpha',
    });
    for (const { draw, place } of nodes) {
      const { view } = draw as ViewNode;
      view.updateLocalTransform();
      const transform = new Matrix(place.a, place.b, -place.c, -place.d, place.tx, place.ty).append(
        view.localTransform,
      );
      // the shader has the root's own opacity
      view.groupAlpha = 1;
      pixi.render({ container: view, target: source, transform, clear: false });
      // back into the scene, with all that it takes from its ancestors there
      view.disableRenderGroup();
      view._updateFlags = ALL_FLAGS;
    }
    pixels.set(pixi.texture.getPixels(new Texture({ source })).pixels);
    source.destroy();
  }
  target.source = pixels;
  target.version++;
  refreshTexture(target);
};
