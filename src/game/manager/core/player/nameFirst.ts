import type { DialogBase } from '#zuframework/view/DialogBase';
import { mgrDirector } from '../mgrDirector';
import { mgrPlayer } from '../mgrPlayer';

/** Where others see the player she needs a name; whatever she answers, the way from that screen goes on. */
export const nameFirst = (screen: DialogBase, go: () => void): void => {
  // on the way to another screen all dialogs close, this one's question too
  const goOn = () => !screen.bClosing && go();
  if (mgrPlayer.getName()) go();
  else mgrDirector.warpDialogWithSmallEffect('vInputNameDialog', { fOnDialogClose: goOn });
};
