/*
 * Runs the avatar view inside a started game and checks what is drawn, how the parts move together
 * and what is given back. A test puts a doll on the canvas or takes the one on the main screen,
 * changes her outfit and lets time pass with `advance`, since drawing has to wait for loading. An
 * outfit changes in two steps: first the avatar data, then a command that makes the view draw it.
 * The last group stalls chosen downloads to show substitutes and late arrivals.
 */
import { readFileSync } from 'node:fs';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Skeleton } from '#engine/animation';
import { assets } from '#engine/assets/assets';
import type { AssetList } from '#engine/assets/types';
import { Node } from '#engine/scene/Node';
import { Layout } from '#engine/ui/Layout';
import { ScrollView } from '#engine/ui/ScrollView';
import { Const, CPartType, ResourceType } from '#game/Const';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { advance, dialogNamed, launchGame, startGame } from '#harness/game';
import { useNetwork } from '#harness/network';
import { leftBy, startAgain } from '#harness/player';
import { type AvatarContext, vAvatar } from './vAvatar';

const { DRESS, SOCK, WING, NECKLACE } = CPartType;
const REPLACE = 'CMD_AVATAR_PART_REPLACE';

/**
 * An unknown name throws here, before any comparison could go wrong because of it.
 */
const suit = (name: string): number[] =>
  mgrCfg.getDbAndSortByField('suit_db', 'id').find((row) => row.name === name)!.displayIds;

/** Puts a doll on the canvas; she is drawn after a moment. */
const addDoll = (partIds: number[] = [], context: Partial<AvatarContext> = {}): vAvatar => {
  const structAvatar = new sAvatar();
  structAvatar.fillByPartIds(partIds);
  const doll = new vAvatar({ structAvatar, ...context });
  mgrDirector.getRunningSceneCanvas().addChild(doll);
  doll.refreshAll();
  return doll;
};

/**
 * The data must change first, as the view is told only `more` and takes the part itself from the
 * outfit.
 */
const put = (doll: vAvatar, partType: CPartType, partId: number, more = {}) => {
  doll.context.structAvatar.onCmd(REPLACE, { partType, partId, ...more });
  doll.onCmd(REPLACE, more);
};

/**
 * What is on show, as opposed to the wanted parts in `context.structAvatar`; the two differ while
 * clothes load. A part in two slots is listed twice.
 */
const drawnIds = (doll: vAvatar): number[] =>
  Object.values(doll.allParts).flatMap((slots) => slots.map(({ partId }) => partId));
const spines = (doll: vAvatar) =>
  Object.values(doll.allParts).flatMap((slots) =>
    slots.flatMap(({ nodes }) => nodes.flatMap((n) => n.spine ?? [])),
  );
/**
 * Looks at direct children only, so a layer left behind in another parent would be missing from
 * the list.
 */
const layers = (doll: vAvatar) =>
  doll.children.map(({ name }) => name).filter((name) => /^avatar/.test(name));

const hud = () => dialogNamed('vHudDialog');

test('somebody else is drawn with the face of her name, which her outfit knows nothing of', async () => {
  await startGame();
  const { defaultId } = mgrCfg.get('cosmetic_part_type_db', CPartType.BODY);
  // The first two names are equal and must give equal faces; the six different names share three
  // faces between them.
  const names = ['春日收藏家', '春日收藏家', '云朵糖', '星星眨眼', '小鹿', '月亮船', '柠檬汽水'];
  const girls = names.map((whose) => addDoll(suit('星光加冕夜'), { whose }));
  const own = addDoll([], { whose: '云朵糖' });
  // A name only replaces the default face. This one is another, so it has to stay although `whose`
  // is given.
  own.context.structAvatar.fillByPartIds([10003], true);
  await advance(1);
  const faces = girls.map((doll) => doll.getPartByType(CPartType.BODY)!.partId);
  expect(faces[0]).toBe(faces[1]);
  expect(new Set(faces).size).toBe(3);
  expect(faces).not.toContain(defaultId);
  expect(own.getPartByType(CPartType.BODY)!.partId).toBe(10003);
  for (const { context } of girls) expect(context.structAvatar.getPartId(CPartType.BODY)).toBe(defaultId);
});

test('she stands on the disc of the main screen, and wears the same after a restart', async () => {
  const device = await startGame();
  const { viewAvatar: her, structAvatar } = hud();
  const { a, d, tx, ty } = her.worldMatrix();
  // A length of 900 shown as 690 is a scale of about 0.767, and 1024 - `ty` = 872 puts `ty` at
  // 152.
  expect([a * 900, d * 900, tx, 1024 - ty].map(Math.round)).toEqual([690, 690, 288, 872]);
  structAvatar.fillByPartIds(suit('星光加冕夜'));
  her.onCmd(REPLACE);
  await advance(0.5);
  mgrCosmetic.saveLastAvatar(structAvatar);
  const worn = drawnIds(her);
  expect(worn).toEqual(expect.arrayContaining(suit('星光加冕夜')));
  await advance(0.2);
  await startAgain(device);
  expect(drawnIds(hud().viewAvatar)).toEqual(worn);
  hud().closeDialog(true);
  await advance(0.1);
  expect(hud()).toBeFalsy();
});

describe('a doll', () => {
  beforeEach(async () => {
    await startGame();
  });

  test('changes in one step, when all of the new clothes are loaded', async () => {
    const doll = addDoll();
    await advance(0.3);
    const before = drawnIds(doll);
    // Only 12016 counts as not loaded. The 0.3 s that follow are far below `Fitting.PATIENCE`, so
    // no substitute may appear yet.
    const load = vi.spyOn(mgrCosmetic, 'isPreloadedPart').mockImplementation((id) => id !== 12016);
    put(doll, DRESS, 12016);
    put(doll, WING, 13005);
    await advance(0.3);
    expect(drawnIds(doll)).toEqual(before);
    load.mockRestore();
    const version = doll.getRefreshVersion();
    await advance(0.1);
    // The wings waited for the dress, so both changes arrive in one build and the version rises by
    // one, not two.
    expect(doll.getRefreshVersion()).toBe(version + 1);
    expect(drawnIds(doll)).toEqual(expect.arrayContaining([12016, 13005]));
    expect(spines(doll).every((spine) => spine.isLoaded())).toBe(true);
  });

  test('shows her parts in the order of the rig, and effects above them', async () => {
    const rig: { order: string[]; hands: string[] } = assets.get('rig/girl', 'json')!;
    const doll = addDoll(suit('星光加冕夜'));
    await advance(0.3);
    // Shortens each file name to its type and layer: `part/gloves/x/gripR` becomes `gloves/gripR`.
    // Nodes without a spine drop out.
    const layersOfParts = doll.nodeAvatarRoot.children.flatMap((node) => {
      const spine = (node as Node & { spine?: { spineData: Row<'spine_db'> } }).spine;
      return spine?.spineData.jsonFileName.replace(/^part\/(.*)\/.*\/(.*)/, '$1/$2') ?? [];
    });
    // she holds a wand in her right hand
    expect(layersOfParts).toEqual(expect.arrayContaining(['body/gripR', 'gloves/gripR']));
    // A gripping look is drawn in place of the ordinary resources, not on top of them.
    expect(layersOfParts).not.toContain('body/fore');
    const places = layersOfParts.map((name) => {
      const [type, layer] = name.split('/');
      // A grip layer is looked up under the hand entry of its type, whose place in the order it
      // takes. Other layers are looked up by their own name.
      const open = layer.startsWith('grip') && rig.hands.find((hand) => hand.startsWith(`${type}/`));
      return rig.order.indexOf(open || name);
    });
    // An empty or very short list would pass as sorted without proving anything.
    expect(places.length).toBeGreaterThan(15);
    expect(places).toEqual([...places].sort((a, b) => a - b));
    // `indexOf` gives -1 for a layer that the rig does not name, and at the front of the list that
    // would still look sorted.
    expect(places).not.toContain(-1);
    expect(layers(doll)).toEqual(['avatarRoot', 'avatarEffect', 'avatarRootCamera']);
    expect(doll.nodeAvatarEffect.childrenCount).toBeGreaterThan(0);
  });

  test('moves as one, whatever her parts did before and wherever they come from', async () => {
    // Counts the different pose stamps among the parts of one doll; 1 means that they all stand
    // alike.
    const poses = (doll: vAvatar) =>
      new Set(spines(doll).map((spine) => spine.getComponent(Skeleton)!.puppet.pose().stamp)).size;
    const first = addDoll(suit('星光加冕夜'));
    await advance(0.5);
    const second = addDoll(suit('星光加冕夜'));
    await advance(0.5);
    // Each doll is counted by herself. The second one began half a second later and need not match
    // the first.
    expect([first, second].map(poses)).toEqual([1, 1]);
    first.playMovs(['mov_3', 'mov_1']);
    await advance(0.4);
    expect(poses(first)).toBe(1);
    // The other parts are in the middle of a dance while the new dress has no movement yet, so
    // `wear` has to bring them all to one point.
    put(first, DRESS, 12002);
    await advance(0.1);
    expect(drawnIds(first)).toContain(12002);
    expect(poses(first)).toBe(1);
  });

  test('goes back to what her place has her do', async () => {
    const doll = addDoll([], { idle: ['mov_8', 'mov_9'] });
    const plays = () =>
      spines(doll).map((spine) => spine.getComponent(Skeleton)!.getCurrent(0)!.movement.name);
    await advance(0.5);
    expect(new Set(plays())).toEqual(new Set(['mov_8']));
    doll.playMovs(['mov_2', 'mov_1']);
    // The closing `mov_1` stands for her idle list, so she plays `mov_2` for 2 s, `mov_8` for 1.4
    // s, and 0.1 s later must be in `mov_9`.
    await advance(2 + 1.4 + 0.1);
    expect(new Set(plays())).toEqual(new Set(['mov_9']));
  });

  test('has every movement that the rig holds', async () => {
    const doll = addDoll();
    await advance(0.5);
    // The names are read from the rig's own description and not from the loaded skeletons, so a
    // movement that one part lacks shows up as a second value in the set.
    const { moves } = JSON.parse(readFileSync('content/doll/rig.json', 'utf8'));
    for (const name of Object.keys(moves)) {
      doll.playMovs(name);
      const played = spines(doll).map((spine) => spine.getComponent(Skeleton)!.getCurrent(0)?.movement.name);
      expect(new Set(played)).toEqual(new Set([name]));
    }
  });

  test('a second slot is mirrored, and only a whole pair has its effect', async () => {
    mgrCfg.get('cosmetic_part_type_db', SOCK).fixedPartCount = 2;
    const sock = mgrCfg.get('cosmetic_part_db', 18003);
    sock.effectResources = [
      { resType: ResourceType.PARTICLE, id: Object.keys(mgrCfg.getDb('particle_db')!)[0], posX: 5 },
    ];
    // The part now has a sprite ahead of its own resource, because `#home` places sprites
    // differently from other nodes when it mirrors them.
    sock.resources = [[ResourceType.SPRITE, '2d/icon/gold'], ...sock.resources];
    sock.resourceOffset = [12, 30];
    const doll = addDoll([18003]);
    await advance(0.3);
    const [first, second] = doll.allParts[SOCK]!.map(({ nodes }) => nodes.map((n) => [n.x, n.y, n.scaleX]));
    expect(first).toEqual([
      [12, 30, 1],
      [12, 30, 1],
    ]);
    // The mirrored sprite moves from x 12 to -12. The other node ignores the offset and stays at
    // 0, 0, with only its scale turned around.
    expect(second).toEqual([
      [-12, 30, -1],
      [0, 0, -1],
    ]);
    const [effect] = doll.getEffectsByPartType(SOCK)!;
    put(doll, DRESS, 12002);
    await advance(0.3);
    // The dress causes a new build of the clothes, but `refresh` passes over the socks, whose
    // finished part is the same.
    expect(doll.getEffectsByPartType(SOCK)).toEqual([effect]);
    sock.resourceOffset = [0, 8];
    doll.updatePartOffsetPos(18003);
    expect(doll.getPartByType(SOCK)!.nodes[0]!.y).toBe(8);
    doll.context.structAvatar.onCmd('CMD_AVATAR_PART_REMOVE', { partType: SOCK, index: 1 });
    doll.onCmd(REPLACE);
    await advance(0.3);
    expect([effect!.isValid, doll.getEffectsByPartType(SOCK)]).toEqual([false, undefined]);
    // One sock is still drawn, hence 255. A type that was never drawn has no entry, while one that
    // was taken off would have 0.
    expect([doll.getPartTypeOpacity(SOCK), doll.getPartTypeOpacity(NECKLACE)]).toEqual([255, undefined]);
  });

  test('an effect lies where its entry says, above all clothes; missing values have their defaults', async () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    const [id] = Object.keys(mgrCfg.getDb('particle_db')!);
    const resType = ResourceType.PARTICLE;
    // The entries cover a scale of 0, which counts as missing, an id that the particle table
    // lacks, and a `pos` object, which is not read and leaves its node at 0, 0.
    mgrCfg.get('cosmetic_part_db', 12002).effectResources = [
      { resType, id, order: 3, posX: 20, posY: 500, scaleX: 0, scaleY: -2, rotate: 15 },
      { resType, id: 'nobody' },
      { resType, id, order: -100, pos: { x: 9, y: 9 } } as never,
    ];
    const doll = addDoll();
    doll.setEffectEnabled(false);
    put(doll, DRESS, 12002);
    await advance(0.3);
    expect(doll.getEffectNodesByPartId(12002)).toBeUndefined();
    doll.setEffectEnabled(true);
    doll.refreshEffect();
    const nodes = doll.getEffectNodesByPartId(12002)!;
    // The order is added to 1000, with 0 where it is missing: 3 gives 1003, none gives 1000 and
    // -100 gives 900.
    expect(nodes.map((n) => [n.zIndex, n.x, n.y, n.scaleX, n.scaleY, n.angle])).toEqual([
      [1003, 20, 500, 1, -2, 15],
      [1000, 0, 0, 1, 1, 0],
      [900, 0, 0, 1, 1, 0],
    ]);
    // The unknown id still gets a node, an empty one, and causes the single warning.
    expect(nodes.map((n) => n.childrenCount)).toEqual([1, 0, 1]);
    expect(warn).toHaveBeenCalledOnce();
    warn.mockRestore();
  });

  test('with ENABLED_CHECK_MUTEX_TYPES off only the named slot is drawn anew', async () => {
    const doll = addDoll([13005]);
    await advance(0.3);
    const [wing] = doll.getResNodesByPartType(WING)!;
    const version = doll.getRefreshVersion();
    // The flag is shared by the whole program, so `finally` must restore it or later tests would
    // run without the check.
    Const.ENABLED_CHECK_MUTEX_TYPES = false;
    try {
      put(doll, DRESS, 12002, { partType: DRESS });
      // No time passes before this check: the slot is drawn within the command, and the version
      // stays because no full build takes place.
      expect(drawnIds(doll)).toEqual(expect.arrayContaining([12002, 13005]));
      expect([wing!.isValid, doll.getRefreshVersion()]).toEqual([true, version]);
      doll.context.structAvatar.onCmd('CMD_AVATAR_PART_REMOVE', { partType: WING });
      doll.onCmd(REPLACE, { partType: WING });
      expect({
        isValid: wing!.isValid,
        part: doll.getPartByType(WING),
        opacity: doll.getPartTypeOpacity(WING),
      }).toEqual({ isValid: false, part: undefined, opacity: 0 });
    } finally {
      Const.ENABLED_CHECK_MUTEX_TYPES = true;
    }
  });

  describe('the end of a dance is reported once', () => {
    // Seconds to go on waiting after the report, so that a second one would be noticed.
    const IDLE_LENGTH = 4;
    // `after` counts the seconds from the start of the dance to its report, and `doing` happens
    // 0.3 s into it. `mov_2` lasts 2 s. A dance of 2.4 s that takes its place at 0.3 moves the
    // report to 2.7. An inactive doll still reports at 2, since a timer measures the end and not
    // her skeleton.
    const CASES: Record<string, [after: number, doing: (doll: vAvatar) => void]> = {
      'when it has been danced': [2, () => {}],
      'when she has changed clothes meanwhile': [0.5, (doll) => put(doll, DRESS, 12002)],
      'when another dance has taken its place': [0.3 + 2.4, (doll) => doll.playMovs('mov_3')],
      'when she has gone': [0.3, (doll) => doll.destroy()],
      'when she is not to be seen': [2, (doll) => void (doll.active = false)],
    };
    test.each(Object.entries(CASES))('%s', async (_when, [after, doing]) => {
      const doll = addDoll();
      await advance(0.5);
      const done = vi.fn();
      doll.playMovs('mov_2', done);
      await advance(0.3);
      doing(doll);
      // With `after` at 2 this stops at 1.95, and the 0.1 s further down lead to 2.05, so the
      // report is caught between the two.
      await advance(after - 0.3 - 0.05);
      // The short cases may report as soon as `doing` has run, so nothing is said about them here.
      if (after > 1) expect(done).not.toHaveBeenCalled();
      await advance(0.1);
      expect(done).toHaveBeenCalledOnce();
      await advance(IDLE_LENGTH);
      expect(done).toHaveBeenCalledOnce();
    });

    test.each([
      ['without a movement', {}, []],
      ['when she holds still', { bDisableSpine: true }, ['mov_2']],
    ])('%s', async (_when, context, movs) => {
      const doll = addDoll([], context);
      await advance(0.5);
      const done = vi.fn();
      doll.playMovs(movs, done);
      // Even a dance of no length is reported through the timer, so the callback does not run
      // before `playMovs` has returned.
      expect(done).not.toHaveBeenCalled();
      await advance(0.1);
      expect(done).toHaveBeenCalledOnce();
      // With null the report comes inside the call: no time passes before the next check.
      doll.playMovs(null, done);
      expect(done).toHaveBeenCalledTimes(2);
    });

    test('when the last of several movements has been danced', async () => {
      const doll = addDoll();
      await advance(0.5);
      const done = vi.fn();
      doll.playMovs(['mov_2', 'mov_5'], done, true);
      // `mov_2` alone would be over after 2 s. Silence at 3.7 and a report by 3.9 show that both
      // lengths are added up.
      await advance(3.7);
      expect(done).not.toHaveBeenCalled();
      await advance(0.2);
      expect(done).toHaveBeenCalledOnce();
    });
  });

  test('is photographed without leaving her place', async () => {
    const doll = addDoll(suit('星光加冕夜'), { bAvatar3D: true });
    doll.scale = 0.4;
    // This doll was never asked to draw herself, so there is no picture to give, not even an empty
    // one.
    expect(new vAvatar({ structAvatar: new sAvatar() }).getAvatarRenderTexture()).toBeNull();
    await advance(0.3);
    const before = layers(doll);
    expect(doll.getAvatarRenderTexture(300, 450, 0.5)).toMatchObject({ width: 300, height: 450 });
    expect(doll.getAvatarRenderTexture()).toMatchObject({ width: 128, height: 128 });
    // `take` moves the figure into the studio and back, which must leave the order of the layers,
    // the parent and the scale as they were.
    expect([layers(doll), doll.nodeAvatarRoot.parent, doll.scale]).toEqual([before, doll, 0.4]);
    expect(doll.nodeAvatarRoot.is3D).toBe(true);
  });

  test('gives everything back when she goes', async () => {
    const doll = addDoll(suit('星光加冕夜'));
    await advance(0.3);
    const worn = spines(doll);
    doll.destroy();
    await advance(0.1);
    // The spines outlive the doll: they are out of the tree but not destroyed.
    expect(worn.every((spine) => spine.isValid && !spine.parent)).toBe(true);
  });
});

test('ten dolls in a list use small pictures; clothes that nobody shows any more leave memory', async () => {
  const { host } = await startGame();
  host.resize(576, 1024, 2);
  const parts = Object.values(mgrCfg.getDb('cosmetic_part_db')!) as Row<'cosmetic_part_db'>[];
  // Ids of the parts whose large picture is in memory at the moment of the call.
  const large = () =>
    parts
      .filter(({ icon }) => assets.isReady(`${icon.replace('2d/', '')}/large`, 'frame'))
      .map(({ id }) => id);
  const atFirst = large();

  const list = new Node('list');
  list.setContentSize(540, 900);
  const content = new Node('content');
  content.setContentSize(540, 0);
  Object.assign(content.addComponent(Layout), { direction: 'grid', columns: 2, resizeContainer: true });
  list.addChild(content);
  const suits = mgrCfg.getDbAndSortByField('suit_db', 'id').slice(0, 10);
  const dolls = suits.map(({ displayIds }) => {
    const cell = new Node('cell');
    cell.setContentSize(270, 360);
    const structAvatar = new sAvatar();
    structAvatar.fillByPartIds(displayIds);
    const doll = new vAvatar({ structAvatar });
    doll.scale = 0.38;
    cell.addChild(doll);
    content.addChild(cell);
    doll.refreshAll();
    return doll;
  });
  mgrDirector.getRunningSceneCanvas().addChild(list);
  const scroll = list.addComponent(ScrollView);
  scroll.content = content;
  await advance(0.5);
  // Ten cells in two columns make five rows of 360, which is 1800 in a list of 900. The lower
  // dolls come into view only by scrolling.
  scroll.scrollToEnd('bottom', 0.5);
  await advance(1);
  for (const [i, doll] of dolls.entries())
    expect(drawnIds(doll)).toEqual(expect.arrayContaining(suits[i]!.displayIds));
  const shown = new Set(suits.flatMap(({ displayIds }) => displayIds));
  // Large pictures that were there before the list, or that belong to the doll on the main screen,
  // say nothing about the list and are left out.
  expect(
    large().filter(
      (id) => shown.has(id) && !atFirst.includes(id) && !drawnIds(hud().viewAvatar).includes(id),
    ),
  ).toEqual([]);
  list.destroy();

  const { viewAvatar: her, structAvatar } = hud();
  for (const { id } of parts) {
    structAvatar.fillByPartIds([id]);
    her.onCmd(REPLACE);
    await advance(0.1);
  }
  expect(large()).toEqual(expect.arrayContaining(drawnIds(her)));
  // The first third was worn longest ago, so its large pictures must have made room for later
  // ones, except for what she still has on.
  const longAgo = parts.slice(0, parts.length / 3).map(({ id }) => id);
  expect(large().filter((id) => longAgo.includes(id) && !drawnIds(her).includes(id))).toEqual([]);
});

test('an outfit with more pictures than may lie unused in memory gets drawn', async () => {
  const { host } = await startGame();
  host.resize(390, 844, 3);
  await advance(1);
  const { atlases }: AssetList = JSON.parse(readFileSync('build/content/assets.json', 'utf8'));
  const pixels = ({ icon }: Row<'cosmetic_part_db'>): number => {
    const { width, height } = atlases[`${icon.replace('2d/', '')}/large`]!;
    return width * height;
  };
  const heaviest = new Map<CPartType, Row<'cosmetic_part_db'>>();
  // The first part of a type is compared with itself and is never larger, so the second condition
  // is what lets it in.
  for (const part of Object.values(mgrCfg.getDb('cosmetic_part_db')!) as Row<'cosmetic_part_db'>[])
    if (pixels(part) > pixels(heaviest.get(part.type) ?? part) || !heaviest.has(part.type))
      heaviest.set(part.type, part);
  const ids = [...heaviest.values()].map(({ id }) => id);

  let n = 0;
  // The answers are 0, 0.04, 0.08 and so on: each request takes longer than the one before, and
  // the first pictures must be kept until the last ones are there.
  useNetwork(() => 0.04 * n++);
  const { viewAvatar: her, structAvatar } = hud();
  structAvatar.fillByPartIds(ids);
  her.refreshAll();
  // Still within the 5 s of `Fitting.PATIENCE`, so what is drawn can't be a substitute.
  await advance(4);
  expect(drawnIds(her).sort()).toEqual(ids.sort());
});

describe('clothes that do not come', () => {
  const [UNIFORM, FIRST_SONG, WINGS] = [12002, 12036, 13005];
  let stalled: RegExp | null;
  // The pattern is read at each request, so a test can set `stalled` to null later and let further
  // requests through. Infinity means that the answer never comes.
  const fetchSome = () => useNetwork((url) => (stalled?.test(url) ? Infinity : 0));

  beforeEach(() => {
    stalled = /part\/dress\/firstsong/;
    vi.spyOn(console, 'warn').mockImplementation(() => {});
  });

  test('leave her in what she wore, with all that has come; later she puts them on', async () => {
    await startGame();
    fetchSome();
    const { viewAvatar: her } = hud();
    put(her, DRESS, UNIFORM);
    await advance(1);
    const changed = vi.fn();
    her.context.structAvatar.fillByPartIds([FIRST_SONG, WINGS], true);
    her.refreshAll(changed);
    // Her patience lasts 5 s: at 4.5 she still waits, and at 5.5 the wings are drawn together with
    // the uniform she already wore.
    await advance(4.5);
    expect(changed).not.toHaveBeenCalled();
    await advance(1);
    expect(drawnIds(her)).toEqual(expect.arrayContaining([UNIFORM, WINGS]));
    // other clothes do not wait for the missing dress again
    put(her, NECKLACE, 15001);
    // The dress keeps its old time in `#missing`, so its 5 s are over already and the necklace
    // does not start them again.
    await advance(0.5);
    expect(drawnIds(her)).toEqual(expect.arrayContaining([UNIFORM, WINGS, 15001]));
    stalled = null;
    // No command is given from here on; the dress has to be noticed and put on by itself once it
    // can load.
    await advance(20);
    expect(drawnIds(her)).toEqual(expect.arrayContaining([FIRST_SONG, WINGS, 15001]));
    // It ran after the build with the substitute and was dropped then, so the later build does not
    // call it again.
    expect(changed).toHaveBeenCalledOnce();
  });

  test('are replaced by her first ones when there is nothing else', async () => {
    const device = await startGame();
    hud().structAvatar.fillByPartIds([FIRST_SONG], true);
    mgrCosmetic.saveLastAvatar(hud().structAvatar);
    await advance(0.2);
    launchGame(leftBy(device));
    fetchSome();
    // Nothing has been drawn since the launch, so `#makeDo` finds no former dress and takes the
    // default, 12001, once the 5 s are over.
    await advance(9);
    expect(drawnIds(hud().viewAvatar)).toContain(12001);
  });

  test('hold up no screen, even if nothing of her comes', async () => {
    stalled = /part\//;
    launchGame();
    fetchSome();
    await advance(3);
    expect(hud().isOpenCompleted()).toBe(true);
    mgrDirector.warpDialogWithEffect('vHudDialog');
    await advance(9);
    // Without even the default parts `#makeDo` returns null and she stays undrawn, yet the dialog
    // has to count as open.
    expect([hud().isOpenCompleted(), drawnIds(hud().viewAvatar)]).toEqual([true, []]);
    stalled = null;
    await advance(20);
    expect(drawnIds(hud().viewAvatar)).toContain(12001);
  });
});
