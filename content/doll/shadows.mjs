// The soft shadows that clothes and hair throw. Each is drawn with the part that throws it, and only where something lies below.

const COLOR = '0 0 0 0 .5  0 0 0 0 .18  0 0 0 0 .38  0 0 0 .42 0';
/** A face stays warm. */
const ON_FACE = '0 0 0 0 .68  0 0 0 0 .25  0 0 0 0 .25  0 0 0 .5 0';
const SOFT = 3.2;

export const throwsShadow = (name) => /^(dress|hair)\//.test(name);

/** Falls so far to the right and down. Nothing is drawn below the art itself, but for some room to move. */
const filter = (id, [x, y], color) =>
  `<filter id="${id}" x="-.3" y="-.3" width="1.6" height="1.6" color-interpolation-filters="sRGB">` +
  `<feOffset in="SourceAlpha" dy="${-y}" result="covered"/><feOffset in="SourceAlpha" dx="${x}" dy="${y}"/>` +
  `<feGaussianBlur stdDeviation="${SOFT}"/><feComposite in2="covered" operator="out"/><feColorMatrix values="${color}"/></filter>`;

/** The part with its shadows, which lie on a body of the shape of this one. */
export function withShadows(part, body) {
  if (!throwsShadow(part.name)) return part;
  const defs = new Map();
  const shadow = (art, fall, place, below, color = COLOR) => {
    const id = `fall${fall.join('-')}`;
    defs.set(id, filter(id, fall, color));
    defs.set(
      place,
      `<mask id="${place}" mask-type="alpha" maskUnits="userSpaceOnUse" x="0" y="0" width="600" height="900">${below}</mask>`,
    );
    return `<g mask="url(#${place})"><g filter="url(#${id})">${art}</g></g>`;
  };
  const onBody = (art, fall, ...bones) => {
    const limbs = body.groups.filter((g) => ['base', 'fore'].includes(g.layer) && bones.includes(g.bone));
    return shadow(art, fall, bones.join(''), limbs.map((limb) => limb.art).join(''));
  };
  const face = body.groups.find(({ id }) => id === 'head:head');
  const onFace = (art, fall) => shadow(art, fall, 'face', face.art, ON_FACE);
  const bodice = part.groups.find(({ id }) => id === 'front:chest');
  const groups = part.groups.flatMap((group) => {
    const { id, bone, art } = group;
    if (id === 'front:head' && part.type === 'hair') return { ...group, art: onFace(art, [2, 9]) + art };
    if (/^front:hair/.test(id)) {
      const below = onBody(art, [6, 6], 'chest', bone.replace('hair', 'arm'));
      return { ...group, art: below + onFace(art, [4, 5]) + art };
    }
    if (/^(sleeve:(arm|fore)|front:leg)/.test(id)) return { ...group, art: onBody(art, [0, 9], bone) + art };
    if (id !== 'front:skirt') return group;
    // legs move below a skirt, and take its shadow along
    const onLegs = ['legL', 'legR'].map((leg) => ({ ...group, bone: leg, art: onBody(art, [3, 20], leg) }));
    return [...onLegs, { ...group, art: bodice ? art + shadow(bodice.art, [2, 10], 'skirt', art) : art }];
  });
  return { ...part, groups, defs: part.defs + body.defs + [...defs.values()].join('') };
}
