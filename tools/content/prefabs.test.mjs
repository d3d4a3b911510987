/*
 * Tests the faults that check finds in a prefab and the paths that assetOf gives. Each case puts
 * its nodes below a root without a name and expects the exact list of messages, an empty one where
 * nothing is wrong.
 */
import { expect, test } from 'vitest';
import { assetOf, check } from './steps/prefabs.mjs';

const sprite = (frame) => [{ type: 'Sprite', spriteFrame: `frame:${frame}` }];

test.each([
  [
    'two nodes of one bound name',
    [{ name: 'CC_nodeA' }, { name: 'CC_nodeA' }],
    ['"CC_nodeA" stands 2 times'],
  ],
  ['two plain names', [{ name: 'a' }, { name: 'a' }], []],
  [
    'a node that nobody has',
    [{ components: [{ type: 'ScrollView', content: 'node:a' }] }],
    ['no node is named "a"'],
  ],
  ['a picture the kit lacks', [{ components: sprite('2d/ui/x') }], ['there is no picture "2d/ui/x"']],
  ['a picture that the asset check looks for', [{ components: sprite('2d/shop/x') }], []],
])('%s', (_, children, faults) => {
  // No frames are known here, so both pictures are missing, but only the one in "2d/ui" is
  // reported.
  expect(check({ children }, { frames: {} })).toEqual(faults);
});

test('views have a folder of their own; what stands on the 3D stage keeps its path', () => {
  expect(['dialog/vShopDialog', '3d/box/shu011'].map(assetOf)).toEqual([
    'view/dialog/vShopDialog',
    '3d/box/shu011',
  ]);
});
