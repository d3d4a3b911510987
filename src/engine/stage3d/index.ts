/*
 * Connects the stage with the engine: it registers the components and the loader for models, and
 * hooks into the layout phase. There the camera is aligned and reported first, then each enabled
 * player brings its drawing up to date.
 */
import { assets } from '../assets/assets';
import { registerLoader } from '../assets/loaders';
import type { SpriteFrame } from '../assets/types';
import { onPhase } from '../loop';
import { registerComponents } from '../scene/registry';
import { view } from '../scene/view';
import { Camera } from './Camera';
import { type StageDrawer, stageDrawer } from './draw';
import { ModelPlayer } from './ModelPlayer';
import { type ModelFile, readModel } from './model';
import { keepStill, lookAgain, placeOf } from './places';
import { StageSpace } from './StageSpace';
import { NEAR } from './space';

export { dyed } from './model';
export { rayHits, toStage } from './space';
export { Camera, ModelPlayer, StageSpace };

registerComponents({ Camera, ModelPlayer, StageSpace });

/** Loads the library that draws models. Until this settles none can be seen. */
export const prepareModels = async (): Promise<void> => stageDrawer?.prepare();

registerLoader('model', async (source) => {
  const file = await source.json<ModelFile>();
  const pictures = new Map<string, SpriteFrame>();
  for (const { picture } of file.parts) {
    const frame = picture && (await source.need(picture, 'frame'));
    // Parts without a picture, or whose frame wasn't found, are left out of the map; `readModel`
    // then gives them no picture.
    if (!frame) continue;
    pictures.set(picture, frame);
    // a model stays in memory, too
    assets.hold(frame.texture);
  }
  return readModel(file, pictures);
});

const FAR = 20_000;
let shown = '';
let shownBy: StageDrawer | null = null;

/** Drawing hears of the camera when it has moved. */
const showCamera = (): void => {
  const camera = Camera.stage;
  camera?.align();
  if (!stageDrawer) return;
  lookAgain();
  const place = camera && placeOf(camera.node);
  // Twice the angle whose tangent is half the height over the focal length, in degrees: a height
  // of 1024 and a focal length of 512 give 90.
  const fov = camera ? (Math.atan(view.height / 2 / Camera.focalLength(camera.node)) * 360) / Math.PI : 0;
  // No two places share a version, so another camera node changes this text even with the same
  // lens.
  const now = `${place?.version} ${fov}`;
  if (now === shown && shownBy === stageDrawer) return;
  shown = now;
  shownBy = stageDrawer;
  stageDrawer.camera(place && { matrix: place.matrix, fov, near: NEAR, far: FAR });
};

onPhase('layout', () => {
  showCamera();
  keepStill(true);
  try {
    for (const player of ModelPlayer.shown) player.follow();
  } finally {
    // Must happen even when a player throws: while still, `lookAgain` begins no new round, and
    // places would be answered from the old one.
    keepStill(false);
  }
});
