import { beforeEach, describe, expect, test } from 'vitest';
import { advance, startGame, tap } from '../../../../test/harness/game';
import { nodesNamed } from '../../../engine/input/reach';
import { Node } from '../../../engine/scene/Node';
import { Label } from '../../../engine/ui/Label';
import type { GuideStep } from './guide/steps';
import { mgrCfg } from './mgrCfg';
import { mgrDirector } from './mgrDirector';
import { mgrGuide } from './mgrGuide';
import { mgrRecord } from './mgrRecord';

const tipText = () => nodesNamed('CC_labelContent')[0]?.getComponent(Label)?.string ?? '';
const at = () => [mgrGuide.activeGuideId, mgrGuide.activeGuideStep];
const ANYWHERE = { x: 288, y: 600 };

describe('the first guide', () => {
  const newPlayer = async (storage?: Record<string, string>) => {
    const device = await startGame({ guide: true, storage });
    await advance(2);
    return device;
  };

  test('leads a new player through three steps, once', async () => {
    const { storage } = await newPlayer();
    expect([at(), mgrGuide.isGuiding()]).toEqual([['1', 0], true]);
    expect(tipText()).toContain('咕咕');
    await tap(ANYWHERE);
    await advance(0.5);
    expect(at()).toEqual(['1', 1]);
    expect(nodesNamed('guide_click')).toHaveLength(1);
    // nothing else answers
    await expect(tap('CC_buttonSetting')).rejects.toThrow("can't be touched");
    await tap(ANYWHERE);
    expect(at()).toEqual(['1', 1]);
    await tap('CC_buttonDailyQuest');
    await advance(0.5);
    expect([at(), tipText().slice(0, 2)]).toEqual([['1', 2], '真棒']);
    await tap(ANYWHERE);
    await advance(0.5);
    expect([mgrGuide.isGuiding(), mgrGuide.isGuided(1), nodesNamed('vGuideView')]).toEqual([false, true, []]);
    await tap('CC_buttonSetting');

    await newPlayer(Object.fromEntries(storage.texts));
    expect([mgrGuide.isGuiding(), mgrGuide.isGuided(1)]).toEqual([false, true]);
  });
});
