import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { WebViewController } from '#zuframework/view/WebViewController';
import { withPrefab } from '#zuframework/view/withPrefab';
import { openWebPage } from './openWebPage';

/** A web page over the game. */
export class vWebViewDialog extends withPrefab(DialogBase, 'dialog/vWebViewDialog', {
  CC_nodeWeb: WebViewController,
}) {
  declare context: Context & { title: string; url: string };

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.labelTitle.string = this.context.title;
  }

  /**
   * The browser draws the page above the whole game, so it opens once the dialog stands and closes before the dialog moves.
   */
  override onOpenDialogCompleted(): void {
    super.onOpenDialogCompleted();
    openWebPage(this.nodeWeb, this.context.url, this.labelTip);
  }

  override onCloseDialogStart(): void {
    super.onCloseDialogStart();
    this.nodeWeb?.open('');
  }
}
