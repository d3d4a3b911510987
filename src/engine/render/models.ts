import {
  Bone,
  type BufferGeometry,
  DirectionalLight,
  HemisphereLight,
  type Material,
  Matrix4,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PerspectiveCamera,
  Scene,
  Skeleton,
  SkinnedMesh,
  SRGBColorSpace,
  Texture,
  type Color as ThreeColor,
  WebGLRenderer,
} from 'three';
import type { Texture as Picture } from '../assets/types';
import type { Color } from '../math';
import type { ModelPart, ModelShape, StageCamera } from '../stage3d/draw';
import { mergeParts } from './solids';
import type { Stage, StageModel } from './stage';

/** Parts that look alike become one mesh; its bones carry them. */
interface Look {
  geometry: BufferGeometry;
  gloss: number;
  glow: boolean;
  picture: Picture | null;
}

/** Matrices come from outside; there is no bone tree to walk. */
class Pose extends Skeleton {
  constructor(bones: number) {
    super(Array.from({ length: bones }, () => new Bone()));
  }
  override update(): void {}
}

const looksOf = (shape: ModelShape): Look[] => {
  const groups = new Map<string, ModelPart[]>();
  const pictures: Picture[] = [];
  for (const part of shape.parts) {
    const { gloss = 0, glow = false, picture } = part;
    if (picture && !pictures.includes(picture.texture)) pictures.push(picture.texture);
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

const set = (to: ThreeColor, { r, g, b }: Color): ThreeColor =>
  to.setRGB(r / 255, g / 255, b / 255, SRGBColorSpace);

/** All that needs three.js. It shares the WebGL context with the screens and draws before them. */
export class ModelScene {
  readonly #renderer: WebGLRenderer;
  readonly #scene = new Scene();
  readonly #camera = new PerspectiveCamera();
  readonly #sky = new HemisphereLight();
  readonly #sun = new DirectionalLight();
  readonly #looks = new Map<ModelShape, { looks: Look[]; users: number }>();
  readonly #meshes = new Map<StageModel, SkinnedMesh[]>();
  readonly #pictures = new WeakMap<Picture, Texture>();

  constructor(canvas: HTMLCanvasElement, context: WebGL2RenderingContext) {
    this.#renderer = new WebGLRenderer({ canvas, context, alpha: false, stencil: true });
    this.#scene.add(this.#sky, this.#sun);
    this.#camera.matrixAutoUpdate = false;
  }

  draw(stage: Stage, view: StageCamera): void {
    for (const model of stage.models) this.#update(model);
    const { lights, area } = stage;
    set(this.#sky.color, lights.sky);
    set(this.#sky.groundColor, lights.ground);
    this.#sky.intensity = lights.ambient * Math.PI;
    set(this.#sun.color, lights.sun);
    this.#sun.intensity = lights.strength * Math.PI;
    this.#sun.position.set(...lights.direction);

    const camera = this.#camera;
    Object.assign(camera, {
      fov: view.fov,
      near: view.near,
      far: view.far,
      aspect: area.width / area.height,
    });
    camera.updateProjectionMatrix();
    camera.matrix.fromArray(view.matrix);
    camera.matrixWorldNeedsUpdate = true;

    this.#renderer.resetState();
    this.#renderer.setClearColor(stage.background);
    this.#renderer.setViewport(area.x, area.y, area.width, area.height);
    this.#renderer.render(this.#scene, camera);
  }

  remove(model: StageModel): void {
    const meshes = this.#meshes.get(model);
    if (!meshes) return;
    this.#meshes.delete(model);
    for (const mesh of meshes) {
      this.#scene.remove(mesh);
      (mesh.material as Material).dispose();
    }
    meshes[0]?.skeleton.dispose();
    const shared = this.#looks.get(model.shape)!;
    if (--shared.users) return;
    this.#looks.delete(model.shape);
    for (const { geometry } of shared.looks) geometry.dispose();
  }

  #update(model: StageModel): void {
    if (!model.changed) return;
    model.changed = false;
    let meshes = this.#meshes.get(model);
    if (!meshes) {
      meshes = this.#build(model);
      this.#meshes.set(model, meshes);
    }
    const pose = meshes[0]?.skeleton;
    pose?.boneMatrices?.set(model.matrices);
    if (pose?.boneTexture) pose.boneTexture.needsUpdate = true;
    for (const mesh of meshes) {
      mesh.visible = model.shown && model.alpha > 0;
      mesh.matrix.fromArray(model.matrix);
      mesh.matrixWorldNeedsUpdate = true;
      const material = mesh.material as MeshStandardMaterial;
      set(material.color, model.color);
      material.opacity = model.alpha;
      if (material.transparent === model.alpha < 1) continue;
      material.transparent = model.alpha < 1;
      material.needsUpdate = true;
    }
  }

  #build(model: StageModel): SkinnedMesh[] {
    let shared = this.#looks.get(model.shape);
    if (!shared) {
      shared = { looks: looksOf(model.shape), users: 0 };
      this.#looks.set(model.shape, shared);
    }
    shared.users++;
    const pose = new Pose(model.shape.bones);
    return shared.looks.map(({ geometry, gloss, glow, picture }) => {
      const common = { vertexColors: true, map: picture && this.#texture(picture) };
      const material = glow
        ? new MeshBasicMaterial(common)
        : new MeshStandardMaterial({ ...common, roughness: 1 - 0.85 * gloss });
      const mesh = new SkinnedMesh(geometry, material);
      mesh.bind(pose, new Matrix4());
      mesh.bindMode = 'detached';
      mesh.frustumCulled = false;
      mesh.matrixAutoUpdate = false;
      this.#scene.add(mesh);
      return mesh;
    });
  }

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
