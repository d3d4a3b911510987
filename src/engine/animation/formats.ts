/*
 * Turns asset files into what the animation components use, by registering a loader for each kind.
 * A skeleton file first gets its rig, by path or from within the file; the presence of `atlases`
 * then decides whether it is read as a part with sheets or as a figure of ordinary frames. Files
 * on the same rig object share one `Rig`.
 */
import { registerLoader, type Source } from '../assets/loaders';
import type { AtlasEntry, SkeletonFile, SpriteFrame } from '../assets/types';
import { type ClipFile, readClip } from './ClipPlayer';
import type { ParticleFile } from './particles';
import type { RigData } from './Rig';
import { type FigureFile, rigOf, SkeletonData } from './SkeletonData';
import { Sheet } from './sheets';

const baseName = (path: string): string => path.slice(path.lastIndexOf('/') + 1);

/** The frame that shows a whole atlas is named like its file, without the hash. */
const sheetOf = ({ url, scale }: AtlasEntry): Sheet => Sheet.of(url.replace(/\.\w+\.webp$/, ''), scale);

const readPart = async (source: Source, file: SkeletonFile, rigData: RigData): Promise<SkeletonData> => {
  // The shared rig counts close-ups across all its figures, so one shown large affects every part
  // loaded meanwhile.
  const rig = rigOf(rigData);
  const sheets = file.atlases.map(sheetOf);
  const small = source.need(sheets[0]!.path, 'frame');
  // a figure on this rig is shown close up: the part is probably for her
  const large = rig.closeUps ? source.need(sheets.at(-1)!.path, 'frame') : null;
  await Promise.all([small, large]);
  return SkeletonData.ofPart(source.path, rig, file, sheets);
};

const readFigure = async (source: Source, file: FigureFile, rigData: RigData): Promise<SkeletonData> => {
  // A set, so that a picture used by several pieces or skins is requested once.
  const names = new Set([file.pieces, ...Object.values(file.skins ?? {})].flat().map((piece) => piece.frame));
  const frames = new Map<string, SpriteFrame>();
  await Promise.all(
    [...names].map(async (name) => {
      // A picture that comes back null stays out of the map, and its slot is left empty.
      const frame = await source.need(name, 'frame');
      if (frame) frames.set(name, frame);
    }),
  );
  return SkeletonData.ofFigure(source.path, rigOf(rigData), file, frames);
};

registerLoader('skeleton', async (source) => {
  const file = await source.json<SkeletonFile | FigureFile>();
  const rig = typeof file.rig === 'string' ? await source.need(file.rig, 'json') : file.rig;
  if (!rig) throw new Error(`its rig "${file.rig}" is missing`);
  return 'atlases' in file ? readPart(source, file, rig) : readFigure(source, file, rig);
});

registerLoader('clip', async (source) => readClip(baseName(source.path), await source.json<ClipFile>()));

registerLoader('particle', async (source) => {
  const { emitters } = await source.json<ParticleFile>();
  return {
    emitters: await Promise.all(
      emitters.map(async (file) => ({ file, frame: await source.need(file.frame, 'frame') })),
    ),
  };
});
