/*
 * Gathers the animation components for export and registers them by name; importing it also runs
 * `./formats`, which registers the loaders for their files.
 */
import { registerComponents } from '../scene/registry';
import { ClipPlayer } from './ClipPlayer';
import './formats';
import { ParticleSystem } from './ParticleSystem';
import { Skeleton } from './Skeleton';

export type { ParticleData } from './ParticleSystem';
export type { SkeletonEvent } from './Playback';
export type { SkeletonData } from './SkeletonData';
export { ClipPlayer, ParticleSystem, Skeleton };

registerComponents({ ClipPlayer, ParticleSystem, Skeleton });
