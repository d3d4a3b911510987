import { Const } from '#game/Const';
import { DialogBase } from '#zuframework/view/DialogBase';
import { openPrompt, type PromptCallback } from '../tip/prompts';

export interface Notice {
  title: string;
  content: string;
  btnTexts: string[];
  /** One for each button. Returning true keeps the notice open. */
  callbacks?: PromptCallback[];
}

/** What the player has to know about the save. The notices show one by one, each until she has answered it. */
export class SaveNotices {
  #waiting: Notice[] = [];
  #dialog: DialogBase | null = null;
  #bLast = false;

  add(notice: Notice): void {
    this.#waiting.push(notice);
  }

  /** Drops all other notices for this one, after which the game does not go on. */
  end(notice: Notice): void {
    this.#waiting = [notice];
    this.#dialog = null;
    this.#bLast = true;
  }

  /** Shows the next notice. It is called all the time, as another prompt or a new screen may close a notice unanswered. */
  show(): void {
    const [notice] = this.#waiting;
    if (!notice || (this.#dialog?.isValid && !this.#dialog.bClosing)) return;
    // opening a prompt closes the one before: don't take an open question away from her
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
