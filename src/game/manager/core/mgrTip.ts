import { onReset } from '#engine/boot/reset';
import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import type { ContextOf, DialogName, Told } from '#game/registry';
import { Manager } from '#zuframework/manager/Manager';
import type { DialogBase } from '#zuframework/view/DialogBase';
import type { ViewBase } from '#zuframework/view/ViewBase';
import { mgrDirector } from './mgrDirector';
import { type ItemId, mgrPlayer } from './mgrPlayer';
import { sales } from './player/sales';
import * as badges from './tip/badges';
import * as effects from './tip/effects';
import { promotion } from './tip/promotion';
import { openPrompt, type PromptCallback, type Question, WaitingBox } from './tip/prompts';
import {
  GotItemQueues,
  type GotItemTipEntry,
  preloadGotItemTips,
  type RewardContext,
  showItemDetailDialog,
} from './tip/rewards';
import { Toasts, tipRootNode } from './tip/toasts';
import { addScreenTouchEffect } from './tip/touchEffects';

/** What the game tells the player: toasts, prompts, rewards and effects that play once. */
export class mgrTip extends Manager {
  static override place = 15;
  static #toasts: Toasts | null = null;
  static #rewards: GotItemQueues;
  static #waiting: WaitingBox;
  static #jump: (() => void) | null = null;

  static {
    // messages are dropped until the manager has loaded again
    onReset(() => {
      this.#toasts = null;
    });
  }

  static override onLoad(): void {
    super.onLoad();
    this.#toasts = new Toasts();
    this.#rewards = new GotItemQueues();
    this.#waiting = new WaitingBox();
    this.#jump = null;
  }

  // ---- toasts ----

  /** `startPosition` is a point of the canvas. Without it the text appears in the upper part. */
  static showMsgTip(text: string, startPosition?: Point | null, _params?: unknown): void {
    try {
      this.#toasts?.show(text, startPosition ?? undefined);
    } catch (error) {
      // a feature must not fail because its message can't be shown
      console.warn('the tip is lost:', text, error);
    }
  }

  static getTipRootNode = tipRootNode;

  // ---- rewards ----

  /** Shows a reward after all that wait already. */
  static addGotItemTip(
    itemId: ItemId,
    amount: number,
    amountSteps?: unknown[] | null,
    customerContext?: RewardContext | null,
    nowAmount?: number,
  ): void {
    this.#rewards.add(this.#entry(itemId, amount, amountSteps, customerContext, nowAmount));
  }

  /** Shows a reward before all that wait. */
  static insertGotItemTip(
    itemId: ItemId,
    amount: number,
    amountSteps?: unknown[] | null,
    customerContext?: RewardContext | null,
    nowAmount?: number,
  ): void {
    this.#rewards.insert(this.#entry(itemId, amount, amountSteps, customerContext, nowAmount));
  }

  /** Shows rewards one by one, independently of the others. */
  static addGotItemTipGroup(entries: readonly GotItemTipEntry[]): void {
    this.#rewards.addGroup(
      entries.map(({ itemId, amount, amountSteps, customerContext, nowAmount }) =>
        this.#entry(itemId, amount, amountSteps, customerContext, nowAmount),
      ),
    );
  }

  static _tryShowGotItemDialog(): void {
    this.#rewards.tryShow();
  }

  static isAllGotItemTipDisplayed(): boolean {
    return this.#rewards.isAllDisplayed();
  }

  /** Holds rewards back while another screen is about to open, as it would cover them. */
  static holdGotItemTips(bHeld: boolean): void {
    this.#rewards.hold(bHeld);
  }

  static cleanGotItemTip(): void {
    this.#rewards.clean();
  }

  static preloadGotItemTips = preloadGotItemTips;
  static showItemDetailDialog = showItemDetailDialog;

  // ---- prompts; a callback that returns true keeps its prompt open ----

  static alertPrompt(
    title: string,
    content: string,
    btnText: string,
    callback?: PromptCallback,
    params?: ContextOf<'vPromptDialog'>['params'],
  ): DialogBase | null {
    return openPrompt(title, content, [btnText], [callback], { params });
  }

  static alertPrompt2(
    title: string,
    content: string,
    btnText1: string,
    btnText2: string,
    callback1?: PromptCallback,
    callback2?: PromptCallback,
  ): DialogBase | null {
    return openPrompt(title, content, [btnText1, btnText2], [callback1, callback2]);
  }

  /** A question; without her "yes" nothing happens. */
  static ask({ title = '提示', question, no = '取消', yes, onYes, ...more }: Question): DialogBase | null {
    return openPrompt(title, question, [no, yes], [null, onYes], more);
  }

  static openWaitingDialog(title = '提示', content = '请稍候...', btnText = '取消'): void {
    this.#waiting.open(title, content, btnText);
  }

  static closeWaitingDialog(): void {
    this.#waiting.close();
  }

  static isWaitingDialogOpened(): boolean {
    return !!this.#waiting.waitingDialog;
  }

  static closeAllTipDialog(): void {
    this.closeWaitingDialog();
    this.cleanGotItemTip();
  }

  // ---- a dialog to open on the main screen ----

  static getJumpDialog<K extends DialogName>(viewName: K, ...context: Told<K>): void {
    this.#jump = () => mgrDirector.openDialog(viewName, ...context);
  }

  static showJumpDialog(): void {
    const jump = this.#jump;
    this.#jump = null;
    jump?.();
  }

  // ---- effects ----

  static playParticleIn = effects.playParticleIn;
  static playAnimNodeIn = effects.playAnimNodeIn;
  static sparkle = effects.sparkle;
  /** At a point of the canvas, above all dialogs. */
  static playParticleOnce = effects.playParticleOnce;
  static playAnimNodeOnce = effects.playAnimNodeOnce;
  static addScreenTouchEffect = addScreenTouchEffect;

  // ---- badges ----

  static setBadgeEnabled = badges.setBadgeEnabled;
  static setCountBadgeValue = badges.setCountBadgeValue;
  static setIconBadgeValue = badges.setIconBadgeValue;
  static setBadgeParticleEnabled = badges.setBadgeParticleEnabled;

  // ---- other games ----

  static addHudJumpGameNode(parent: Node): void {
    promotion.addHudNode(parent);
  }

  static addJumpOtherGameBannerItem(
    parent: Node,
    offset: Point = { x: 0, y: 0 },
    bIgnoreBanner = false,
  ): ViewBase | null {
    return promotion.addStrip(parent, offset, bIgnoreBanner);
  }

  static addJumpOtherGameBannerItemVertical(parent: Node, at: Point = { x: 0, y: 0 }): ViewBase | null {
    return promotion.addVerticalStrip(parent, at);
  }

  // ---- for developers ----

  static showPicker<Value>(
    title: string,
    conf: { text: string; value: Value }[],
    callback: (choice: Value) => void,
  ): void {
    mgrDirector.openDialog('vDebugPickerDialog', { title, conf, callback }, true);
  }

  static #entry(
    itemId: ItemId,
    amount: number,
    amountSteps?: unknown[] | null,
    customerContext?: RewardContext | null,
    nowAmount = mgrPlayer.getItemAmount(itemId),
  ): GotItemTipEntry {
    const context = { bSold: sales.take(itemId), ...customerContext };
    return { itemId, amount, nowAmount, amountSteps: amountSteps ?? undefined, customerContext: context };
  }
}
