import { expect, test } from 'vitest';
import { startGame } from '../../../../../test/harness/game';
import { world } from '../../../../engine/scene/world';

test('x', async () => {
  await startGame();
  const walk = (n: any, d: string): void => {
    if (d.length > 16) return;
    console.log(d, n.constructor.name, n.name, n.active, n.opacity, n.worldMatrix(), n.children.length);
    for (const c of n.children) walk(c, d + ' ');
  };
  walk(world.scene!.find('Stage3DRoot/Stage3DRootContent/CC_nodeAvatar3D'), ' ');
});
