// What holds for the files of all parts and for the suits.
import { catalogue, drawnPart, hidden, loadPart, partNames, render, rig, suits } from './doll.mjs';

/**
 * Collects the faults of one part in a list rather than stopping at the first; an empty list means
 * that it keeps the rules.
 */
async function partFaults(name) {
  const { type, head, text, groups } = loadPart(name);
  const faults = [];
  const bones = new Set(rig.bones.map((b) => b.name));
  const ids = [...text.matchAll(/\bid="([^"]+)"/g)].map((m) => m[1]);
  const need = (ok, fault) => ok || faults.push(fault);
  // The exact string matters, as the drawing test below replaces it.
  need(text.includes('viewBox="0 0 600 900"'), 'viewBox must be 0 0 600 900');
  // The start of a tag is enough to match, so textPath falls with text.
  for (const tag of ['filter', 'image', 'text', 'style', 'script', 'foreignObject', 'mask', 'pattern'])
    need(!text.includes(`<${tag}`), `<${tag}> is not allowed`);
  need(!/href="(?!#)|url\((?!#)|data:/.test(text), 'refers to something outside the file');
  need(!/NaN|Infinity|undefined/.test(text), 'broken number');
  need(groups.length, 'no groups');
  for (const g of groups) {
    // A grip layer need not stand in rig.order, but only types with a layer in rig.hands may have
    // one.
    need(
      rig.order.includes(`${type}/${g.layer}`) ||
        (Object.values(rig.grips).includes(g.layer) && rig.hands.some((h) => h.startsWith(`${type}/`))),
      `"${g.id}": ${type} has no layer "${g.layer}"`,
    );
    need(bones.has(g.bone), `"${g.id}": there is no such bone`);
  }
  const drawn = drawnPart(name).groups;
  const hands = drawn.filter((g) => rig.hands.includes(`${type}/${g.layer}`));
  for (const grip of Object.values(rig.grips)) {
    // a glove that covers the hand alone closes on the arm's bone, as a finger heart hides the hand's own
    const bones = drawn
      .filter((g) => g.layer === grip)
      .flatMap(({ bone }) => [bone, bone.replace('fore', 'hand')]);
    // A part without this grip is passed over. One that draws it must cover every bone on which it
    // has a hand: with the grip on foreR alone, bones holds foreR and handR, and a hand on handL
    // is reported.
    const lost = bones.length ? hands.filter((g) => !bones.includes(g.bone)) : [];
    need(
      !lost.length,
      `"${grip}" lacks ${lost.map((g) => g.bone).join(', ')}: gone when she holds something`,
    );
  }
  // Only files with an id openR are bound to have the other two shapes.
  for (const shape of ['heart', 'palm'])
    need(
      !ids.includes('openR') || ids.includes(shape),
      `has no "${shape}": this hand is missing when a movement shows it`,
    );
  if (type === 'body')
    for (const shape of hidden)
      need(
        groups.some(({ bone }) => bone === shape),
        `has no "${shape}": nothing is seen when a movement shows it`,
      );
  // The filter keeps later uses of an id, and the Set reports it once however often it returns.
  for (const id of new Set(ids.filter((v, i) => ids.indexOf(v) < i))) need(false, `id "${id}" appears twice`);
  for (const m of text.matchAll(/(?:url\(|href=")#([^)"]+)/g))
    need(ids.includes(m[1]), `#${m[1]} is missing`);
  need(text.length < 95000, `too heavy: ${Math.round(text.length / 1000)} kB`);
  if (!faults.length) {
    // anything painted outside the frame?
    const {
      data: pixels,
      info: { width, height },
    } = await (await render(text.replace('viewBox="0 0 600 900"', 'viewBox="-100 -100 800 1100"'), 200))
      .raw()
      .toBuffer({ resolveWithObject: true });
    let out = false;
    // The viewBox gains 100 units on each side and 800 units become 200 pixels, so the frame
    // covers pixels 25 to 174 across and 25 to 249 down. One pixel more and an alpha up to 40
    // pass.
    for (let i = 0; i < width * height; i++) {
      const x = i % width;
      const y = Math.floor(i / width);
      out ||= pixels[i * 4 + 3] > 40 && (x < 24 || x > 175 || y < 24 || y > 250);
    }
    need(!out, 'leaves the frame');
  }
  const level = catalogue(type).find((p) => `${type}/${p.file}` === name)?.level;
  need(level, 'is not in the catalogue');
  // Without a level the missing entry is the only one of these two faults reported.
  need(
    !level || head.startsWith(`${type}, level ${level}: `),
    `its head must begin with "${type}, level ${level}: "`,
  );
  return faults;
}
/** 5 to 9 parts that exist, one of a type, dress, shoes and hair decoration among them; no part in more than two suits. */
function suitFaults() {
  const all = suits.flatMap((s) => s.parts);
  const many = [...new Set(all)]
    .filter((p) => all.filter((q) => q === p).length > 2)
    .map((p) => `${p}: stands in more than two suits`);
  return many.concat(
    suits.flatMap(({ name, desc, parts, body, hair }) => {
      const types = parts.map((p) => p.split('/')[0]);
      const faults = [body, hair, ...parts]
        .filter((p) => !partNames(p.split('/')[0]).includes(p))
        .map((p) => `there is no ${p}`);
      if (parts.length < 5 || parts.length > 9) faults.push(`has ${parts.length} parts, not 5 to 9`);
      if (
        new Set(types).size < types.length ||
        !['dress', 'shoes', 'hairdeco'].every((t) => types.includes(t))
      )
        faults.push('needs a dress, shoes and a hair decoration, and one part of a type');
      // Spreading counts code points, so a character made of two UTF-16 units counts once.
      if ([...desc].length > 24) faults.push('description too long');
      return faults.map((f) => `${name}: ${f}`);
    }),
  );
}

/** What is wrong with these parts; without names, with all of them and with the suits. */
export async function check(names) {
  // A type may fill several slots of rig.order; the Set keeps its parts from being tested once for
  // each slot.
  const all = names.length
    ? names
    : [...new Set(rig.order.map((slot) => slot.split('/')[0]))].flatMap(partNames);
  const faults = names.length ? [] : suitFaults();
  for (const name of all) faults.push(...(await partFaults(name)).map((fault) => `${name}: ${fault}`));
  return faults;
}
