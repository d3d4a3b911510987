import { assets } from '#engine/assets/assets';
import type { Texture } from '#engine/assets/types';
import type { ResourceType } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { assetOf, type PartAsset } from '#game/manager/dress/cosmetic/PartPreloads';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { Timer } from '#zuframework/utils/Timer';
import { gripLook, type PartLayer, partRow } from './PartLayer';

const assetsOf = (resources: readonly [ResourceType, string][] = []): PartAsset[] =>
  resources.flatMap(([type, id]) => assetOf(type, id) ?? []);

const wornIds = (avatar: sAvatar): number[] =>
  Object.values(avatar.allParts).flatMap((slots) =>
    slots.flatMap(({ partId }) => (partId && partRow(partId) ? partId : [])),
  );

/** What the parts with hands look like while she holds something. */
const gripsOf = (avatar: sAvatar): PartAsset[] =>
  wornIds(avatar).flatMap((id) => {
    const look = gripLook(avatar, id);
    return look === undefined ? [] : assetsOf(partRow(id)!.extraResources[look]);
  });

const isAtHand = (partId: number, grips: readonly PartAsset[]): boolean =>
  mgrCosmetic.isPreloadedPart(partId) &&
  (!partRow(partId)?.grip || grips.every(({ path, kind }) => assets.isReady(path, kind)));

/** Loads what the doll is to wear, and finds a substitute for parts that don't arrive. */
export class Fitting {
  /** Seconds that the doll waits for a part before she goes without it. */
  static readonly PATIENCE = 5;
  /** Seconds between two redraws for parts that arrive late. */
  static readonly LATE_GAP = 1;

  /** What can be drawn now: the wanted outfit, or one with substitutes. */
  outfit: sAvatar | null = null;

  #wanted: sAvatar | null = null;
  /** Parts that have not loaded yet, and the time since when they are awaited. */
  readonly #missing = new Map<number, number>();
  readonly #asked = new Set<string>();
  /** Pictures kept in memory until the doll is drawn. The first ones would be gone before the last ones have loaded. */
  readonly #held = new Set<Texture>();
  #dressedTime = 0;

  constructor(private readonly drawn: PartLayer) {}

  /** Goes on loading. False while it is worth waiting, or while a part is missing that she can't go without. */
  prepare(wanted: sAvatar): boolean {
    const worn = wornIds(wanted);
    const grips = gripsOf(wanted);
    for (const id of worn) mgrCosmetic.preloadPartResources(id);
    for (const grip of grips) this.#bring(grip);
    this.#hold([...worn.flatMap((id) => assetsOf(partRow(id)!.resources)), ...grips]);

    const missing = worn.filter((id) => !isAtHand(id, grips));
    for (const id of this.#missing.keys()) if (!missing.includes(id)) this.#missing.delete(id);
    for (const id of missing) if (!this.#missing.has(id)) this.#missing.set(id, Timer.now);
    this.#wanted = wanted;
    this.outfit = wanted;
    if (!missing.length) return true;
    if ([...this.#missing.values()].some((since) => Timer.now < since + Fitting.PATIENCE)) return false;
    this.outfit = this.#makeDo(wanted);
    return !!this.outfit;
  }

  /** The doll has been drawn, or has gone: no picture needs to be kept for it. */
  finish(): void {
    this.#hold([]);
    this.#dressedTime = Timer.now;
  }

  /** Whether a part that she went without has arrived after all. */
  hasLateParts(): boolean {
    if (!this.#missing.size || Timer.now < this.#dressedTime + Fitting.LATE_GAP) return false;
    const grips = gripsOf(this.#wanted!);
    return [...this.#missing.keys()].some((id) => isAtHand(id, grips));
  }

  /**
   * Replaces missing parts by what she wears already, or by the default. null: she would lack something that she never goes
   * without.
   */
  #makeDo(wanted: sAvatar): sAvatar | null {
    const outfit = new sAvatar();
    for (const [type, slots] of Object.entries(wanted.allParts)) {
      const { defaultId } = mgrCfg.get('cosmetic_part_type_db', type) ?? {};
      outfit.allParts[type] = slots.map((slot, index) => {
        if (!slot.partId || !this.#missing.has(slot.partId)) return slot;
        const former = this.drawn.slots[type]?.find((drawn) => drawn.index === index)?.partId;
        const partId = [former, defaultId].find((id) => id && this.#isThere(id));
        return partId ? { partId, x: 0, y: 0 } : {};
      });
      if (defaultId && slots.some(({ partId }, i) => partId && !outfit.allParts[type]![i]!.partId))
        return null;
    }
    return outfit;
  }

  #isThere(partId: number): boolean {
    if (this.#missing.has(partId)) return false;
    mgrCosmetic.preloadPartResources(partId);
    return mgrCosmetic.isPreloadedPart(partId);
  }

  #bring({ path, kind }: PartAsset): void {
    if (this.#asked.has(path) || assets.isReady(path, kind)) return;
    this.#asked.add(path);
    assets.load(path, kind, () => this.#asked.delete(path));
  }

  #hold(shown: readonly PartAsset[]): void {
    const pictures = new Set(shown.flatMap(({ path, kind }) => assets.picturesOf(path, kind)));
    for (const picture of pictures) if (!this.#held.has(picture)) assets.hold(picture);
    for (const picture of this.#held) if (!pictures.has(picture)) assets.letGo(picture);
    this.#held.clear();
    for (const picture of pictures) this.#held.add(picture);
  }
}
