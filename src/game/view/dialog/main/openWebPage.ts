import type { Label } from '#engine/ui/Label';
import type { WebViewController } from '#zuframework/view/WebViewController';

/** Opens safe addresses only. Without a page the text in its place says that there is nothing yet. */
export const openWebPage = (place: WebViewController, url: string, tip: Label): void => {
  if (!place.open(url)) tip.string = '这里还没有内容，过几天再来看看';
};
