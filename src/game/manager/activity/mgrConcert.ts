import { withRecord } from '#zuframework/manager/withRecord';
import { listLike } from '#zuframework/utils/readRecord';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrSdk } from '../core/mgrSdk';
import { mgrSound, type SoundId } from '../core/mgrSound';
import { mgrTip } from '../core/mgrTip';

const NOTES = 5;
const GAME_MUSIC = 1;

/** A song, with the notes that call it: which were played most often, and how often. */
export interface SongResult {
  songId: number;
  attrMaxRatio: number[];
  maxAttrIds: number[];
}

/** The concert: five notes call a song, which the player can keep as the game's music. */
export class mgrConcert extends withRecord('concert', {
  unlockSongIds: listLike(0),
  selectedSongId: 0,
  bgSoundId: GAME_MUSIC as SoundId,
  /** Draws at the wheel that she has paid for with a concert and not used yet. */
  owedDraws: 0,
}) {
  static override place = 48;

  static songsMap: Record<string, Row<'songs_result_db'>> = {};
  static resultData: SongResult | null = null;

  static override onLoad(): void {
    super.onLoad();
    this.songsMap = {};
    this.resultData = null;
  }

  static override loadRecord(): void {
    super.loadRecord();
    this.bgSoundId ||= GAME_MUSIC;
  }

  /** Finds the song of the five notes, whose order doesn't matter. */
  static finish(keyIds: readonly number[]): SongResult | null {
    if (keyIds.length !== NOTES) {
      console.warn('mgrConcert.finish wants five notes, not', keyIds.length);
      return null;
    }
    const counts = new Map<number, number>();
    for (const id of keyIds) counts.set(id, (counts.get(id) ?? 0) + 1);
    const most = Math.max(...counts.values());
    const leading = [...counts.keys()].filter((id) => counts.get(id) === most);

    this.songsMap = mgrCfg.getDb('songs_result_db') ?? {};
    const result = Object.values<Row<'songs_result_db'>>(this.songsMap).findLast(
      ({ attrMaxRatio, maxAttrIds }) =>
        attrMaxRatio.includes(most) && this.isArrDataEqual(maxAttrIds, leading),
    ) as SongResult | undefined;
    if (!result) {
      mgrTip.showMsgTip('生成歌曲失败，请退出重试~');
      return null;
    }
    this.resultData = result;
    this.selectedSongId = result.songId;
    this.saveRecord();
    return result;
  }

  static isArrDataEqual(a: readonly unknown[], b: readonly unknown[]): boolean {
    const sorted = (list: readonly unknown[]) => list.map(String).sort();
    const other = sorted(b);
    return a.length === b.length && sorted(a).every((one, i) => one === other[i]);
  }

  static setUnlockSongIds(songId: number): void {
    this.unlockSongIds.push(songId);
    this.saveRecord();
  }
  static getUnlockSongIds(): number[] {
    return this.unlockSongIds;
  }

  /** Whether the operator has switched the concert on. */
  static isOpen(): boolean {
    return mgrSdk.getCopNumberValueByKey('b_show_concert') === 1;
  }
  static hasWheel(): boolean {
    return mgrSdk.getCopNumberValueByKey('b_show_lottery_dialog') === 1;
  }
  /** Draws that wait for the player. */
  static getBadgeCount(): number {
    return this.hasWheel() ? this.owedDraws : 0;
  }

  /** Adds a draw for a paid concert, or takes one away. */
  static addOwedDraws(delta: number): void {
    this.owedDraws = Math.max(0, this.owedDraws + delta);
    this.saveRecord();
  }

  static getSelectedSongId(): number {
    return this.selectedSongId;
  }

  /** The music of the game, except in activities that have their own. */
  static getBgSoundId(): SoundId {
    return this.bgSoundId;
  }
  /** Music that is already playing goes on. */
  static playBgSound(): void {
    const soundId = this.getBgSoundId();
    if (mgrSound.getPlayingMusicSoundId() !== soundId) mgrSound.play(soundId);
  }
  static setBgSoundId(soundId: SoundId): void {
    this.bgSoundId = soundId;
    this.saveRecord();
  }
}
