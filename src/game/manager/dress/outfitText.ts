import { CPartType } from '#game/Const';
import { zu } from '#zuframework/utils/zu';

/** A place for one part; without a part id it is empty. */
export interface PartSlot {
  partId?: number;
  x?: number;
  y?: number;
}

const VERSION = 1;

/** The order of the fields in the text. The body is not among them. */
const FORMAT_TYPES: readonly CPartType[] = [
  CPartType.HAIR,
  CPartType.DRESS,
  CPartType.HAND_DECO,
  CPartType.HAIR_DECO,
  CPartType.WING,
  CPartType.SOCK,
  CPartType.SHOE,
  CPartType.GLOVES,
  CPartType.DECOR_BELT,
  CPartType.NECKLACE,
];

const whole = (text = ''): number => Number.parseInt(text, 10) || 0;

const writeSlot = ({ partId, x = 0, y = 0 }: PartSlot): string => {
  if (!partId) return '';
  const id = zu.format('%x', partId);
  return x || y ? `${id},${x},${y}` : id;
};

/** A slot as the text has it. `bEmpty`: the slot is empty, but another one of its type is not. */
export interface SlotText extends PartSlot {
  partType: CPartType;
  index: number;
  bEmpty?: boolean;
}

const readField = (field: string, partType: CPartType): SlotText[] => {
  const slots = field.split('@');
  // where all slots of a type are empty, the outfit's own rules decide whether it has its default part
  if (slots.every((slot) => !slot)) return [];
  return slots.map((slot, index) => {
    if (!slot) return { partType, index, bEmpty: true };
    const [id = '', x, y] = slot.split(',');
    return { partType, index, partId: Number.parseInt(id, 16) || undefined, x: whole(x), y: whole(y) };
  });
};

/** An outfit as text: "1|2af9|2ee5||||4653@4653||||", ids in hexadecimal, offsets in decimal. */
export const outfitText = {
  VERSION,
  FORMAT_TYPES,

  write(slotsOf: (type: CPartType) => readonly PartSlot[]): string {
    return [VERSION, ...FORMAT_TYPES.map((type) => slotsOf(type).map(writeSlot).join('@'))].join('|');
  },

  /** null when it is no such text. */
  read(text: string): SlotText[] | null {
    const [version, ...fields] = text.split('|');
    if (fields.length !== FORMAT_TYPES.length || whole(version) !== VERSION) return null;
    return fields.flatMap((field, n) => readField(field, FORMAT_TYPES[n]!));
  },
};
