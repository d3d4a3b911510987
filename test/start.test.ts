import { expect, test } from 'vitest';
import { nodesNamed } from '../src/engine/input/reach';
import { startGame } from './harness/game';

test('the game goes from its first script to the main screen', async () => {
  await startGame();
  expect(nodesNamed('vHudDialog')).toHaveLength(1);
  expect(nodesNamed('vLoadingDialog')).toHaveLength(0);
});
