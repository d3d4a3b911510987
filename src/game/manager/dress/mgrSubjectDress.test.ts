/*
 * Fills a tag with saved outfits up to its limit, then provokes a duplicate, an overflow and a
 * deletion, and compares the lists before and after a restart on the same device. Each step of
 * that first test builds on the list left by the one before, so their order matters. The second
 * test writes malformed data through mgrRecord and has loadRecord repair it.
 */
import { expect, test } from 'vitest';
import { systemEvents } from '#engine/events';
import { advance, startGame } from '#harness/game';
import { startAgain } from '#harness/player';
import { mgrCfg } from '../core/mgrCfg';
import { mgrRecord } from '../core/mgrRecord';
import { MAX_SAVE_SUIT_COUNT, mgrSubjectDress } from './mgrSubjectDress';
import { sAvatar } from './sAvatar';

const TAG = 1;
const OTHER_TAG = 2;

const dresses = (): number[] =>
  Object.values(mgrCfg.getDb('cosmetic_part_db')!)
    .filter(({ type }) => type === 12)
    .map(({ id }) => id);

const dressed = (partId: number): sAvatar => {
  const avatar = new sAvatar();
  avatar.fillByPartIds([partId]);
  return avatar;
};

const texts = (tag: number): string[] => mgrSubjectDress.getSubjectDressArr(tag).map((e) => e.avatarStr);

test('saved outfits: no duplicates in a tag, the oldest makes room, and all survive a restart', async () => {
  const device = await startGame();
  const removed: string[] = [];
  systemEvents.on('MSG_SUBJECT_DRESS_REMOVED', ({ avatarStr }) => removed.push(avatarStr));
  // One id more than a tag has places, so that the last one has to push out the first.
  const ids = dresses().slice(0, MAX_SAVE_SUIT_COUNT + 1);
  expect(ids).toHaveLength(MAX_SAVE_SUIT_COUNT + 1);
  expect([mgrSubjectDress.getLeftEmptyCaseCount(TAG), mgrSubjectDress.getSubjectDressCount()]).toEqual([
    20, 0,
  ]);

  for (const id of ids.slice(0, -1)) {
    expect(mgrSubjectDress.addDressAvatar(TAG, dressed(id))).toEqual({ bSuccess: true, tip: '保存成功啦' });
    // Moves the clock between two saves, because loadRecord sorts by addTime and the order is
    // compared again after the restart.
    await advance(0.1);
  }
  const first = dressed(ids[0]!);
  expect(mgrSubjectDress.addDressAvatar(TAG, first)).toEqual({ bSuccess: false, tip: '已有相同的装扮啦' });
  // Duplicates are looked for within one tag only, so another tag takes the same outfit.
  expect(mgrSubjectDress.addDressAvatar(OTHER_TAG, first).bSuccess).toBe(true);
  expect(texts(TAG)).toContain(first.serializeToText());

  // The list holds 20 entries, so its last one, ids[0], goes and ids[20] down to ids[1] remain.
  mgrSubjectDress.addDressAvatar(TAG, dressed(ids.at(-1)!));
  const saved = ids
    .slice(1)
    .reverse()
    .map((id) => dressed(id).serializeToText());
  expect(texts(TAG)).toEqual(saved);

  // Now both tags hold ids[5]. A deletion stops at the first tag that has the text, and integer
  // keys are walked in ascending order, so TAG loses it and OTHER_TAG keeps its two.
  mgrSubjectDress.addDressAvatar(OTHER_TAG, dressed(ids[5]!));
  for (const text of [dressed(ids[5]!).serializeToText(), 'nobody wears this'])
    mgrSubjectDress.deleteRecordByAvatarStr(text);
  const left = saved.filter((text) => text !== dressed(ids[5]!).serializeToText());
  // One text only: neither the outfit pushed out earlier nor the unknown text sends this message.
  expect(removed).toEqual([dressed(ids[5]!).serializeToText()]);

  await advance(1);
  await startAgain(device);
  expect(texts(TAG)).toEqual(left);
  expect(texts(OTHER_TAG)).toHaveLength(2);
  // TAG has 20 - 1 = 19 outfits, which leaves 1 place; with the 2 of OTHER_TAG that makes 21.
  expect([mgrSubjectDress.getLeftEmptyCaseCount(TAG), mgrSubjectDress.getSubjectDressCount()]).toEqual([
    1, 21,
  ]);
});

test('readable outfits of a damaged save are kept', async () => {
  await startGame();
  const [old, young] = [
    { addTime: 1, avatarStr: 'a' },
    { addTime: 2, avatarStr: 'b' },
  ];
  // Three kinds of damage: a null among the entries, an object in place of a list, and null in
  // place of a list.
  mgrRecord.setData('subject_dress', { subjectDressDict: { 1: [null, old, young], 2: { x: old }, 3: null } });
  mgrSubjectDress.loadRecord();
  expect(mgrSubjectDress.subjectDressDict).toEqual({ 1: [young, old], 2: [old], 3: [] });
  mgrRecord.setData('subject_dress', { subjectDressDict: null });
  mgrSubjectDress.loadRecord();
  expect(mgrSubjectDress.getAllSubjectDressArr()).toEqual([]);
});
