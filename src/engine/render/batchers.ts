/*
 * Packs Quads into vertex buffers for PixiJS, with one batcher for each of the shaders plain, grey
 * and sweep. The base class moves the corners by the view's group transform on the processor and
 * writes position, texture coordinates, colour and flags; then it writes two triangles for each
 * quad. The grey batcher differs only in its shader. The sweep batcher has wider vertices: the
 * base class fills the first six slots, and its own pass the other seven. Vertex size, geometry
 * and the slots written must therefore change together.
 */
import {
  type BatchableElement,
  Batcher,
  type BatcherOptions,
  Buffer,
  BufferUsage,
  ExtensionType,
  extensions,
  Geometry,
  type IndexBufferArray,
  type Shader,
} from 'pixi.js';
import type { DrawLight } from '../draw';
import { RAD } from '../math';
import { CORNERS, type Quads } from './Quads';
import { type ShaderName, shaderFor } from './shaders';

/**
 * Slots of four bytes: two for the position, two for the texture coordinates, one for the colour,
 * one for flags and texture.
 */
const VERTEX = 6;
/**
 * The six above, then two for the place, one for the light's colour and four for the line.
 */
const SWEEP_VERTEX = 13;

const CRISP = 1;
const ADDITIVE = 2;
const ROUNDING = 1e-4;

/**
 * Starts with a single number and grows with the batches; without shrinking, a smaller batch does
 * not cost a new GPU buffer.
 */
const buffer = (usage: number) =>
  new Buffer({ data: new Float32Array(1), usage: usage | BufferUsage.COPY_DST, shrinkToFit: false });

const geometry = (floats: number): Geometry => {
  const vertices = buffer(BufferUsage.VERTEX);
  const stride = floats * 4;
  // Offsets are counted in slots and turned into bytes here: slot 5 lies at byte 20.
  const at = (offset: number, format: 'float32x2' | 'float32x4' | 'unorm8x4' | 'uint16x2') => ({
    buffer: vertices,
    format,
    stride,
    offset: offset * 4,
  });
  return new Geometry({
    attributes: {
      aPosition: at(0, 'float32x2'),
      aUV: at(2, 'float32x2'),
      aColor: at(4, 'unorm8x4'),
      aFlagsAndTexture: at(5, 'uint16x2'),
      ...(floats === SWEEP_VERTEX && {
        aPlace: at(6, 'float32x2'),
        aLight: at(8, 'unorm8x4'),
        aLine: at(9, 'float32x4'),
      }),
    },
    indexBuffer: new Buffer({
      data: new Uint32Array(1),
      usage: BufferUsage.INDEX | BufferUsage.COPY_DST,
      shrinkToFit: false,
    }),
  });
};

/** One colour times another, both 0xbbggrr. */
const mix = (a: number, b: number): number => {
  // White leaves the other colour exactly as it is, which spares the work for untinted quads.
  if (a === 0xffffff) return b;
  if (b === 0xffffff) return a;
  // The shift cuts off the fraction: 128 times 128 gives 64.25 and is stored as 64.
  const part = (shift: number) => ((((a >> shift) & 255) * ((b >> shift) & 255)) / 255) << shift;
  return part(16) | part(8) | part(0);
};

/** A tint in the light at a height, 0xbbggrr. */
const lit = (tint: number, { ground, above, height }: DrawLight, y: number): number => {
  // Below 0 the ground's light holds, over the full height the one above. At y 50 of height 200
  // the share is 0.25, so a channel going from 100 to 200 gets 125.
  const share = Math.min(1, Math.max(0, y / height));
  const part = (low: number, high: number) => low + (high - low) * share;
  const light = (part(ground.b, above.b) << 16) | (part(ground.g, above.g) << 8) | part(ground.r, above.r);
  return mix(tint, light);
};

/** Collects quads of many nodes; up to sixteen textures go into one draw call. */
class QuadBatcher extends Batcher {
  readonly name: string = 'plain';
  protected readonly vertexSize: number = VERTEX;
  geometry = geometry(VERTEX);
  shader: Shader;

  constructor(options: BatcherOptions, shader: ShaderName = 'plain') {
    super(options);
    this.shader = shaderFor(shader, options.maxTextures);
  }

  override packAttributes(
    element: BatchableElement,
    f32: Float32Array,
    u32: Uint32Array,
    index: number,
    texture: number,
  ): void {
    const quads = element as Quads;
    const { corners, colors, view } = quads;
    const { a, b, c, d, tx, ty } = view.groupTransform;
    const alpha = view.groupAlpha * quads.alpha;
    // An alpha of 128 or more sets the sign bit and makes the number negative; the Uint32Array
    // keeps the same bits as an unsigned value.
    const plain = ((alpha * 255) << 24) | quads.tint;
    // Only for pictures neither turned nor scaled: scales that are off by 0.00005 in all still
    // pass, 0.001 does not.
    const crisp = quads.crisp && b === 0 && c === 0 && Math.abs(a - 1) + Math.abs(d - 1) < ROUNDING;
    const { light } = quads;
    // The shader gets two 16-bit halves, the flags in the low one and the texture's slot in the
    // high one: slot 3 with additive is 3 * 65536 + 2.
    const flags = (texture << 16) | (crisp ? CRISP : 0) | (quads.additive ? ADDITIVE : 0);
    const size = this.vertexSize;
    const end = quads.capacity * CORNERS;
    for (let i = 0; i < end; i += 4) {
      const x = corners[i]!;
      const y = corners[i + 1]!;
      f32[index] = a * x + c * y + tx;
      f32[index + 1] = b * x + d * y + ty;
      f32[index + 2] = corners[i + 2]!;
      f32[index + 3] = corners[i + 3]!;
      // Light is taken for each corner at its height in the node, before the transform, so a quad
      // shades smoothly from edge to edge. Corners count downwards, hence the minus.
      u32[index + 4] = light ? ((alpha * 255) << 24) | lit(quads.tint, light, -y) : plain;
      u32[index + 5] = flags;
      index += size;
    }
    if (!colors) return;
    // Back to the first vertex, to write over the colours of the first pass. There is one own
    // colour for each quad, so four vertices share it.
    index -= quads.capacity * 4 * size;
    for (let i = 0; i < colors.length; i++) {
      const own = colors[i]!;
      // The unsigned shift keeps alphas from 128 on positive. An own alpha of 128 in a view at 0.5
      // gives 64.
      const color = (((own >>> 24) * alpha) << 24) | mix(own & 0xffffff, quads.tint);
      for (let k = 0; k < 4; k++) {
        u32[index + 4] = color;
        index += size;
      }
    }
  }

  /**
   * Batcher demands this method; here packing goes through packAttributes.
   */
  override packQuadAttributes(): void {}

  override packIndex(
    element: BatchableElement,
    indices: IndexBufferArray,
    index: number,
    vertex: number,
  ): void {
    // Six indices and four vertices for each quad: an index size of 12 uses the vertices from
    // `vertex` to `vertex` + 7.
    for (let i = 0; i < element.indexSize; i += 6) {
      this.packQuadIndex(indices, index + i, vertex);
      vertex += 4;
    }
  }
}

class PlainBatcher extends QuadBatcher {
  static readonly extension = { type: [ExtensionType.Batcher], name: 'plain' } as const;
}

class GreyBatcher extends QuadBatcher {
  static readonly extension = { type: [ExtensionType.Batcher], name: 'grey' } as const;
  override readonly name = 'grey';

  constructor(options: BatcherOptions) {
    super(options, 'grey');
  }
}

/** A band of light over a picture. Its values travel with the corners, so that many may shine in one draw call. */
class SweepBatcher extends QuadBatcher {
  static readonly extension = { type: [ExtensionType.Batcher], name: 'sweep' } as const;
  override readonly name = 'sweep';
  protected override readonly vertexSize = SWEEP_VERTEX;
  override geometry = geometry(SWEEP_VERTEX);

  constructor(options: BatcherOptions) {
    super(options, 'sweep');
  }

  override packAttributes(
    element: BatchableElement,
    f32: Float32Array,
    u32: Uint32Array,
    index: number,
    texture: number,
  ): void {
    // The base class steps by `vertexSize`, here 13, and so leaves slots 6 to 12 of each vertex
    // free for the loop below.
    super.packAttributes(element, f32, u32, index, texture);
    const { corners, box, material, capacity } = element as Quads;
    // Quads drawn by this batcher must have a material; values it lacks get the defaults below.
    const { values } = material!;
    const list = (name: string, otherwise: number[]) => (values[name] as number[] | undefined) ?? otherwise;
    const [r, g, b, light = 1] = list('lightColor', [1, 1, 1, 1]) as [number, number, number, number?];
    const [x, y] = list('lightCenterPoint', [0.5, 0.5]) as [number, number];
    const angle = ((values.lightAngle as number) ?? 0) * RAD;
    const color = ((light * 255) << 24) | ((b * 255) << 16) | ((g * 255) << 8) | (r * 255);
    const flags =
      (values.enableGradientFlag ? 1 : 0) +
      (values.enableCropAlphaFlag ? 2 : 0) +
      (values.enableFogFlag ? 4 : 0);
    for (let i = 0; i < capacity * CORNERS; i += 4) {
      // The place as a share of the box, seen from the light's centre: in a box from -50 with
      // width 200, a corner at 100 lies at 0.75, or 0.25 from a centre of 0.5.
      f32[index + 6] = (corners[i]! - box.x) / box.width - x;
      f32[index + 7] = (-corners[i + 1]! - box.y) / box.height - y;
      u32[index + 8] = color;
      f32[index + 9] = -Math.sin(angle);
      f32[index + 10] = Math.cos(angle);
      // A width of 0 is raised, so that the shader never gets an empty band.
      f32[index + 11] = Math.max(1e-3, (values.lightWidth as number) ?? 0.2);
      f32[index + 12] = flags;
      index += SWEEP_VERTEX;
    }
  }
}

// Runs on import: this module must be loaded before quads ask for a batcher by one of these names.
extensions.add(PlainBatcher, GreyBatcher, SweepBatcher);
