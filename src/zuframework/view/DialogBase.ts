import { actionFloat, call, delay, ease, fadeOut, parallel, scaleTo, sequence } from '#engine/action';
import { ClipPlayer } from '#engine/animation/ClipPlayer';
import { onReset } from '#engine/boot/reset';
import { Untouchable } from '#engine/input/TouchBlocker';
import { Color } from '#engine/math';
import { guard } from '#engine/report';
import { Canvas } from '#engine/scene/Canvas';
import { Node } from '#engine/scene/Node';
import { view } from '#engine/scene/view';
import type { Unchecked } from '#engine/unchecked';
import { GLOBAL_ORDER_DIALOG } from '../constants';
import { ports } from '../ports';
import { Tools, type TouchLike } from '../utils/Tools';
import { LayerColor } from './LayerColor';
import { ViewBase } from './ViewBase';

/** What is told of a dialog that comes. */
export interface DialogNews {
  viewName?: string;
  customUuid: number;
  zIndex: number;
  bDisableInt?: boolean;
}

declare global {
  interface Messages {
    MSG_DIALOG_ONLOAD: DialogNews & { dialog: DialogBase };
    MSG_DIALOG_OPEN: DialogNews;
    MSG_DIALOG_CLOSE: { viewName?: string; customUuid: number; bDisableAdaptBanner: boolean };
    /** Tells the tutorials what has happened in a view, with any fields that their steps ask for. */
    MSG_GUIDE_POINT: { id: `${keyof Views | 'DialogBase'}.${string}` | Unchecked; [field: string]: unknown };
  }
}

const OPEN_TIME = 0.3;
const CLOSE_TIME = 0.2;
const OPEN_FROM_SCALE = 0.1;
const OPEN_CLIP = 'defaultDialogOpen';
/** A deep plum: black would put out the light of the screen below. */
const SHADOW_COLOR = new Color(46, 14, 58);
/** The shadow reaches beyond the canvas, to the edge of the glass. */
const SHADOW_EXTRA = 600;

/** The shadow of the dialog that closed last. */
let leaving: LayerColor | null = null;

/** Every screen of the game: dims and blocks what lies below, opens and closes with an animation, tells of both. */
export class DialogBase extends ViewBase {
  static GLOBAL_DIALOG_COUNT = 0;
  static GOLBAL_DIALOG_NAME_DICT: Record<string, number> = {};
  static readonly ACTION_TAG_OPEN = 1;
  static readonly ACTION_TAG_CLOSE = 2;
  static override waits = ['_onOpenDialogCompleted'];

  DEFAULT_SHADOW_OPACITY = 150;
  bClosing = false;
  bClickShadowClose = false;
  bOpenCompleted = false;
  nodeRoot: Node | null = null;
  layerShadow: LayerColor | null = null;

  #openedAsView = false;

  static hasDialogExists(): boolean {
    return DialogBase.GLOBAL_DIALOG_COUNT > 0;
  }

  static getDialogReferenceCount(viewName: string): number {
    return DialogBase.GOLBAL_DIALOG_NAME_DICT[viewName] ?? 0;
  }

  // ---- what subclasses override ----

  onOpenDialogCompleted(): void {}
  onCloseDialogStart(): void {}

  isShadowEnabled(): boolean {
    return !this.context.bDisableDialogShadow;
  }

  getShadowOpacity(): number {
    return this.DEFAULT_SHADOW_OPACITY;
  }

  isClickShadowClose(): boolean {
    return this.bClickShadowClose;
  }

  /** The names of the buttons that lead out of it, for the back gesture. */
  getWayOut(): RegExp {
    return /^CC_button(AdClose|VideoShareClose|Close(?!Native)|Back|Cancel|GiveUp|NoThank)/;
  }

  /** The back gesture first closes what lies open on the dialog. false: nothing does. */
  closeLayer(): boolean {
    return false;
  }

  override onLoad(): void {
    super.onLoad();
    DialogBase.GLOBAL_DIALOG_COUNT++;
    const viewName = this.getDialogName();
    if (viewName) {
      console.debug('----dialog open name=', viewName);
      DialogBase.GOLBAL_DIALOG_NAME_DICT[viewName] = DialogBase.getDialogReferenceCount(viewName) + 1;
    }
    this.sendMsg('MSG_DIALOG_ONLOAD', { ...this.#announcement(), dialog: this });
  }

  override onResourceMissing(): void {
    super.onResourceMissing();
    if (this.bClosing) return;
    this.closeDialog(true);
    this.#tell('fOnDialogFailed');
  }

  openDialog(bImmediately = false): void {
    this.nodeRoot = new Node(`root_${this.name}`);
    ports.canvas().addChild(this.nodeRoot, this.#level());
    this.nodeRoot.addChild(this);
    if (this.isShadowEnabled()) this.#addShadow();
    const immediate = bImmediately || !!this.context.bImmediately;
    this.waitLoadingFinished(() => this.#open(immediate));
  }

  closeDialog(bImmediately = false, bFadeFirst = false): void {
    if (this.bClosing) return;
    this.bClosing = true;
    if (this.#openedAsView) this.#closeAsView(bImmediately);
    else if (bFadeFirst) ports.playFadeOut(() => this.closeDialogEx(bImmediately));
    else this.closeDialogEx(bImmediately);
  }

  // ---- what everybody uses ----

  /** The last part of the resource name; dialogs that share a prefab share the name. */
  getDialogName(): string | undefined {
    return this._getResourceName().split('/').pop() || undefined;
  }

  isOpenCompleted(): boolean {
    return this.bOpenCompleted;
  }

  /** Makes the view reach to every edge, whatever size the window gets. */
  fillCanvas(): void {
    this.addComponent(Canvas).fit();
  }

  setShadowOpacity(value?: number): void {
    this.DEFAULT_SHADOW_OPACITY = value ?? 0;
    if (this.layerShadow?.isValid) this.layerShadow.opacity = this.DEFAULT_SHADOW_OPACITY;
  }

  setClickShadowClose(on: boolean): void {
    this.bClickShadowClose = on;
  }

  onTouchLayerShadow(event: TouchLike): void {
    if (event.isClick() && this.bOpenCompleted && this.isClickShadowClose()) this.closeDialog();
  }

  /** Prefabs connect their close buttons to this. */
  onTouchButtonClose(event: TouchLike): void {
    if (event.isClick()) this.closeDialog();
  }

  /** Called for a dialog that is shown inside another view, without a root of its own. */
  openedAsView(): void {
    this.#openedAsView = true;
    this.sendMsg('MSG_DIALOG_OPEN', this.#announcement());
    this._onOpenDialogCompleted();
    this.#guidePoint('openDialog');
  }

  closedAsView(): void {
    this.#beginClosing();
    this.#tell('fOnDialogCloseCompleted');
  }

  _onOpenDialogCompleted(): void {
    console.debug('-----_onOpenDialogCompleted', this.getDialogName());
    this.#tell('fWarpDialogOpenCompleted');
    guard(`${this.getDialogName()}.onOpenDialogCompleted`, () => this.onOpenDialogCompleted());
    this.bOpenCompleted = true;
  }

  closeDialogEx(bImmediately = false): void {
    this.#beginClosing();
    if (this.layerShadow?.isValid) this.layerShadow.stopActionByTag(DialogBase.ACTION_TAG_OPEN);
    this.stopActionByTag(DialogBase.ACTION_TAG_OPEN);
    const root = this.nodeRoot;
    if (!root?.isValid) return;
    const finish = () => {
      this.#tell('fOnDialogCloseCompleted');
      root.destroy();
    };
    if (bImmediately) {
      finish();
      return;
    }
    // what lies beneath can be touched at once
    root.addComponent(Untouchable);
    if (this.layerShadow) Tools.unregisterTouchHandler(this.layerShadow);
    this.#playClose(CLOSE_TIME, 0.7 * CLOSE_TIME, 0.4 * CLOSE_TIME, finish);
  }

  override onDestroy(): void {
    super.onDestroy();
    view.events.offOwner(this);
    // when it is destroyed without being closed, its shadow would stay over the game
    this.nodeRoot?.destroy();
    // it never loaded, so nobody has heard of it
    if (!this.getViewLoadedTime()) return;
    DialogBase.GLOBAL_DIALOG_COUNT--;
    const viewName = this.getDialogName();
    if (viewName) {
      const count = DialogBase.getDialogReferenceCount(viewName) - 1;
      DialogBase.GOLBAL_DIALOG_NAME_DICT[viewName] = Math.max(0, count);
    }
    this.sendMsg('MSG_DIALOG_CLOSE', {
      viewName,
      customUuid: this.getNodeCustomUuid(),
      bDisableAdaptBanner: !!this.context.bDisableAdaptBannerWhenClosed,
    });
  }

  #level(): number {
    return this.context.globalDialogzIndex ?? GLOBAL_ORDER_DIALOG;
  }

  #announcement() {
    return {
      viewName: this.getDialogName(),
      customUuid: this.getNodeCustomUuid(),
      zIndex: this.#level(),
      bDisableInt: this.context.bDisableInt,
    };
  }

  #guidePoint(step: 'openDialog' | 'closeDialog'): void {
    this.sendMsg('MSG_GUIDE_POINT', { id: `DialogBase.${step}` });
  }

  #beginClosing(): void {
    this.#guidePoint('closeDialog');
    guard(`${this.getDialogName()}.onCloseDialogStart`, () => this.onCloseDialogStart());
    this.#tell('fOnDialogClose');
  }

  /** Calls back. An error in the callback must not leave a dead dialog lying over the game. */
  #tell(
    callback: 'fWarpDialogOpenCompleted' | 'fOnDialogClose' | 'fOnDialogCloseCompleted' | 'fOnDialogFailed',
  ): void {
    guard(`${this.getDialogName()}.${callback}`, () => this.context[callback]?.());
  }

  #addShadow(): void {
    const shadow = new LayerColor(SHADOW_COLOR);
    shadow.opacity = this.getShadowOpacity();
    const fit = () => shadow.setContentSize(view.width + SHADOW_EXTRA, view.height + SHADOW_EXTRA);
    fit();
    view.events.on('fitted', fit, this);
    shadow.active = false;
    Tools.registerTouchHandler(shadow, (event) => this.onTouchLayerShadow(event), true);
    this.nodeRoot!.addChild(shadow, -1);
    this.layerShadow = shadow;
  }

  #open(immediate: boolean): void {
    // closed while the prefab was on its way
    if (this.bClosing) return;
    this.sendMsg('MSG_DIALOG_OPEN', this.#announcement());
    // a listener may have destroyed the prefab, or closed the dialog
    if (!this.nodeResource?.isValid) {
      if (!immediate) this.closeDialog(true);
      return;
    }
    if (this.bClosing) return;
    const shadow = this.layerShadow;
    if (shadow) shadow.active = true;
    if (immediate) {
      this._onOpenDialogCompleted();
    } else {
      if (shadow) this.#darken(shadow);
      this.#playOpen();
    }
    this.#guidePoint('openDialog');
  }

  /** Makes up for what the shadow of a dialog that has just closed loses: the screen below must not flash up between two. */
  #darken(shadow: LayerColor): void {
    const opacity = this.getShadowOpacity();
    let begin: number | undefined;
    shadow.opacity = 0;
    const fade = actionFloat(OPEN_TIME, 0, opacity, (own) => {
      const rest = leaving?.activeInScene ? Math.min(leaving.opacity, 254) : 0;
      begin ??= rest;
      const missing = Math.min(begin + own, opacity) - rest;
      // one shadow over another only takes from the light that is left
      shadow.opacity = Math.max(own, (missing * 255) / (255 - rest));
    });
    fade.tag = DialogBase.ACTION_TAG_OPEN;
    shadow.runAction(fade);
  }

  #playOpen(): void {
    const player = this.getComponent(ClipPlayer);
    const clip = player?.getClip(OPEN_CLIP);
    if (player && clip) {
      player.events.once('finished', () => !this.bClosing && this._onOpenDialogCompleted());
      player.play(OPEN_CLIP, 1 / 60, clip.duration / OPEN_TIME);
      return;
    }
    this.scale = OPEN_FROM_SCALE;
    const open = sequence(
      scaleTo(OPEN_TIME, 1).easing(ease.backOut()),
      call(() => this._onOpenDialogCompleted()),
    );
    open.tag = DialogBase.ACTION_TAG_OPEN;
    this.runAction(open);
  }

  /** Wide and flat, fading near the end. */
  #playClose(time: number, wait: number, fade: number, finish: () => void): void {
    const close = parallel(
      scaleTo(time, 1.2, 0).easing(ease.backIn()),
      sequence(delay(wait), fadeOut(fade).easing(ease.powerOut(2)), call(finish)),
    );
    close.tag = DialogBase.ACTION_TAG_CLOSE;
    this.runAction(close);
    if (!this.layerShadow?.isValid) return;
    const away = fadeOut(time);
    away.tag = DialogBase.ACTION_TAG_CLOSE;
    this.layerShadow.runAction(away);
    leaving = this.layerShadow;
  }

  #closeAsView(immediate: boolean): void {
    const finish = () => {
      this.closedAsView();
      this.destroy();
    };
    if (immediate) finish();
    else this.#playClose(OPEN_TIME, 0.7 * OPEN_TIME, 0.4 * OPEN_TIME, finish);
  }
}

onReset(() => {
  leaving = null;
  DialogBase.GLOBAL_DIALOG_COUNT = 0;
  DialogBase.GOLBAL_DIALOG_NAME_DICT = {};
});
