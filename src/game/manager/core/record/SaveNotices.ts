import { Const } from '#game/Const';
import { DialogBase } from '#zuframework/view/DialogBase';
import { openPrompt, type PromptCallback } from '../tip/prompts';

export interface Notice {
  title: string;
  content: string;
  btnTexts: string[];
  /** Of each button; true keeps the notice. */
  callbacks?: PromptCallback[];
}

/** What the player must know about her save: one by one, until she has answered. An open question comes first. */
export class SaveNotices {
  #waiting: Notice[] = [];
  #dialog: DialogBase | null = null;
  #bLast = false;

  add(notice: Notice): void {
    this.#waiting.push(notice);
  }

  /** The last word: nothing else matters any more. */
  end(notice: Notice): void {
    this.#waiting = [notice];
    this.#dialog = null;
    this.#bLast = true;
  }

  /** To be called again and again: another prompt or a new screen may have closed the notice. */
  show(): void {
    const [notice] = this.#waiting;
    if (!notice || (this.#dialog?.isValid && !this.#dialog.bClosing)) return;
    // of all prompts only the newest stays open
    if (!this.#bLast && DialogBase.getDialogReferenceCount('vPromptDialog')) return;
    const { title, content, btnTexts, callbacks = [] } = notice;
    const answers = btnTexts.map((_text, i) => () => {
      if (callbacks[i]?.()) return true;
      this.#waiting = this.#waiting.filter((one) => one !== notice);
      return false;
    });
    const globalDialogzIndex = Const.GLOBAL_ORDER_WARP_BASE_MASK;
    this.#dialog = openPrompt(title, content, btnTexts, answers, { globalDialogzIndex });
  }
}
