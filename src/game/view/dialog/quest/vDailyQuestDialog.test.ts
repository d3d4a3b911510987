import { expect, test } from 'vitest';
import { advance, startGame, tap } from '../../../../../test/harness/game';
import type { DialogBase } from '../../../../zuframework/view/DialogBase';
import { mgrCfg } from '../../../manager/core/mgrCfg';
import { mgrDirector } from '../../../manager/core/mgrDirector';
import { mgrStage } from '../../../manager/dress/mgrStage';
import type { StageScriptBase } from '../../../struct/dress/StageScriptBase';
import type { vPreviewDialog } from '../dress/vPreviewDialog';

test('after a result the main screen leads on to the next stage', async () => {
  await startGame();
  mgrStage.finishStage(1, 99);
  const script: StageScriptBase = mgrCfg.get('stage_db', 1, 'script');
  script.onResultSceneFinished(null as unknown as DialogBase);
  await advance(4);
  await tap('vDailyQuestDialog/CC_nodeNext/CC_buttonGo');
  await advance(1);
  const preview = mgrDirector.getRunningSceneCanvas().find('root_vPreviewDialog/vPreviewDialog');
  expect((preview as vPreviewDialog).labelTitle.string).toBe('鸽子也要买票');
});
