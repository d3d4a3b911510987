import type { SpriteFrame, Texture } from '#engine/assets/types';
import type { Point } from '#engine/math';
import { Const, CPartType, type ResourceType } from '#game/Const';
import { withRecord } from '#zuframework/manager/withRecord';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import type { TextureData } from '#zuframework/utils/tools/data';
import { mgrCfg } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrRecordTex } from '../core/mgrRecordTex';
import { mgrDebug } from '../dev/mgrDebug';
import { PartPreloads } from './cosmetic/PartPreloads';
import { ResNode } from './cosmetic/ResNode';
import { scores } from './cosmetic/scores';
import { sAvatar } from './sAvatar';

const RECORD_KEY = 'cosmetic';
const SERVE_TIME = 0.06;

/** The player's outfit; and for single parts of clothing their scores, pictures and loading. */
export class mgrCosmetic extends withRecord(RECORD_KEY, {
  lastAvatarText: '',
  /** The last one in which all was her own. */
  ownAvatarText: '',
  /** Her own face, which is not part of that text; 0: the default one. */
  lastFaceId: 0,
  /** One that was lent and has come home with her. */
  lentFaceId: 0,
}) {
  static override place = 24;

  static lastAvatarTextureData: TextureData | null = null;

  static #preloads: PartPreloads = null!;

  static override onLoad(): void {
    super.onLoad();
    this.#preloads = new PartPreloads();
    Timer.callLoop(SERVE_TIME, () => this.tryStartPreloadParts(), true);
  }

  // ---- the player's outfit ----

  static override loadRecord(): void {
    super.loadRecord();
    // older saves have no other one
    this.ownAvatarText ||= this.lastAvatarText;
    this.lastAvatarTextureData = mgrRecordTex.getData(RECORD_KEY)?.lastAvatarTextureData ?? null;
  }

  static saveLastAvatar(avatar: sAvatar): void {
    const lent = this.#lentParts(avatar);
    const faceId = avatar.getPartId(CPartType.BODY) ?? 0;
    this.lastAvatarText = avatar.serializeToText();
    if (!lent.length) this.ownAvatarText = this.lastAvatarText;
    this.lentFaceId = lent.includes(faceId) ? faceId : 0;
    if (!this.lentFaceId) this.lastFaceId = faceId;
    this.saveRecord();
  }

  /** Clothes lent for a video or by a stage, unless she has got them since. */
  static #lentParts(avatar: sAvatar): number[] {
    return avatar.getPartDatas().filter((id) => !this.isPartUnlocked(id));
  }

  /** In place of clothes that were only lent she wears again what she wore before. Returns false if there are none. */
  static giveBackLent(): boolean {
    const avatar = this.getLastAvatar();
    const lent = this.#lentParts(avatar);
    if (!lent.length) return false;
    const typeOf = (id: number) => mgrCfg.get('cosmetic_part_db', id, 'type');
    const types = lent.map(typeOf);
    const before = new sAvatar();
    before.fillBySerializeText(this.ownAvatarText, this.lastFaceId);
    const worn = avatar.getUsedPartIds(true).filter((id) => !lent.includes(id));
    avatar.fillByPartIds([
      ...before.getUsedPartIds(true).filter((id) => types.includes(typeOf(id)) && !lent.includes(id)),
      ...worn,
    ]);
    this.saveLastAvatar(avatar);
    return true;
  }

  /** '' when there is none yet. */
  static getLastAvatarStr(): string {
    return this.lastAvatarText;
  }

  /** A copy of the saved outfit, or of the default one if there is none yet. */
  static getLastAvatar(): sAvatar {
    const avatar = new sAvatar();
    if (!this.lastAvatarText) this.saveLastAvatar(avatar);
    avatar.fillBySerializeText(this.lastAvatarText, this.lentFaceId || this.lastFaceId);
    return avatar;
  }

  static getAvatarSpriteFrame(): SpriteFrame | null {
    const data = this.lastAvatarTextureData;
    return (
      data &&
      Tools.createSpriteFrameByTextureData(data.texData, data.pixelFormat, data.texWidth, data.texHeight)
    );
  }

  static setAvatarSpriteFrameByRenderTexture(texture: Texture): void {
    this.lastAvatarTextureData = Tools.getTextureDataByTexture(texture);
    mgrRecordTex.setData(RECORD_KEY, { lastAvatarTextureData: this.lastAvatarTextureData });
  }

  // ---- what parts are worth ----

  static isPartUnlocked(partId: number | string): boolean {
    return mgrDebug.bUnlockAll || mgrPlayer.getItemAmount(partId) > 0;
  }

  static calcPartScore = scores.ofPart;
  static calcPartsTotalScore = scores.ofParts;
  static calcGrade = scores.grade;

  /** The parts of a stage's recommended or ordinary style, if it has one. */
  static getStagePartDatas(stageId: number | string, bRecommend: boolean): number[] | null {
    const stage = mgrCfg.getFileData(Const.FILE_STAGE_DATA)?.[stageId];
    return stage?.[bRecommend ? 'recStyle' : 'defStyle'] ?? null;
  }

  // ---- what parts show ----

  static createResNode(resType: ResourceType | 0, resId: string, bDisableAutoPlay = false): ResNode {
    return new ResNode(resType, resId, bDisableAutoPlay);
  }

  static removeResNode(node: ResNode | null | undefined): void {
    if (node?.isValid) node.release();
  }

  static preloadPartResources(partId: number, callback?: (partId: number) => void): void {
    this.#preloads.preload(partId, callback);
  }

  static isPreloadedPart(partId: number): boolean {
    return this.#preloads.isPreloaded(partId);
  }

  static tryStartPreloadParts(): void {
    this.#preloads.serve();
  }

  static getResourceLoadedPartIdArrByPartType(type: number): number[] {
    return this.#preloads.loadedIds(type);
  }

  // ---- places of parts ----

  /** How far the part is moved to make room for another part that is worn. */
  static getExtraPosByPartIdAndAvatar(partId: number, avatar: sAvatar): Point {
    const part = mgrCfg.get('cosmetic_part_db', partId);
    let mainType: string | undefined;
    mgrCfg.forDb('cosmetic_part_type_db', (type, { extraLayoutSubTypes }) => {
      if (part && extraLayoutSubTypes?.includes(part.type) && !avatar.isEmptyPartType(type)) mainType = type;
    });
    const mainPartId = mainType && avatar.getFinishedPartId(mainType);
    return mainPartId ? this.getPartExtraPosByPartIds(partId, mainPartId) : { x: 0, y: 0 };
  }

  /** Always 0: all parts are drawn for the same doll, so none has to be moved. */
  static getPartExtraPosByPartIds(_partId: number, _mainPartId: number): Point {
    return { x: 0, y: 0 };
  }

  static getPartOffsetPosByPartId(_partId: number): Point {
    return { x: 0, y: 0 };
  }
}
