/*
 * Tests mgrCosmetic in a running game: the content tables, the saved outfit with its lent parts,
 * scores, preloading and the return of pooled nodes. Each test begins with startGame, since many
 * of them change table rows or the player's items. Passing the device to startAgain shows what
 * survives a restart, and advance moves the time on which loading and its limit depend.
 */
import { readFileSync } from 'node:fs';
import { describe, expect, test, vi } from 'vitest';
import { frameFromPixels, RGBA8888 } from '#engine/assets/pixels';
import { CPartType, ResourceType } from '#game/Const';
import { advance, startGame } from '#harness/game';
import { startAgain } from '#harness/player';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrDirector } from '../core/mgrDirector';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrPool } from '../core/mgrPool';
import type { EffectEntry } from './cosmetic/effectLayout';
import { mgrCosmetic } from './mgrCosmetic';
import { sAvatar } from './sAvatar';

const TEST_PART = 12999;
/**
 * Replaces the whole row, so points from an earlier call in the same test are gone.
 */
const addPart = (more: Partial<Row<'cosmetic_part_db'>>) => {
  const row = { id: TEST_PART, type: 12, level: 1, resources: [], ...more };
  mgrCfg.getDb('cosmetic_part_db')![TEST_PART] = row as unknown as Row<'cosmetic_part_db'>;
};

test('the tables agree with the art: every part has its place, its layers and its pictures', async () => {
  await startGame();
  mgrCfg.forDb('cosmetic_part_db', (id, part) => {
    // Each resource needs a layer of its own, hence equal lengths.
    expect(part.resources.length, id).toBe(part.typeData.orders.length);
    expect(
      part.topSubjectIds.every((tag: number) => part[tag] > 0),
      id,
    ).toBe(true);
    for (const [, spine] of part.resources)
      if (spine)
        expect(mgrCfg.get('spine_db', spine), spine).toMatchObject({ mov_1: 'mov_1', mov_5: 'mov_5' });
  });
  mgrCfg.forDb('suit_db', (id, suit) => {
    const avatar = new sAvatar();
    avatar.fillByPartIds(suit.displayIds);
    // The doll may wear more than the suit names, but no part of a suit may push out another one.
    expect(avatar.getUsedPartIds(), id).toEqual(expect.arrayContaining(suit.displayIds));
  });
  for (const [part, effects] of Object.entries<EffectEntry[]>(
    mgrCfg.getFileData('cfg/cpart/cpart_effect_layout.json'),
  )) {
    // Compares identity: the row has to hold the very array from the layout file, not a copy.
    expect(mgrCfg.get('cosmetic_part_db', part).effectResources, part).toBe(effects);
    for (const { id } of effects) expect(mgrCfg.get('particle_db', id), id).toBeTruthy();
  }
});

describe('the outfit of the player', () => {
  test('is the default one at first, and the last saved one after a restart', async () => {
    const device = await startGame();
    // Clears the text so that getLastAvatar has to build the default outfit. The two checks around
    // that call show that it stores the text as well.
    mgrCosmetic.lastAvatarText = '';
    expect(mgrCosmetic.getLastAvatarStr()).toBe('');
    const avatar = mgrCosmetic.getLastAvatar();
    expect(mgrCosmetic.getLastAvatarStr()).toBe(new sAvatar().serializeToText());
    mgrPlayer._setItemAmount(10003, 1);
    avatar.fillByPartIds([12003, 13005, 10003]);
    mgrCosmetic.saveLastAvatar(avatar);
    await advance(0.2);
    await startAgain(device);
    expect(mgrCosmetic.getLastAvatar().allParts).toEqual(avatar.allParts);
  });

  test('loses what was only lent, unless it has become hers', async () => {
    await startGame();
    const avatar = mgrCosmetic.getLastAvatar();
    avatar.fillByPartIds([12003, 13005], true);
    mgrCosmetic.saveLastAvatar(avatar);
    // Both parts were lent, but this one is owned by the time they go back, so only 12003 is taken
    // off.
    mgrPlayer._setItemAmount(13005, 1);
    expect(mgrCosmetic.giveBackLent()).toBe(true);
    expect([12003, 13005].map((id) => mgrCosmetic.getLastAvatar().isPartUsed(id))).toEqual([false, true]);
  });

  test('has a lent face, too, until that goes back', async () => {
    const device = await startGame();
    mgrPlayer._setItemAmount(10003, 1);
    const face = () => mgrCosmetic.getLastAvatar().getPartId(CPartType.BODY);
    const avatar = mgrCosmetic.getLastAvatar();
    // Both faces are put on as lent, but only 10003 is owned. It therefore remains as her own face
    // underneath when 10002 goes back.
    for (const id of [10003, 10002]) {
      avatar.fillByPartIds([id], true);
      mgrCosmetic.saveLastAvatar(avatar);
    }
    await startAgain(device);
    // The array is evaluated from left to right: the face before, the giving back, the face after.
    expect([face(), mgrCosmetic.giveBackLent(), face()]).toEqual([10002, true, 10003]);
  });

  test('goes back once, also when an older save holds it as her own', async () => {
    const device = await startGame();
    const avatar = mgrCosmetic.getLastAvatar();
    avatar.fillByPartIds([12003], true);
    mgrCosmetic.saveLastAvatar(avatar);
    // An empty text here imitates a save that holds only the outfit as worn. What was lent then
    // has to be found without it.
    mgrCosmetic.ownAvatarText = '';
    mgrCosmetic.saveRecord();
    await startAgain(device);
    expect([mgrCosmetic.giveBackLent(), mgrCosmetic.giveBackLent()]).toEqual([true, false]);
  });

  test('keeps its picture', async () => {
    const device = await startGame();
    expect(mgrCosmetic.getAvatarSpriteFrame()).toBeNull();
    // 2 × 2 pixels of 4 bytes each make the 16 bytes.
    const { texture } = frameFromPixels(new Uint8Array(16).fill(200), RGBA8888, 2, 2);
    mgrCosmetic.setAvatarSpriteFrameByRenderTexture(texture);
    await startAgain(device);
    expect(mgrCosmetic.getAvatarSpriteFrame()?.size).toEqual({ width: 2, height: 2 });
  });
});

describe('scores', () => {
  test('a part scores the average of its tags; an outfit is rounded down at the end', async () => {
    await startGame();
    addPart({ 2: 40, 3: 60, 4: 30 });
    const score = (...tags: (number | string)[]) => mgrCosmetic.calcPartScore(tags, TEST_PART);
    // The first call skips the missing tag 1: (40 + 60) / 2 = 50. In the second a repeated tag
    // counts twice: (60 + 60 + 30) / 3 = 50.
    expect([score(1, 2, 3), score('3', '3', '4'), score(1), score()]).toEqual([50, 50, 0, 0]);
    addPart({ 1: 33.55 });
    // 33.55 + 33.55 = 67.1 gives 67, where rounding each part first would give 66. The unknown id
    // adds 0.
    expect(mgrCosmetic.calcPartsTotalScore([1], [TEST_PART, TEST_PART, 999999])).toBe(67);
    addPart({ 1: 33.55, bIgnoreInGrade: true });
    expect(score(1)).toBe(0);
  });

  test('a grade is weighted by the part types that count in the stage', async () => {
    await startGame();
    // Tag 2 gets 0 points, which counts as not having the tag, so a part's score is its points for
    // tag 1 and not half of them.
    for (const [id, score] of [
      [12002, 60],
      [11003, 31],
      [17001, 5],
    ])
      Object.assign(mgrCfg.get('cosmetic_part_db', id!), { 1: score, 2: 0, topSubjectIds: [1, 2] });
    // Wearing a dress now takes socks out of the rating, although the stage below requires them
    // with a weight of 9.
    mgrCfg.get('cosmetic_part_type_db', CPartType.DRESS).beforeAddRemoveTypes = [CPartType.SOCK];
    const avatar = new sAvatar();
    avatar.fillByPartIds([12002, 11003]);
    const gradeWeights = {
      [CPartType.HAIR]: { weight: 1 },
      [CPartType.DRESS]: { weight: 2 },
      [CPartType.WING]: { weight: 1, bRequired: true },
      [CPartType.DECOR_BELT]: { weight: 9 },
      [CPartType.SOCK]: { weight: 9, bRequired: true },
    };
    const stage = { gradeIds: [1, 2], gradeWeights, scoreOffset: 3 };
    // Hair gives 31 × 1 and the dress 60 × 2, together 151. The missing wings are required, so
    // they add their weight with 0 points, and the weights come to 4. The missing belt is optional
    // and is skipped. 151 / 4 is rounded down to 37, and the offset of 3 makes 40.
    expect(mgrCosmetic.calcGrade(stage as never, avatar)).toMatchObject({
      grade: 40,
      totalScore: 151,
      totalWeight: 4,
    });
    // A stage without weights has a total weight of 0, which must give 0 instead of a division by
    // zero.
    expect(mgrCosmetic.calcGrade({} as never, avatar).grade).toBe(0);
  });

  test('the tested outfits pass their stages', async () => {
    await startGame();
    // The stage file names parts by their pictures, so the ids are looked up by icon without its
    // folder.
    const ids = new Map<string, number>();
    mgrCfg.forDb('cosmetic_part_db', (_id, { id, icon }) => {
      ids.set(icon.replace('2d/part/', ''), id);
    });
    const tags = new Map(
      mgrCfg.getDbAndSortByField('cosmetic_subject_tag_db', 'id').map(({ id, name }) => [name, id]),
    );
    const chapters: { stages: any[] }[] = JSON.parse(readFileSync('content/stages/stages.json', 'utf8'));
    for (const stage of chapters.flatMap((chapter) => chapter.stages)) {
      const avatar = new sAvatar();
      avatar.fillByPartIds(stage.outfit.map((name: string) => ids.get(name)));
      const asked = stage.tags.map((name: string) => tags.get(name));
      // Scores what the doll really wears, so a part that was displaced while dressing can't help
      // to reach the target.
      const score = mgrCosmetic.calcPartsTotalScore(asked, avatar.getUsedPartIds());
      expect(score, stage.name).toBeGreaterThanOrEqual(stage.target);
    }
  });
});

describe('preloading', () => {
  test('all callbacks run once, the newest first, even if one of them throws', async () => {
    await startGame();
    const told: string[] = [];
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    // This call starts the loading. The next two find the part under way and only join its waiting
    // list.
    mgrCosmetic.preloadPartResources(12016, (id) => told.push(`first ${id}`));
    mgrCosmetic.preloadPartResources(12016, () => {
      throw Error('on purpose');
    });
    mgrCosmetic.preloadPartResources(12016, (id) => told.push(`last ${id}`));
    expect(mgrCosmetic.isPreloadedPart(12016)).toBe(false);
    expect(told).toEqual([]);
    await advance(0.2);
    // The callback in the middle threw; its error was caught and logged, so the oldest one was
    // still told.
    expect(told).toEqual(['last 12016', 'first 12016']);
    expect(warn).toHaveBeenCalledOnce();
    warn.mockRestore();
    // Once loaded, the skeleton waits in the pool for the first node that needs it.
    expect(mgrPool.contain('spine', '12016_front')).toBe(true);
    expect(mgrCosmetic.getResourceLoadedPartIdArrByPartType(CPartType.DRESS)).toContain(12016);
    expect(mgrCosmetic.getResourceLoadedPartIdArrByPartType(CPartType.NECKLACE)).toEqual([]);
  });

  // With no resources there is nothing to wait for, an entry of type 0 is filtered out, and a
  // skeleton that the pool can't supply is marked as loaded at once.
  test.each([
    ['without resources', { resources: [] }],
    ['with empty ones', { resources: [[0, '']] }],
    ['with a skeleton that is in no table', { resources: [[ResourceType.SPINE, 'nobody']] }],
  ])('a part %s counts as loaded', async (_what, row) => {
    await startGame();
    addPart(row as Row<'cosmetic_part_db'>);
    mgrCosmetic.preloadPartResources(TEST_PART);
    expect(mgrCosmetic.isPreloadedPart(TEST_PART)).toBe(true);
  });

  // Neither answer reports a loaded picture. The thrown error is caught when the loading starts,
  // so in both cases the time limit ends the wait.
  test.each([
    ['never comes', () => {}],
    [
      'can’t even be asked for',
      () => {
        throw Error('on purpose');
      },
    ],
  ])('a picture that %s is waited for 2 seconds', async (_what, answer) => {
    await startGame();
    addPart({ resources: [[ResourceType.SPRITE, '2d/never']] });
    const load = vi.spyOn(mgrDirector, 'loadRes').mockImplementation(answer);
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    const told = vi.fn();
    mgrCosmetic.preloadPartResources(TEST_PART, told);
    await advance(1.9);
    expect(told).not.toHaveBeenCalled();
    // 1.9 + 0.2 = 2.1 seconds, just past the limit of 2.
    await advance(0.2);
    expect(told).toHaveBeenCalledOnce();
    load.mockRestore();
    warn.mockRestore();
  });
});

test('resource nodes return what they took from the pools', async () => {
  await startGame();
  const node = mgrCosmetic.createResNode(ResourceType.SPINE, '12016_front');
  // Taken out before the node is removed, to check below that the pool hands out this same
  // skeleton again.
  const { spine } = node;
  await advance(0.1);
  expect(spine!.isLoaded()).toBe(true);
  mgrCosmetic.removeResNode(node);
  expect([node.isValid, mgrPool.get('spine', '12016_front') === spine]).toEqual([false, true]);
  expect(mgrCosmetic.createResNode(0, '').children).toEqual([]);
});
