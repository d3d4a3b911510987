import { registerComponents } from '../scene/registry';
import { ClipPlayer } from './ClipPlayer';
import './formats';
import { ParticleSystem } from './ParticleSystem';
import { Skeleton } from './Skeleton';

export type { Bone } from './Bone';
export type { Clip } from './ClipPlayer';
export { type ParticleData, PositionType } from './ParticleSystem';
export type { SkeletonEvent, SkeletonEventType } from './Playback';
export type { WrapMode } from './Player';
export type { Attachment, SkeletonData } from './SkeletonData';
export { ClipPlayer, ParticleSystem, Skeleton };

registerComponents({ ClipPlayer, ParticleSystem, Skeleton });
