/*
 * Checks how a comment wraps by building views with names and texts of chosen lengths and working
 * out the number of lines from their height. It also covers the limit of ten lines and emoji made
 * of several code points.
 */
import { expect, test } from 'vitest';
import { Label } from '#engine/ui/Label';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { advance, startGame } from '#harness/game';

test('a comment is as high as its lines, of which there are ten at most', async () => {
  await startGame();
  const countLines = async (name: number, length: number, sign = '字') => {
    const comment = mgrDirector.createView('vPvpPlayerCommentNode')!;
    mgrDirector.topDialog()!.addChild(comment);
    comment.setContextData({
      name: '名'.repeat(name),
      bSelf: false,
      commentStr: sign.repeat(length),
      serialNumber: 1,
      fOnLoadedHandler: () => {},
    });
    await advance(0.2);
    expect(comment.nodeBg.height).toBe(comment.height);
    // an emoji is never cut in two
    const { text } = comment.nodeStartHolder.getComponent(Label)!.spans!.at(-1)!;
    // Whole signs are taken out of the last span; a piece of a broken emoji would be left over.
    expect(text.replaceAll(sign, '')).toBe('');
    // One line is 38 high and each further one adds 24, so a height of 62 means two.
    return (comment.height - 38) / 24 + 1;
  };
  // eleven signs stand in a line, and the name with its colon in the first one
  expect(await countLines(3, 7)).toBe(1);
  // Three for the name, one for the colon and eight signs make twelve, one too many for a line.
  expect(await countLines(3, 8)).toBe(2);
  expect(await countLines(3, 30)).toBe(4);
  expect(await countLines(10, 12)).toBe(3);
  // With name and colon 204 signs, enough for 19 lines, so the limit applies.
  expect(await countLines(3, 200)).toBe(10);
  expect(await countLines(3, 200, '👨‍👩‍👧')).toBe(10);
});
