/*
 * Checks the rules of BoxHunt with prepared random draws: what a spawn yields, how wishes follow
 * each other and what leaving a box costs.
 */
import { expect, test } from 'vitest';
import { startEngine } from '#harness/engine';
import { BoxHunt } from './BoxHunt';

const WANTED = 20001;
const OTHER = 20002;
const [BOMB, LARGE_BOMB] = [41, 42];

const begin = (draws: number[]): BoxHunt => {
  startEngine({ draws });
  const hunt = new BoxHunt({
    id: 1,
    gameTime: 60,
    displayGap: 1,
    displayTime: 2,
    correctRatio: 20,
    normalBoomRatio: 10,
    specialBoomRatio: 40,
    needItems: [WANTED, OTHER],
    displayItems: [12001, 12002],
  });
  // Set directly, since `wishNext` would use up a draw.
  hunt.curItemId = WANTED;
  return hunt;
};

// The first draw picks the box, the next ones are rolls from 1 to 100. A draw of 0.19 rolls 20 and
// just meets the ratio of 20; 0.2 rolls 21 and passes on to the bombs.
test.each([
  ['what she wants', [0, 0.19], { box: 1, itemId: WANTED }],
  ['a bomb', [0.99, 0.2, 0.09], { box: 9, itemId: BOMB }],
  ['a large bomb', [0.5, 0.2, 0.1, 0.39], { box: 5, itemId: LARGE_BOMB }],
  ['something else', [0, 0.2, 0.1, 0.4, 0.9], { box: 1, itemId: 12002 }],
])('random draws decide what looks out of a box: %s', (_what, draws, found) => {
  expect(begin(draws).spawn()).toEqual(found);
});

test('only bombs look out of several boxes at once, and a full box gets nothing new', () => {
  const hunt = begin([]);
  // Besides bombs there are only three different items, so at least six of the nine boxes end up
  // with bombs.
  const seen = Array.from({ length: 500 }, () => hunt.spawn()?.itemId ?? 0);
  const count = (itemId: number) => seen.filter((one) => one === itemId).length;
  expect([hunt.items.size, count(WANTED), count(0)]).toEqual([9, expect.any(Number), 500 - 9]);
  for (const itemId of [WANTED, 12001, 12002]) expect(count(itemId)).toBeLessThanOrEqual(1);
});

test('what she wants next looks out, too', () => {
  // Three rounds take three draws each: box, chance and next wish.
  const hunt = begin(Array(9).fill(0));
  const seen = [1, 2, 3].map(() => {
    const { box, itemId } = hunt.spawn()!;
    hunt.leave(box, true);
    hunt.wishNext();
    return itemId;
  });
  expect([seen, hunt.remainHeart]).toEqual([[WANTED, OTHER, WANTED], 3]);
});

// A heart is lost when wanting and tapping disagree.
test.each([
  [WANTED, true, 0],
  [WANTED, false, 1],
  [12001, true, 1],
  [12001, false, 0],
  [BOMB, true, 2],
  [LARGE_BOMB, false, 0],
])('item %i, tapped %s, costs %i hearts', (itemId, bTapped, lost) => {
  const hunt = begin([]);
  hunt.items.set(4, itemId);
  expect(hunt.leave(4, bTapped)).toEqual({ bWanted: itemId === WANTED, lost });
  expect([hunt.remainHeart, hunt.items.size]).toEqual([3 - lost, 0]);
});
