/*
 * Turns the stage's models into instanced three.js meshes and renders them. Models are gathered by
 * shape, then split into lists that one draw call can show. Each draw copies changed models into
 * their members, regroups the shapes that need it, sets lights and camera, and renders. Geometry
 * belongs to a shape and goes with its last model; materials and instance buffers belong to a
 * group, which is reused for whatever list comes next.
 */
import {
  Bone,
  type BufferGeometry,
  DirectionalLight,
  DynamicDrawUsage,
  HemisphereLight,
  InstancedBufferAttribute,
  InstancedMesh,
  Matrix4,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PerspectiveCamera,
  Scene,
  Skeleton,
  Sphere,
  SRGBColorSpace,
  Texture,
  Color as ThreeColor,
  WebGLRenderer,
} from 'three';
import type { Texture as Picture } from '../assets/types';
import type { Color } from '../math';
import type { ModelPart, ModelShape, StageCamera } from '../stage3d/draw';
import { mergeParts } from './solids';
import type { Stage, StageModel } from './stage';

/** Parts of a model with the same surface, as one geometry. */
interface Look {
  geometry: BufferGeometry;
  gloss: number;
  glow: boolean;
  picture: Picture | null;
}

/** The scene works out all bone matrices, so three.js has no bone tree to walk. */
class Pose extends Skeleton {
  /**
   * The bones are placeholders: their number sets the size of `boneMatrices`, which `Group.show`
   * fills.
   */
  constructor(bones: number) {
    super(Array.from({ length: bones }, () => new Bone()));
  }
  /**
   * three.js calls this while rendering; the inherited version would overwrite the pose with the
   * placeholders' matrices.
   */
  override update(): void {}
}

const looksOf = (shape: ModelShape): Look[] => {
  const groups = new Map<string, ModelPart[]>();
  const pictures: Picture[] = [];
  for (const part of shape.parts) {
    const { gloss = 0, glow = false, picture } = part;
    if (picture && !pictures.includes(picture.texture)) pictures.push(picture.texture);
    // The index stands in for the texture, which as an object has no string of its own. Gloss 0.5
    // without glow gives `0.5 false 0` with the first picture.
    const key = `${gloss} ${glow} ${picture ? pictures.indexOf(picture.texture) : ''}`;
    groups.set(key, [...(groups.get(key) ?? []), part]);
  }
  return Array.from(groups.values(), (parts) => ({
    geometry: mergeParts(parts),
    gloss: parts[0]!.gloss ?? 0,
    glow: parts[0]!.glow ?? false,
    picture: parts[0]!.picture?.texture ?? null,
  }));
};

/**
 * Maps 0–255 to 0–1 and converts from sRGB to the linear values that three.js calculates with.
 */
const setColor = (to: ThreeColor, { r, g, b }: Color): ThreeColor =>
  to.setRGB(r / 255, g / 255, b / 255, SRGBColorSpace);

/**
 * Its own inverse: applied twice, it cancels out.
 */
const MIRROR = new Matrix4().makeScale(-1, 1, 1);
const boneMatrix = new Matrix4();

/** One of several models of the same shape. */
class Member {
  /** Its place; a model with a single bone has that in it, too. */
  readonly matrix = new Matrix4();
  readonly color = new ThreeColor();
  /** three.js tells front from back by the matrix of the whole mesh, so mirrored models are drawn apart. */
  mirrored = false;
  /**
   * Compared by identity, so a new colour has to arrive as a new object.
   */
  #tint: Color | null = null;

  constructor(readonly model: StageModel) {}

  get seen(): boolean {
    return this.model.shown && this.model.alpha > 0;
  }

  follow(): void {
    const { matrix, model } = this;
    matrix.fromArray(model.matrix);
    // With its only bone folded into the place, a model can share a draw call with others in
    // different poses.
    if (model.shape.bones === 1) matrix.multiply(boneMatrix.fromArray(model.matrices));
    // Tested after the bone is multiplied in, since that can mirror, too. A mirrored place at x =
    // 5 is stored at -5, and the matrix of the mesh brings it back to 5.
    this.mirrored = matrix.determinant() < 0;
    if (this.mirrored) matrix.premultiply(MIRROR);
    if (model.color === this.#tint) return;
    this.#tint = model.color;
    setColor(this.color, model.color);
  }

  /** Whether one draw call can show both. */
  joins(other: Member): boolean {
    const { alpha, matrices } = this.model;
    const { model } = other;
    if (alpha !== model.alpha || this.mirrored !== other.mirrored) return false;
    // Sixteen numbers are one bone, already part of the place. Larger poses must agree in every
    // number.
    return matrices.length === 16 || matrices.every((n, i) => n === model.matrices[i]);
  }
}

/** Any number of models in one draw call. If they have bones, all stand in the same pose. */
class Solids extends InstancedMesh<BufferGeometry, MeshBasicMaterial | MeshStandardMaterial> {
  readonly isSkinnedMesh: boolean;
  readonly bindMatrix = new Matrix4();
  readonly bindMatrixInverse = new Matrix4();
  override boundingSphere = new Sphere();

  constructor(
    geometry: BufferGeometry,
    material: MeshBasicMaterial | MeshStandardMaterial,
    readonly skeleton: Pose | null,
  ) {
    super(geometry, material, 0);
    this.isSkinnedMesh = !!skeleton;
    // The bounding sphere gets a centre but no radius, so it cannot tell whether the instances are
    // in view.
    this.frustumCulled = false;
    // `Group.show` writes the matrix directly; an automatic update would replace it with one made
    // from position, rotation and scale.
    this.matrixAutoUpdate = false;
  }
}

/** Members that one draw call can show: a mesh for each look, all with the same places and colours. */
class Group {
  /**
   * Shared by all meshes of the group. Empty at first, so the first `show` grows them and hands
   * them to the meshes.
   */
  #matrices = new InstancedBufferAttribute(new Float32Array(0), 16);
  #colors = new InstancedBufferAttribute(new Float32Array(0), 3);

  constructor(
    readonly meshes: Solids[],
    readonly pose: Pose | null,
  ) {}

  /**
   * Needs at least one member, and all must join: the first one speaks for the alpha, the
   * mirroring and the pose of the rest.
   */
  show(members: Member[]): void {
    const { meshes, pose } = this;
    if (members.length > this.#matrices.count) this.#grow(members.length);
    members.forEach(({ matrix, color }, i) => {
      matrix.toArray(this.#matrices.array, i * 16);
      color.toArray(this.#colors.array, i * 3);
    });
    this.#matrices.needsUpdate = true;
    this.#colors.needsUpdate = true;
    const [{ model, matrix, mirrored }] = members as [Member];
    pose?.boneMatrices?.set(model.matrices);
    // three.js creates this texture when it first renders the pose, so it can be missing here.
    // Later poses reach the GPU only through this flag.
    if (pose?.boneTexture) pose.boneTexture.needsUpdate = true;
    const transparent = model.alpha < 1;
    for (const mesh of meshes) {
      const { material } = mesh;
      mesh.visible = true;
      // The buffers may have more room than this; old entries behind the count are not drawn.
      mesh.count = members.length;
      // makes up for the mirrored places of the members
      if (mirrored) mesh.matrix.copy(MIRROR);
      else mesh.matrix.identity();
      mesh.matrixWorldNeedsUpdate = true;
      // by this three.js sorts what can be seen through
      mesh.boundingSphere.center.setFromMatrixPosition(matrix);
      material.opacity = model.alpha;
      // The shader depends on this switch, so it is renewed only when that flips: fading from 0.5
      // to 0.4 changes just the opacity.
      if (material.transparent === transparent) continue;
      material.transparent = transparent;
      material.needsUpdate = true;
    }
  }

  hide(): void {
    for (const mesh of this.meshes) mesh.visible = false;
  }

  /**
   * Leaves the geometry alone, as other groups of the same shape use it; `Kind.free` disposes of
   * it.
   */
  free(): void {
    for (const mesh of this.meshes) {
      mesh.removeFromParent();
      mesh.dispose();
      mesh.material.dispose();
    }
    this.pose?.dispose();
  }

  /**
   * Disposing comes before the swap because three.js finds the old attributes through the mesh.
   * Nothing is copied over: `show` fills the new ones right after.
   */
  #grow(count: number): void {
    // frees the old attributes on the GPU
    for (const mesh of this.meshes) mesh.dispose();
    // Grows by half at least, so that adding models singly seldom reallocates: from 10, a need for
    // 11 makes 15, a need for 40 makes 40.
    const room = Math.max(count, Math.ceil(this.#matrices.count * 1.5));
    const make = (size: number) =>
      new InstancedBufferAttribute(new Float32Array(room * size), size).setUsage(DynamicDrawUsage);
    this.#matrices = make(16);
    this.#colors = make(3);
    for (const mesh of this.meshes) {
      mesh.instanceMatrix = this.#matrices;
      mesh.instanceColor = this.#colors;
    }
  }
}

/** All models of one shape. */
class Kind {
  readonly members = new Map<StageModel, Member>();
  changed = true;
  readonly #groups: Group[] = [];
  /** Some can be seen through: the farthest is drawn first, which depends on the camera. */
  #sorted = false;

  constructor(
    readonly looks: Look[],
    readonly build: (looks: Look[]) => Group,
  ) {}

  arrange(view: StageCamera): void {
    if (!this.changed && !this.#sorted) return;
    this.changed = false;
    const lists: Member[][] = [];
    for (const member of this.members.values()) {
      if (!member.seen) continue;
      // Comparing with the first is enough, since all in a list are equal in what `joins` checks.
      const list = lists.find(([first]) => first!.joins(member));
      if (list) list.push(member);
      else lists.push([member]);
    }
    // The camera's backward axis. A place's share along it grows towards the viewer: with the axis
    // (0, 0, 1), z = -10 sorts before z = -2. The camera's own position would shift all values
    // alike, so it is left out.
    const [x, y, z] = [view.matrix[8]!, view.matrix[9]!, view.matrix[10]!];
    const nearness = ({ model: { matrix: m } }: Member) => m[12]! * x + m[13]! * y + m[14]! * z;
    this.#sorted = false;
    lists.forEach((list, i) => {
      if (list.length > 1 && list[0]!.model.alpha < 1) {
        this.#sorted = true;
        list.sort((a, b) => nearness(a) - nearness(b));
      }
      this.#groups[i] ??= this.build(this.looks);
      this.#groups[i].show(list);
    });
    // Groups left over stay hidden, ready for when more lists are needed.
    for (const group of this.#groups.slice(lists.length)) group.hide();
  }

  free(): void {
    for (const group of this.#groups) group.free();
    for (const { geometry } of this.looks) geometry.dispose();
  }
}

/** Draws the models with three.js. It shares the WebGL context with the screens and draws before them. */
export class ModelScene {
  readonly #renderer: WebGLRenderer;
  readonly #scene = new Scene();
  readonly #camera = new PerspectiveCamera();
  readonly #sky = new HemisphereLight();
  readonly #sun = new DirectionalLight();
  readonly #kinds = new Map<ModelShape, Kind>();
  readonly #pictures = new WeakMap<Picture, Texture>();

  constructor(canvas: HTMLCanvasElement, context: WebGL2RenderingContext) {
    this.#renderer = new WebGLRenderer({ canvas, context, alpha: false, stencil: true });
    this.#scene.add(this.#sky, this.#sun);
    this.#camera.matrixAutoUpdate = false;
  }

  draw(stage: Stage, view: StageCamera): void {
    for (const model of stage.models) if (model.changed) this.#update(model);
    for (const kind of this.#kinds.values()) kind.arrange(view);
    const { lights, area } = stage;
    setColor(this.#sky.color, lights.sky);
    setColor(this.#sky.groundColor, lights.ground);
    // three.js divides diffuse light by π; this makes up for it, so that strength 1 shows a colour
    // in full.
    this.#sky.intensity = lights.ambient * Math.PI;
    setColor(this.#sun.color, lights.sun);
    this.#sun.intensity = lights.strength * Math.PI;
    // The light's target stays at the origin, so the position acts as the direction towards the
    // sun.
    this.#sun.position.set(...lights.direction);

    const camera = this.#camera;
    // Must precede `setViewOffset`, which rebuilds the projection from these values.
    Object.assign(camera, { fov: view.fov, near: view.near, far: view.far });
    // For a canvas 1000 wide with an area of 800 at x = 100, the window spans -100 to 900 of the
    // camera's picture.
    const { width, height } = stage.canvas;
    // the camera fits the canvas, the picture goes on beyond it to the edge of the glass
    camera.setViewOffset(area.width, area.height, -area.x, -area.y, width, height);
    camera.matrix.fromArray(view.matrix);
    camera.matrixWorldNeedsUpdate = true;

    // PixiJS changes the state of the shared context, so what three.js remembers of it no longer
    // holds.
    this.#renderer.resetState();
    this.#renderer.setClearColor(stage.background);
    this.#renderer.setViewport(0, 0, width, height);
    this.#renderer.render(this.#scene, camera);
  }

  remove(model: StageModel): void {
    const kind = this.#kinds.get(model.shape);
    // A model that was never drawn has no member, and nothing needs to be done.
    if (!kind?.members.delete(model)) return;
    kind.changed = true;
    if (kind.members.size) return;
    this.#kinds.delete(model.shape);
    kind.free();
  }

  #update(model: StageModel): void {
    model.changed = false;
    let kind = this.#kinds.get(model.shape);
    if (!kind) {
      kind = new Kind(looksOf(model.shape), (looks) => this.#build(looks, model.shape.bones));
      this.#kinds.set(model.shape, kind);
    }
    let member = kind.members.get(model);
    if (!member) {
      member = new Member(model);
      kind.members.set(model, member);
    }
    member.follow();
    kind.changed = true;
  }

  /**
   * Each group has its own materials because opacity differs between groups, while the geometries
   * are shared.
   */
  #build(looks: Look[], bones: number): Group {
    const pose = bones > 1 ? new Pose(bones) : null;
    const meshes = looks.map(({ geometry, gloss, glow, picture }) => {
      const common = { vertexColors: true, map: picture && this.#texture(picture) };
      // Glowing parts ignore the lights. For the others, gloss 0 gives roughness 1 and gloss 1
      // gives 0.15.
      const material = glow
        ? new MeshBasicMaterial(common)
        : new MeshStandardMaterial({ ...common, roughness: 1 - 0.85 * gloss });
      const mesh = new Solids(geometry, material, pose);
      this.#scene.add(mesh);
      return mesh;
    });
    return new Group(meshes, pose);
  }

  /**
   * One texture per picture, shared by all shapes and groups that show it.
   */
  #texture(picture: Picture): Texture {
    let texture = this.#pictures.get(picture);
    if (!texture) {
      texture = new Texture(picture.source as ImageBitmap);
      texture.flipY = false;
      texture.colorSpace = SRGBColorSpace;
      texture.needsUpdate = true;
      this.#pictures.set(picture, texture);
    }
    return texture;
  }
}
