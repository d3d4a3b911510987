import { CPartType } from '#game/Const';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { sAvatar } from '#game/manager/dress/sAvatar';

const { BODY } = CPartType;

/** Spreads names evenly, and gives the same number for the same name on every device. */
const numberOf = (name: string): number =>
  [...name].reduce((sum, sign) => (sum * 31 + sign.codePointAt(0)!) % 10007, 7);

/**
 * What somebody else is drawn in: her outfit, and instead of the heroine's face the one that belongs to her name. The outfit
 * itself stays as it is, so nothing that counts changes.
 */
export const withOwnFace = (outfit: sAvatar, name?: string): sAvatar => {
  const { defaultId } = mgrCfg.get('cosmetic_part_type_db', BODY);
  if (!name || outfit.getPartId(BODY) !== defaultId) return outfit;
  const parts: Row<'cosmetic_part_db'>[] = Object.values(mgrCfg.getDb('cosmetic_part_db')!);
  const faces = parts.filter(({ id, type }) => type === BODY && id !== defaultId);
  const face = faces[numberOf(name) % faces.length];
  if (!face) return outfit;
  const drawn = new sAvatar();
  drawn.allParts = { ...outfit.allParts, [BODY]: [{ partId: face.id, x: 0, y: 0 }] };
  return drawn;
};
