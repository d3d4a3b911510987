import type { DialogBase } from '#zuframework/view/DialogBase';
import { mgrDirector } from '../mgrDirector';
import { mgrPlayer } from '../mgrPlayer';

/** Asks for the player's name before others see her. `go` runs afterwards, even if she has not given one. */
export const nameFirst = (screen: DialogBase, go: () => void): void => {
  // a warp to another screen closes all dialogs, the question included: then there is nowhere to go on from
  const goOn = () => !screen.bClosing && go();
  if (mgrPlayer.getName()) go();
  else mgrDirector.warpDialogWithSmallEffect('vInputNameDialog', { fOnDialogClose: goOn });
};
