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
/** All music ends with some seconds in which a last chord fades. A loop starts again before them. */
const REWIND_MARGIN = 3;
/** Milliseconds. An effect that takes longer to load is not played: it would come too late for what it belongs to. */
const LATEST_EFFECT = 500;

/** Sounds by their id: one piece of music at a time, and any number of effects beside it. */
export class mgrSound extends withRecord('sound', { musicVolume: 1, effectVolume: 1 }) {
  static override place = 18;

  static readonly SOUND_OPERATION_TAG_AD = 1;
  static readonly SOUND_OPERATION_TAG_PLAYER = 2;
  static readonly SOUND_OPERATION_TAG_HOST_AD = 3;

  static playingMusicSoundId: SoundId | null = null;
  static pauseSoundTagDict = new Set<number>();
  /** Holds all sources and outlives each scene. */
  static _nodeRoot: Node;
  static _musicSource: AudioSource;
  static _effectSources = new Map<string, AudioSource[]>();

  static #bMusicOnce = false;
  /** Plays the latest voice. The next voice stops it. */
  static #voice: AudioSource | null = null;
  /** For each sound whose clip is still loading, the latest call to play it. */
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
    // loads the record, which sets the volume of the sources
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

  /** Music loops and effects play once. The flag turns that round: music plays once, an effect loops. */
  static play(soundId: SoundId, flag = false): void {
    const row = this.#row(soundId);
    if (row?.type === MUSIC) this.#playMusic(soundId, row, flag);
    else if (row) this.#playEffect(soundId, row, flag);
  }

  static #playMusic(soundId: SoundId, row: SoundRow, bOnce: boolean): void {
    this.playingMusicSoundId = soundId;
    this.#bMusicOnce = bOnce;
    if (this.musicVolume <= 0) return;
    this.#whenLoaded(soundId, row, Infinity, (clip) => {
      if (this.playingMusicSoundId === soundId)
        this.#start(this._musicSource, clip, !bOnce, this.musicVolume);
    });
  }

  static #playEffect(soundId: SoundId, row: SoundRow, bLoop: boolean): void {
    this.#whenLoaded(soundId, row, bLoop ? Infinity : LATEST_EFFECT, (clip) => {
      // an effect that belongs to a moment during an ad makes no sense after it
      if (this.pauseSoundTagDict.size && !bLoop) return;
      if (row.bStopAllEffect) this.#stopEffects();
      const source = this.#freeSource(soundId);
      if (row.type === VOICE) {
        this.#voice?.stop();
        this.#voice = source;
      }
      this.#start(source, clip, bLoop, this.effectVolume);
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

  /** Seconds into the music that is heard; 0 in silence. */
  static getMusicTime(): number {
    return this._musicSource.isPlaying ? this._musicSource.currentTime : 0;
  }

  /** From now on nothing restarts the music. */
  static clearPlayingMusicSoundId(): void {
    this.playingMusicSoundId = null;
  }

  static getMusicVolmue(): number {
    return this.musicVolume;
  }

  /** Also restarts the music. */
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

  /** Pauses all sound until `resumeSound` has been called for every tag. */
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
    console.debug('the game is hidden: silence');
    this.pauseSound(this.SOUND_OPERATION_TAG_PLAYER);
  }

  static #onShow(): void {
    console.debug('the game is back: sound');
    this.resumeSound(this.SOUND_OPERATION_TAG_PLAYER);
  }

  static #row(soundId: SoundId): SoundRow | null {
    return mgrCfg.get('sound_db', soundId) ?? null;
  }

  static #effects(): AudioSource[] {
    return [...this._effectSources.values()].flat();
  }

  /** Also stops music that is still loading. */
  static #stopMusic(): void {
    this.#awaited.delete(String(this.playingMusicSoundId));
    this._musicSource.stop();
  }

  static #stopEffects(): void {
    for (const source of this.#effects()) source.stop();
  }

  /** Gives up after `maxWait` milliseconds of loading, or if the sound is stopped or played anew meanwhile. */
  static #whenLoaded(
    soundId: SoundId,
    { fileName }: SoundRow,
    maxWait: number,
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
    const startTime = clock.elapsed();
    this.#awaited.set(id, call);
    assets.load(fileName, 'audio', (_error, loaded) => {
      if (this.#awaited.get(id) !== call) return;
      this.#awaited.delete(id);
      if (loaded && clock.elapsed() - startTime <= maxWait) start(loaded);
    });
  }

  /** Takes a source that has ended, or a new one. */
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
