import { Const, CPartType } from '#game/Const';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';
import { outfitText, type PartSlot } from './outfitText';
import { randomParts } from './randomParts';

export type { PartSlot };

/** What a part command needs to know. */
export interface PartCmdData extends PartSlot {
  partType: CPartType;
  /** The slot of that type; the first one if left out. */
  index?: number;
  /** The type may stay empty: its default part doesn't come back. */
  bIgnoreDefault?: boolean;
}

export type PartCmd = keyof typeof COMMANDS;

const partOf = (id: number | string | undefined): Row<'cosmetic_part_db'> | null =>
  id ? mgrCfg.get('cosmetic_part_db', id) : null;
const typeOf = (type: number | string): Row<'cosmetic_part_type_db'> | null =>
  mgrCfg.get('cosmetic_part_type_db', type);
const slotCount = (type: number | string): number => Math.max(0, typeOf(type)?.fixedPartCount ?? 0);
const indices = (type: number | string): number[] => Array.from({ length: slotCount(type) }, (_, i) => i);

const COMMANDS = {
  CMD_AVATAR_PART_REPLACE(avatar: sAvatar, { partType, index = 0, partId, x = 0, y = 0 }: PartCmdData): void {
    const slots = avatar.allParts[partType];
    const part = partOf(partId);
    if (!slots || !part) return;
    for (const type of typeOf(part.type)?.beforeAddRemoveTypes ?? [])
      if (!avatar.isEmptyPartType(type)) avatar.removePartsByType(type, true);
    while (slots.length < index) slots.push({});
    slots[index] = { partId: part.id, x, y };
    avatar.wearDefaults();
  },

  CMD_AVATAR_PART_REMOVE(avatar: sAvatar, { partType, index = 0, bIgnoreDefault }: PartCmdData): void {
    const slots = avatar.allParts[partType];
    if (!slots || !slotCount(partType)) return;
    while (slots.length < index) slots.push({});
    slots[index] = {};
    if (bIgnoreDefault) return;
    if (Const.ENABLED_CHECK_MUTEX_TYPES) {
      avatar.wearDefaults();
      return;
    }
    const { defaultId } = typeOf(partType)!;
    if (defaultId) slots[index] = { partId: defaultId, x: 0, y: 0 };
  },

  CMD_AVATAR_PART_MOVE(avatar: sAvatar, { partType, index = 0, x, y }: PartCmdData): void {
    const slot = avatar.allParts[partType]?.[index];
    if (slot) Object.assign(slot, { x, y });
  },

  /** For types without a fixed number of slots. */
  CMD_AVATAR_PART_ADD(avatar: sAvatar, { partType, partId, x = 0, y = 0 }: PartCmdData): void {
    if (!slotCount(partType) && partOf(partId)) avatar.allParts[partType]?.push({ partId, x, y });
  },
};

/**
 * An outfit. Parts are put on and taken off by commands: a part empties the types that it excludes, and an empty type
 * falls back to its default part unless something worn excludes that.
 */
export class sAvatar {
  /** The slots of every part type. In a type of two slots the second one is drawn mirrored. */
  allParts: Record<string, PartSlot[]> = {};
  readonly SERIALIZE_VERSION = outfitText.VERSION;
  readonly SERIALIZE_FORMAT_TYPES = outfitText.FORMAT_TYPES;

  constructor() {
    this.setToDefault();
  }

  setToDefault(): void {
    this.allParts = {};
    mgrCfg.forDb('cosmetic_part_type_db', (type, { defaultId }) => {
      this.allParts[type] = defaultId ? indices(type).map(() => ({ partId: defaultId, x: 0, y: 0 })) : [];
    });
    this.wearDefaults();
  }

  onCmd(name: string, data: PartCmdData): void {
    if (Object.hasOwn(COMMANDS, name)) COMMANDS[name as PartCmd](this, data);
  }

  /** Puts default parts into empty types. In ascending order of the types, as one default part may exclude a later one. */
  wearDefaults(): void {
    if (!Const.ENABLED_CHECK_MUTEX_TYPES) return;
    mgrCfg.forDb('cosmetic_part_type_db', (type, { defaultId, beforeAddRemoveTypes }) => {
      if (!defaultId || !this.isEmptyPartType(type)) return;
      const blocked = (beforeAddRemoveTypes ?? []).some((other: number) => !this.isEmptyPartType(other));
      for (const i of indices(type))
        this.allParts[type]![i] = blocked ? {} : { partId: defaultId, x: 0, y: 0 };
    });
  }

  // ---- what is worn ----

  /** `bIgnoreDefault`: the default part doesn't count as worn. */
  isEmptyPartType(type: CPartType | string, bIgnoreDefault = false): boolean {
    const row = typeOf(type);
    if (!row) {
      console.warn(`there is no part type ${type}`);
      return true;
    }
    const slots = this.allParts[type]?.slice(0, slotCount(type)) ?? [];
    return !slots.some(({ partId = 0 }) => partId > 0 && !(bIgnoreDefault && partId === row.defaultId));
  }

  getPartId(type: CPartType | string, index = 0): number | undefined {
    return this.allParts[type]?.[index]?.partId;
  }

  /** The part that fills all slots of the type. */
  getFinishedPartId(type: CPartType | string): number | undefined {
    const first = this.getPartId(type);
    const all = indices(type);
    return all.length && all.every((i) => this.getPartId(type, i) === first) ? first : undefined;
  }

  /** The dress first, the wing last, the others between them by id. Without `bAll` only parts that count in grading. */
  getUsedPartIds(bAll = false): number[] {
    const worn = this.#wornIds(bAll);
    const last = (type: CPartType) => (worn.get(type) ?? []).slice(-1);
    const others = [...worn].flatMap(([type, ids]) =>
      type === CPartType.DRESS || type === CPartType.WING ? [] : ids,
    );
    return [...last(CPartType.DRESS), ...[...new Set(others)].sort(byText), ...last(CPartType.WING)];
  }

  isPartUsed(partId: number): boolean {
    return this.getUsedPartIds().includes(partId);
  }

  getPartDatas(): number[] {
    return this.getUsedPartIds().filter((id) => !isDefault(id));
  }

  /** The mean level of what is worn, weighted by type, times 20. */
  calcWeight(): number {
    let total = 0;
    mgrCfg.forDb('cosmetic_part_type_db', (_type, { pvpWeight }) => {
      total += pvpWeight || 0;
    });
    const worn = this.getUsedPartIds(true).reduce((sum, id) => {
      const part = partOf(id);
      return part ? sum + part.level * (typeOf(part.type)?.pvpWeight || 0) : sum;
    }, 0);
    return total ? Math.ceil((20 * worn) / total) : 0;
  }

  dump(): void {}

  // ---- changing many ----

  removePartsByType(type: CPartType, bIgnoreDefault = false): void {
    for (const index of indices(type))
      this.onCmd('CMD_AVATAR_PART_REMOVE', { partType: type, index, bIgnoreDefault });
  }

  /** With `bKeep` on top of what is worn already. */
  fillByPartIds(partIds: readonly (number | string)[], bKeep = false): void {
    if (!bKeep) this.setToDefault();
    for (const id of partIds) {
      const part = partOf(id);
      if (part) this.#wear(part, indices(part.type));
    }
  }

  removeUnownPart(lent: Readonly<Record<number | string, boolean>> = {}): void {
    this.fillByPartIds(this.getUsedPartIds().filter((id) => lent[id] || mgrPlayer.getItemAmount(id) > 0));
  }

  _debugFillRandom(): void {
    this.#fillRandom(randomParts.any());
  }

  _specialTypeFillRandom(types: readonly CPartType[]): void {
    this.#fillRandom(randomParts.amongTypes(types));
  }

  /** `levels`: the lowest level of each type. Optional types that are not listed stay empty. */
  _specialTypeLevelFillRandom(levels?: Readonly<Record<string, number>> | null): void {
    if (levels) this.#fillRandom(randomParts.ofLevels(levels));
  }

  // ---- text ----

  serializeToText(): string {
    return outfitText.write((type) => this.allParts[type] ?? []);
  }

  /** The text doesn't include the face, which has to be given apart. */
  fillBySerializeText(text?: string | null, faceId = 0): void {
    if (!text) return;
    this.setToDefault();
    for (const { partType, bEmpty, ...slot } of outfitText.read(text) ?? [])
      this.onCmd(bEmpty ? 'CMD_AVATAR_PART_REMOVE' : 'CMD_AVATAR_PART_REPLACE', {
        partType,
        ...slot,
        bIgnoreDefault: true,
      });
    this.fillByPartIds([faceId], true);
  }

  #fillRandom(parts: readonly Row<'cosmetic_part_db'>[]): void {
    this.setToDefault();
    for (const part of parts) this.#wear(part, slotCount(part.type) ? indices(part.type) : [0]);
  }

  #wear({ id, type }: Row<'cosmetic_part_db'>, places: readonly number[]): void {
    for (const index of places) this.onCmd('CMD_AVATAR_PART_REPLACE', { partType: type, index, partId: id });
  }

  #wornIds(bAll: boolean): Map<CPartType, number[]> {
    const worn = new Map<CPartType, number[]>();
    Tools.forEachMap<PartSlot[]>(this.allParts, (type, slots) => {
      const ids = slots.flatMap(({ partId }) => partId ?? []);
      const counted = ids.filter((id) => bAll || (partOf(id) && !partOf(id)!.bIgnoreInGrade));
      if (counted.length) worn.set(Number(type), counted);
    });
    return worn;
  }
}

const byText = (a: number, b: number): number => (`${a}` < `${b}` ? -1 : 1);
const isDefault = (id: number): boolean => typeOf(partOf(id)?.type ?? 0)?.defaultId === id;
