import { systemEvents } from '#engine/events';
import { Const, type ResolutionRange } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';

const PAPER = 'without-paper';

/** The page lays paper over all that is wider than the game. Headless there is none. */
const showPaper = (bShown: boolean): void => {
  const page = globalThis.document;
  page?.getElementById(PAPER)?.remove();
  if (!page || bShown) return;
  const style = page.createElement('style');
  style.id = PAPER;
  style.textContent = 'body::before, body::after { display: none !important }';
  page.head.append(style);
};

const onDialog = ({ viewName }: { viewName?: string }): void => {
  if (viewName !== mgrDirector.HOME) return;
  systemEvents.off('MSG_DIALOG_ONLOAD', onDialog);
  mgrDirector.refreshCurrentSceneSize(Const.RESOLUTION_RANGE);
  showPaper(true);
};

/** Gives the canvas another size, until the main screen opens again in whatever way. */
export const keepSizeUntilHome = (range: ResolutionRange): void => {
  mgrDirector.refreshCurrentSceneSize(range);
  showPaper(false);
  systemEvents.off('MSG_DIALOG_ONLOAD', onDialog);
  systemEvents.on('MSG_DIALOG_ONLOAD', onDialog);
};
