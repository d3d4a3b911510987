import { assets } from '#engine/assets/assets';
import { AudioSource } from '#engine/audio/AudioSource';
import type { AudioClip } from '#engine/audio/clip';
import { host } from '#engine/host/host';
import { Node } from '#engine/scene/Node';
import { world } from '#engine/scene/world';
import { clock } from '#engine/time/clock';
import { withRecord } from '#zuframework/manager/withRecord';
import { Timer } from '#zuframework/utils/Timer';
import { mgrCfg, type Row } from './mgrCfg';

export type SoundId = number | string;

type SoundRow = Row<'sound_db'>;

const MUSIC = 1;
/** An effect of which only one is heard at a time. */
const VOICE = 3;
const CHECK_TIME = 1;
/** Seconds at the end of all music in which only a last chord rings; a loop leaves them out. */
const REWIND_MARGIN = 3;
/** Milliseconds; an effect that loads longer than this comes too late to fit what it belongs to. */
const LATEST_EFFECT = 500;

/** Sounds by their id: one piece of music at a time, and any number of effects beside it. */
export class mgrSound extends withRecord('sound', { musicVolume: 1, effectVolume: 1 }) {
  static override place = 18;

  static readonly SOUND_OPERATION_TAG_AD = 1;
  static readonly SOUND_OPERATION_TAG_PLAYER = 2;

  static playingMusicSoundId: SoundId | null = null;
  static pauseSoundTagDict = new Set<number>();
  /** Holds all sources and outlives each scene. */
  static _nodeRoot: Node;
  static _musicSource: AudioSource;
  static _effectSources = new Map<string, AudioSource[]>();

  static #bMusicOnce = false;
  /** The last one; the next one cuts it short. */
  static #voice: AudioSource | null = null;
  /** What plays as soon as its clip has loaded. */
  static #awaited = new Map<string, object>();

  static override onLoad(): void {
    this.playingMusicSoundId = null;
    this.pauseSoundTagDict.clear();
    this._nodeRoot = new Node('sound');
    world.keep(this._nodeRoot);
    this._musicSource = this.#newSource();
    this._effectSources.clear();
    this.#awaited.clear();
    this.#voice = null;
    // the record has the volume of the sources
    super.onLoad();
    host.events.on('hide', this.#onHide, this);
    host.events.on('show', this.#onShow, this);
    this.registerListeners({ MSG_SCENE_LOADED: this.#restartMusic });
    Timer.callLoop(CHECK_TIME, () => this.#rewindMusic(), true);
  }

  static override loadRecord(): void {
    super.loadRecord();
    this.setMusicVomue(this.musicVolume, true);
    this.setEffectVolume(this.effectVolume, true);
  }

  /** With the flag music plays only once, and an effect again and again. */
  static play(soundId: SoundId, flag = false): void {
    const row = this.#row(soundId);
    if (!row) return;
    if (row.type !== MUSIC) {
      this.#whenLoaded(soundId, row, flag ? Infinity : LATEST_EFFECT, (clip) => {
        // what was to be heard during an ad makes no sense after it
        if (this.pauseSoundTagDict.size && !flag) return;
        if (row.bStopAllEffect) this.#stopEffects();
        const source = this.#freeSource(soundId);
        if (row.type === VOICE) {
          this.#voice?.stop();
          this.#voice = source;
        }
        this.#start(source, clip, flag, this.effectVolume);
      });
      return;
    }
    this.playingMusicSoundId = soundId;
    this.#bMusicOnce = flag;
    if (this.musicVolume <= 0) return;
    this.#whenLoaded(soundId, row, Infinity, (clip) => {
      if (this.playingMusicSoundId === soundId) this.#start(this._musicSource, clip, !flag, this.musicVolume);
    });
  }

  static stop(soundId: SoundId): void {
    this.#awaited.delete(String(soundId));
    if (this.#row(soundId)?.type === MUSIC) this.#stopMusic();
    else for (const source of this._effectSources.get(String(soundId)) ?? []) source.stop();
  }

  static stopAll(): void {
    this.#awaited.clear();
    this.#stopEffects();
    this._musicSource.stop();
  }

  static getPlayingMusicSoundId(): SoundId | null {
    return this.playingMusicSoundId;
  }

  /** It does not begin again by itself. */
  static clearPlayingMusicSoundId(): void {
    this.playingMusicSoundId = null;
  }

  static getMusicVolmue(): number {
    return this.musicVolume;
  }

  /** The music begins anew. */
  static setMusicVomue(volume: number, bNoSave = false): void {
    this.musicVolume = volume;
    if (volume <= 0) this.#stopMusic();
    else this.#restartMusic();
    if (!bNoSave) this.saveRecord();
  }

  static getEffectVolume(): number {
    return this.effectVolume;
  }

  static setEffectVolume(volume: number, bNoSave = false): void {
    this.effectVolume = volume;
    for (const source of this.#effects()) source.volume = volume;
    if (!bNoSave) this.saveRecord();
  }

  /** All is silent until each reason has been lifted. */
  static pauseSound(tag: number): void {
    this.pauseSoundTagDict.add(tag);
    for (const source of [this._musicSource, ...this.#effects()]) source.pause();
  }

  static resumeSound(tag: number): void {
    this.pauseSoundTagDict.delete(tag);
    if (this.pauseSoundTagDict.size) return;
    for (const source of [this._musicSource, ...this.#effects()]) source.resume();
  }

  static preload(url: string, done: () => void): void {
    if (assets.get(url, 'audio')) done();
    else assets.load(url, 'audio', done);
  }

  static #onHide(): void {
    console.log('the game is hidden: silence');
    this.pauseSound(this.SOUND_OPERATION_TAG_PLAYER);
  }

  static #onShow(): void {
    console.log('the game is back: sound');
    this.resumeSound(this.SOUND_OPERATION_TAG_PLAYER);
  }

  static #row(soundId: SoundId): SoundRow | null {
    return mgrCfg.get('sound_db', soundId) ?? null;
  }

  static #effects(): AudioSource[] {
    return [...this._effectSources.values()].flat();
  }

  /** Also one that is still loading. */
  static #stopMusic(): void {
    this.#awaited.delete(String(this.playingMusicSoundId));
    this._musicSource.stop();
  }

  static #stopEffects(): void {
    for (const source of this.#effects()) source.stop();
  }

  static #whenLoaded(
    soundId: SoundId,
    { fileName }: SoundRow,
    latest: number,
    start: (clip: AudioClip) => void,
  ): void {
    const id = String(soundId);
    const clip = assets.get(fileName, 'audio');
    if (clip) {
      this.#awaited.delete(id);
      start(clip);
      return;
    }
    const call = {};
    const asked = clock.elapsed();
    this.#awaited.set(id, call);
    assets.load(fileName, 'audio', (_error, loaded) => {
      if (this.#awaited.get(id) !== call) return;
      this.#awaited.delete(id);
      if (loaded && clock.elapsed() - asked <= latest) start(loaded);
    });
  }

  /** One that has ended plays again. */
  static #freeSource(soundId: SoundId): AudioSource {
    const id = String(soundId);
    const sources = this._effectSources.get(id) ?? [];
    this._effectSources.set(id, sources);
    let source = sources.find((one) => !one.isPlaying);
    if (!source) sources.push((source = this.#newSource()));
    return source;
  }

  static #newSource(): AudioSource {
    const node = new Node('source');
    this._nodeRoot.addChild(node);
    return node.addComponent(AudioSource);
  }

  static #start(source: AudioSource, clip: AudioClip, bLoop: boolean, volume: number): void {
    source.clip = clip;
    source.loop = bLoop;
    source.volume = volume;
    source.play();
    if (this.pauseSoundTagDict.size) source.pause();
  }

  static #restartMusic(): void {
    if (this.playingMusicSoundId !== null) this.play(this.playingMusicSoundId, this.#bMusicOnce);
  }

  static #rewindMusic(): void {
    const music = this._musicSource;
    const end = music.duration - REWIND_MARGIN;
    if (music.isPlaying && music.loop && end > 0 && music.currentTime >= end) music.currentTime = 0;
  }
}
