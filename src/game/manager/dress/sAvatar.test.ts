/*
 * Puts parts on and takes them off an sAvatar by its commands and fill methods, and reads the
 * result as ids, slots or text. `rule` alters the live config rows, and the tests count on
 * startGame giving them back unaltered. Slot counts and default ids have to be set before an
 * outfit is made, since its constructor fills the slots from them.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { setChance } from '#engine/time/chance';
import { Const, CPartType } from '#game/Const';
import { startGame } from '#harness/game';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';
import { sAvatar } from './sAvatar';

const { HAIR, DRESS, WING, SHOE, SOCK, HAIR_DECO } = CPartType;

const [WAVE, TEE, SLIPPER] = [11002, 12001, 17001];
/**
 * 2afa is hair 11002, 2ee1 dress 12001 and 4269 shoes 17001. The body has no field in the text.
 */
const TEXT_OF_DEFAULT = '1|2afa|2ee1|||||4269|||';

const put = (avatar: sAvatar, partType: CPartType, partId: number, more = {}) =>
  avatar.onCmd('CMD_AVATAR_PART_REPLACE', { partType, partId, ...more });
const takeOff = (avatar: sAvatar, partType: CPartType, index = 0) =>
  avatar.onCmd('CMD_AVATAR_PART_REMOVE', { partType, index });

/** Changes the rules of some types before an outfit is made. */
const rule = (rows: Record<number, Partial<Row<'cosmetic_part_type_db'>>>) => {
  for (const [type, row] of Object.entries(rows))
    Object.assign(mgrCfg.get('cosmetic_part_type_db', type), row);
};

beforeEach(async () => {
  await startGame();
});

describe('an outfit as text', () => {
  test('a new outfit is the default one', () => {
    const avatar = new sAvatar();
    expect(avatar.serializeToText()).toBe(TEXT_OF_DEFAULT);
    // The dress leads although 10001 is lower; the others follow by id.
    expect(avatar.getUsedPartIds()).toEqual([TEE, 10001, WAVE, SLIPPER]);
    expect(avatar.allParts[WING]).toEqual([]);
  });

  test('offsets, single socks and excluded types come back as they were', () => {
    rule({
      [SOCK]: { fixedPartCount: 2, defaultId: 18001 },
      [WING]: { beforeAddRemoveTypes: [HAIR_DECO] },
      [HAIR_DECO]: { defaultId: 14001, beforeAddRemoveTypes: [WING] },
    });
    const avatar = new sAvatar();
    put(avatar, HAIR, 11001, { x: 12, y: -30 });
    put(avatar, SOCK, 18003, { index: 1, x: 17 });
    // The second sock keeps the type from being empty, so no default returns to slot 0 and the
    // text gets "@" before 4653.
    takeOff(avatar, SOCK, 0);
    // Takes off the default hair decoration, whose own rule names the wing, so it can't come back
    // while the wing is worn.
    put(avatar, WING, 13005);
    const text = avatar.serializeToText();
    expect(text).toBe('1|2af9,12,-30|2ee1|||32cd|@4653,17,0|4269|||');
    const copy = new sAvatar();
    copy.fillBySerializeText(text);
    // The hair decoration's field is empty and yields no command; the same exclusion rule leaves
    // it off in the copy too.
    expect(copy.allParts).toEqual(avatar.allParts);
    expect(copy.serializeToText()).toBe(text);
  });

  // The first two texts are rejected as a whole. The third has the right form, but "zz" is no
  // number and ffffff has no row, so each replacement is skipped and the defaults stay.
  test.each([
    ['1|2af9', 'too few fields'],
    ['2|2af9|||||||||', 'another version'],
    ['1|zz|ffffff||||||||', 'no such parts'],
  ])('%s gives the default outfit: %s', (text) => {
    const avatar = new sAvatar();
    // Worn beforehand to show that even an unreadable text resets the outfit.
    put(avatar, WING, 13005);
    avatar.fillBySerializeText(text);
    expect(avatar.serializeToText()).toBe(TEXT_OF_DEFAULT);
  });

  // Unlike an unreadable text, an empty one returns before the reset.
  test('an empty text changes nothing', () => {
    const avatar = new sAvatar();
    put(avatar, WING, 13005);
    avatar.fillBySerializeText('');
    expect(avatar.getPartId(WING)).toBe(13005);
  });
});

describe('exclusion and defaults', () => {
  test('an excluded type gets its default back at once, unless it excludes in return', () => {
    rule({ [DRESS]: { beforeAddRemoveTypes: [SHOE, WING] } });
    const avatar = new sAvatar();
    put(avatar, SHOE, 17005);
    put(avatar, WING, 13005);
    put(avatar, DRESS, 12002);
    // The shoes have a default and nothing worn blocks it; the wing has none and stays off.
    expect([avatar.getPartId(SHOE), avatar.getPartId(WING)]).toEqual([SLIPPER, undefined]);
    // Exclusions are read anew with each command, so this rule works on the existing outfit.
    rule({ [SHOE]: { beforeAddRemoveTypes: [DRESS] } });
    put(avatar, DRESS, 12003);
    expect(avatar.isEmptyPartType(SHOE)).toBe(true);
  });

  test('of two types that exclude each other the lower one gets its default first', () => {
    rule({ [DRESS]: { beforeAddRemoveTypes: [SHOE] }, [SHOE]: { beforeAddRemoveTypes: [DRESS] } });
    const avatar = new sAvatar();
    put(avatar, DRESS, 12002);
    // Both types are empty now. The dress is visited first and finds no shoes in its way; its
    // default then blocks that of the shoes.
    takeOff(avatar, DRESS);
    expect([avatar.getPartId(DRESS), avatar.getPartId(SHOE)]).toEqual([TEE, undefined]);
    put(avatar, SHOE, 17002);
    expect([avatar.getPartId(DRESS), avatar.getPartId(SHOE)]).toEqual([undefined, 17002]);
    // The dress wins again, although it was the shoes that were taken off: the order of the types
    // decides, not the last command.
    takeOff(avatar, SHOE);
    expect([avatar.getPartId(DRESS), avatar.getPartId(SHOE)]).toEqual([TEE, undefined]);
  });

  test('a type of two slots is empty when both are, and finished when both hold the same', () => {
    rule({ [SOCK]: { fixedPartCount: 2, defaultId: 18001 } });
    const avatar = new sAvatar();
    put(avatar, SOCK, 18003, { index: 1 });
    expect([avatar.getPartId(SOCK, 0), avatar.getPartId(SOCK, 1)]).toEqual([18001, 18003]);
    expect(avatar.getFinishedPartId(SOCK)).toBeUndefined();
    // Slot 1 still holds 18003, so slot 0 stays empty.
    takeOff(avatar, SOCK, 0);
    expect(avatar.isEmptyPartType(SOCK)).toBe(false);
    // With the last sock gone the default fills both slots, which is why the type is finished and
    // also empty when defaults don't count.
    takeOff(avatar, SOCK, 1);
    expect(avatar.getFinishedPartId(SOCK)).toBe(18001);
    expect(avatar.isEmptyPartType(SOCK, true)).toBe(true);
  });
});

test('with ENABLED_CHECK_MUTEX_TYPES off, each emptied slot gets its default back by itself', () => {
  rule({ [SOCK]: { fixedPartCount: 2, defaultId: 18001 }, [DRESS]: { beforeAddRemoveTypes: [WING] } });
  const avatar = new sAvatar();
  avatar.fillByPartIds([18003]);
  // wearDefaults now does nothing, and the remove command itself puts the default into the slot it
  // emptied, though slot 0 is still filled.
  Const.ENABLED_CHECK_MUTEX_TYPES = false;
  try {
    takeOff(avatar, SOCK, 1);
    expect([avatar.getPartId(SOCK, 0), avatar.getPartId(SOCK, 1)]).toEqual([18003, 18001]);
  } finally {
    // Const is shared, so a failed check must not leave the switch off for later tests.
    Const.ENABLED_CHECK_MUTEX_TYPES = true;
  }
});

test('getUsedPartIds names the dress first, the wing last and a pair once', () => {
  rule({ [SHOE]: { fixedPartCount: 2 } });
  const avatar = new sAvatar();
  // 999999 has no row and is skipped; 17002 goes into both shoe slots.
  avatar.fillByPartIds([13005, 17002, 11003, 12002, 999999]);
  expect(avatar.getUsedPartIds()).toEqual([12002, 10001, 11003, 17002, 13005]);
  mgrCfg.get('cosmetic_part_db', 11003).bIgnoreInGrade = true;
  expect(avatar.getUsedPartIds()).not.toContain(11003);
  expect(avatar.getUsedPartIds(true)).toContain(11003);
});

test('removeUnownPart takes off what she does not own', () => {
  const avatar = new sAvatar();
  avatar.fillByPartIds([12002, 13005]);
  mgrPlayer.addItemAmount(13005, 1);
  // Refills from the defaults with owned parts only, so the default dress returns without being
  // owned.
  avatar.removeUnownPart();
  expect([avatar.getPartId(DRESS), avatar.getPartId(WING)]).toEqual([TEE, 13005]);
});

test('the weight of an outfit is its mean level, weighted by the types and rounded up', () => {
  const avatar = new sAvatar();
  avatar.fillByPartIds([12016]);
  // dress 5 x 30, hair 1 x 15, shoes 1 x 10, of 100
  expect(avatar.calcWeight()).toBe(35);
  mgrCfg.forDb('cosmetic_part_type_db', (_type, row) => {
    row.pvpWeight = 0;
  });
  // With no weights at all the result is 0 instead of a division by zero.
  expect(avatar.calcWeight()).toBe(0);
});

test('getPartDatas leaves out the default parts', () => {
  const avatar = new sAvatar();
  expect(avatar.getPartDatas()).toEqual([]);
  avatar.fillByPartIds([12002, 11003, 13005]);
  expect(avatar.getPartDatas()).toEqual([12002, 11003, 13005]);
});

test('a random outfit has parts of the types and levels that were asked for', () => {
  const avatar = new sAvatar();
  // A high roll fails the chance of an optional type, a roll of 0 passes it and picks the first
  // fitting part.
  setChance(() => 0.99);
  avatar._specialTypeFillRandom([WING]);
  expect(avatar.isEmptyPartType(WING)).toBe(true);
  setChance(() => 0);
  avatar._specialTypeFillRandom([WING]);
  expect([avatar.getPartId(WING), avatar.getPartId(SHOE)]).toEqual([13001, SLIPPER]);
  // No shoes reach level 9, so none are drawn and the default ones stay.
  avatar._specialTypeLevelFillRandom({ [DRESS]: 4, [WING]: 5, [SHOE]: 9 });
  expect([avatar.getPartId(DRESS), avatar.getPartId(WING)]).toEqual([12011, 13014]);
  expect(avatar.getPartId(SHOE)).toBe(SLIPPER);
  // null returns before the reset, so the wing from the last call is still there.
  avatar._specialTypeLevelFillRandom(null);
  expect(avatar.getPartId(WING)).toBe(13014);
});
