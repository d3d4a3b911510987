/*
 * Turns the described solids of a model into one three.js geometry. `mergeParts` has `geometryOf`
 * build each shape, moves it to its place and then writes colour, bone and, for a part with a
 * picture, texture coordinates into its vertices. Merging works only if the parts have the same
 * attributes and all or none have an index, so each part goes through the same steps.
 */
import {
  BufferAttribute,
  type BufferGeometry,
  CapsuleGeometry,
  Euler,
  ExtrudeGeometry,
  LatheGeometry,
  Matrix4,
  Path,
  Quaternion,
  Shape,
  SphereGeometry,
  SRGBColorSpace,
  Color as ThreeColor,
  Vector2,
  Vector3,
} from 'three';
import { RoundedBoxGeometry } from 'three/examples/jsm/geometries/RoundedBoxGeometry.js';
import { mergeGeometries } from 'three/examples/jsm/utils/BufferGeometryUtils.js';
import { RAD } from '../math';
import type { ModelPart, Solid } from '../stage3d/draw';

const ROUND = 24;

const pairs = (numbers: number[]): Vector2[] =>
  Array.from({ length: numbers.length / 2 }, (_, i) => new Vector2(numbers[i * 2], numbers[i * 2 + 1]));

const geometryOf = (solid: Solid): BufferGeometry => {
  switch (solid.kind) {
    case 'box': {
      const [x, y, z] = solid.size;
      // A corner can't be rounder than half the shortest side: a box of 4 × 2 × 6 with `round` 3
      // gets 1.
      return new RoundedBoxGeometry(x, y, z, 3, Math.min(solid.round ?? 0, x / 2, y / 2, z / 2));
    }
    case 'ball':
      return new SphereGeometry(solid.radius, ROUND, ROUND / 2);
    case 'capsule':
      return new CapsuleGeometry(solid.radius, solid.length, ROUND / 3, ROUND);
    case 'lathe':
      return new LatheGeometry(pairs(solid.points), ROUND * 1.5);
    case 'outline': {
      const shape = new Shape(pairs(solid.points));
      shape.holes.push(...(solid.holes ?? []).map((points) => new Path(pairs(points))));
      // The bevel adds its thickness at both ends, so the straight part is shortened by it. Depth
      // 10 with `round` 2 extrudes 6 and reaches from -2 to 8; the shift by -3 at the end centres
      // that to -5 to 5. The negative offset keeps the outline at its given size.
      const round = Math.min(solid.round ?? 0, solid.depth / 2);
      const geometry = new ExtrudeGeometry(shape, {
        depth: solid.depth - 2 * round,
        curveSegments: 12,
        bevelEnabled: round > 0,
        bevelSize: round,
        bevelOffset: -round,
        bevelThickness: round,
        bevelSegments: 4,
      });
      return geometry.translate(0, 0, round - solid.depth / 2);
    }
  }
};

/** One geometry for all the parts; each vertex holds its bone and colour. */
export const mergeParts = (parts: ModelPart[]): BufferGeometry => {
  const all = parts.map((part) => {
    const made = geometryOf(part.solid);
    // Extruded shapes come without an index and spheres with one; a mixture could not be merged.
    const geometry = made.index ? made.toNonIndexed() : made;
    const { at = [0, 0, 0], turn = [0, 0, 0], scale = [1, 1, 1] } = part;
    // With 'ZYX' a vertex is turned about x first, then y, then z, all on fixed axes. Scaling
    // comes before the turn and moving after it.
    const angles = new Euler(turn[0] * RAD, turn[1] * RAD, turn[2] * RAD, 'ZYX');
    geometry.applyMatrix4(
      new Matrix4().compose(new Vector3(...at), new Quaternion().setFromEuler(angles), new Vector3(...scale)),
    );
    const { count } = geometry.attributes.position!;
    const fill = (size: number, values: number[]) =>
      Float32Array.from({ length: count * size }, (_, i) => values[i % size]!);
    // three.js takes vertex colours as linear light, so the sRGB value is converted here: 128
    // becomes about 0.22, not 0.5.
    const { r, g, b } = new ThreeColor().setRGB(
      part.color.r / 255,
      part.color.g / 255,
      part.color.b / 255,
      SRGBColorSpace,
    );
    geometry.setAttribute('color', new BufferAttribute(fill(3, [r, g, b]), 3));
    geometry.setAttribute(
      'skinIndex',
      new BufferAttribute(Uint16Array.from(fill(4, [part.bone, 0, 0, 0])), 4),
    );
    // The whole weight lies on the first of four bones, so a part moves rigidly with its bone.
    geometry.setAttribute('skinWeight', new BufferAttribute(fill(4, [1, 0, 0, 0]), 4));
    if (part.picture) placePicture(geometry, part.picture);
    return geometry;
  });
  const merged = mergeGeometries(all);
  if (!merged) throw new Error('the parts of a model do not fit together');
  return merged;
};

/** Pictures stand upright and fill the part's own 0 to 1. */
const placePicture = (
  geometry: BufferGeometry,
  { rect, texture }: NonNullable<ModelPart['picture']>,
): void => {
  const uv = geometry.attributes.uv!;
  const [x, y, width, height] = rect;
  for (let i = 0; i < uv.count; i++) {
    // `rect` counts from the top of the texture and v from the bottom of the part, hence 1 - v.
    // For the rect 10, 20, 30, 40 in a texture of 100 × 100, the upper left corner (0, 1) becomes
    // (0.1, 0.2).
    uv.setXY(i, (x + uv.getX(i) * width) / texture.width, (y + (1 - uv.getY(i)) * height) / texture.height);
  }
};
