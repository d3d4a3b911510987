/*
 * Takes a title and a URL from its context, shows the title and hands the page loading to
 * openWebPage along with the tip label.
 */
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { SceneBase } from '#zuframework/view/SceneBase';
import { WebViewController } from '#zuframework/view/WebViewController';
import { withPrefab } from '#zuframework/view/withPrefab';
import { openWebPage } from './openWebPage';

/** A web page that fills the screen, above whatever has opened it. */
export class vWebScene extends withPrefab(SceneBase, 'scene/vWebScene', {
  CC_layoutWebView: WebViewController,
}) {
  /**
   * Only narrows the type. Without declare, a class field could overwrite the inherited context
   * with undefined.
   */
  declare context: Context & { title: string; url: string };

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { title, url } = this.context;
    this.labelTitle.string = title;
    openWebPage(this.layoutWebView, url, this.labelTip);
  }

  onTouchButtonClose(event: TouchLike): void {
    if (event.isClick()) this.destroy();
  }
}
