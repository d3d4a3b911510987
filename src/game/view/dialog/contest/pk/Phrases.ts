/*
 * Lets the player pick a ready phrase and sends it as a comment. Opening the list through `toggle`
 * draws a new offer, `#choose` remembers one phrase and closes the list, and `send` hands it to
 * `view.comments`. Labels show a shortened text while `#offered` and `#chosen` hold the whole one,
 * so the comment goes out uncut.
 */
import { hide, scaleTo, sequence } from '#engine/action';
import { splitSigns } from '#engine/text/fonts';
import { mgrTip } from '#game/manager/core/mgrTip';
import { Tools } from '#zuframework/utils/Tools';
import type { vPvpPkDialog } from '../vPvpPkDialog';
import { DEFAULT_SEND_CAMMUNICATE_WORD, phrases } from './Comments';

const ITEMS = [1, 2, 3] as const;
const LONGEST = 15;
const MOVE_TIME = 0.2;

/** The beginning of a long phrase. An emoji is never cut in two. */
const shorten = (phrase: string): string => {
  let short = '';
  for (const sign of splitSigns(phrase)) {
    // `length` counts UTF-16 units, not visible signs. After 14 units an emoji of 2 would make 16,
    // which is over 15, so it is left out whole and the text ends at 14.
    if (short.length + sign.length > LONGEST) break;
    short += sign;
  }
  return short;
};

/** Lets the player choose one of three phrases and send it. */
export class Phrases {
  /** The offered phrases in full length. */
  #offered: string[] = [];
  #chosen = '';

  constructor(readonly view: vPvpPkDialog) {
    view.buttonSelectCommunicateWord.registerOnTouchCallback((event) => event.isClick() && this.toggle());
    view.buttonSendCommunicate.registerOnTouchCallback((event) => event.isClick() && this.send());
    for (const n of ITEMS)
      view[`toggleButtonCommunicateItem${n}`].registerOnTouchCallback(
        (event) => event.isClick() && this.#choose(n),
      );
  }

  toggle(): void {
    const { nodeCommunicateWordList: list } = this.view;
    // Clicks during the opening or closing animation are ignored. Otherwise two scalings would run
    // against each other on the same node.
    if (list.getNumberOfRunningActions()) return;
    if (list.active) {
      this.#close();
      return;
    }
    this.#offer();
    list.active = true;
    list.scale = 0;
    list.runAction(scaleTo(MOVE_TIME, 1));
  }

  #close(): void {
    this.view.nodeCommunicateWordList.runAction(sequence(scaleTo(MOVE_TIME, 0), hide()));
  }

  /** Offers one phrase of each kind. */
  #offer(): void {
    const kinds = [0, 1, 2].map((kind) => phrases().filter(({ type }) => type === kind));
    // A kind without phrases adds no entry, and the ones after it move up. If kind 1 is empty,
    // items 1 and 2 show kinds 0 and 2, and item 3 is hidden.
    this.#offered = kinds.flatMap((rows) => Tools.randomGotOneArrayData(rows)?.content ?? []);
    for (const n of ITEMS) {
      const phrase = this.#offered[n - 1];
      const button = this.view[`toggleButtonCommunicateItem${n}`];
      const label = this.view[`labelToggleCommunicateItem${n}`];
      button.setPressStatus(false);
      button.node.active = !!phrase;
      label.string = shorten(phrase ?? '');
    }
  }

  #choose(n: 1 | 2 | 3): void {
    const { labelSelectCommunicateWord, nodeCommunicateWordList } = this.view;
    if (nodeCommunicateWordList.getNumberOfRunningActions()) return;
    // The entry exists because `#offer` deactivates the button of any item that has no phrase.
    this.#chosen = this.#offered[n - 1]!;
    labelSelectCommunicateWord.string = shorten(this.#chosen);
    this.#close();
  }

  send(): void {
    if (!this.#chosen) {
      mgrTip.showMsgTip('先选择你要说的话吧');
      return;
    }
    this.view.comments.addComment(this.#chosen, true);
    this.#chosen = '';
    this.view.labelSelectCommunicateWord.string = DEFAULT_SEND_CAMMUNICATE_WORD;
  }
}
