/*
 * Turns the touches of one finger into a choice that stays pressed. While enabled, it gets events
 * through Tools in onTouchHandler, which notes at the start of a touch whether the toggle was
 * pressed. At a click it calls the matching handler, shows the pressed look and then tells the
 * general callback. The state lives in the opacities of the two look nodes, and isPressed reads it
 * from there.
 */
import { onReset } from '#engine/boot/reset';
import type { Rect } from '#engine/math';
import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { Tools, type TouchLike } from '../utils/Tools';
import { OneFinger } from './OneFinger';
import type { TouchCallback } from './ScleableButton';

type Handler = (() => void) | null;

/** A tab or a choice with two looks, of which one is faded out. A click leaves it pressed. */
export class ToggleButton extends Component {
  static override unique = true;
  static soundPlayHandler: Handler = null;

  nodeNormal: Node | null = null;
  nodePressed: Node | null = null;
  defaultIsPressed = false;
  fOnTouchCallback: TouchCallback = null;
  fPressedHandler: Handler = null;
  fUnpressedHandler: Handler = null;
  _bFocused = false;
  isAction = true;
  _startIsPressed: boolean | null = null;
  touchDownRect: Rect | null = null;

  /** `setPressStatus` has been called, so the default no longer counts. */
  #chosen = false;
  readonly #finger = new OneFinger();

  static setSoundPlayHandler(fn: Handler): void {
    ToggleButton.soundPlayHandler = fn;
  }

  registerOnTouchCallback(fn: TouchCallback): void {
    this.fOnTouchCallback = fn;
  }
  triggerOnTouchCallback(event: TouchLike): void {
    this.fOnTouchCallback?.(event);
  }
  registerPressedHandler(fn: Handler): void {
    this.fPressedHandler = fn;
  }
  registerUnpressedHandler(fn: Handler): void {
    this.fUnpressedHandler = fn;
  }

  getNormalStatusNode(): Node | null {
    return this.nodeNormal;
  }
  getPressedStatusNode(): Node | null {
    return this.nodePressed;
  }

  override onLoad(): void {
    // a tab on a page that is shown later may have been chosen before it loads
    if (!this.#chosen) this.updateDefaultStatus();
  }
  override onEnable(): void {
    Tools.registerTouchHandler(this.node, (event) => this.onTouchHandler(event));
  }
  override onDisable(): void {
    Tools.unregisterTouchHandler(this.node);
    this._bFocused = false;
    // A finger that is still down would otherwise keep its claim, and one with another id would go
    // unheard after the next onEnable.
    this.#finger.letGo();
  }

  updateDefaultStatus(): void {
    this.#look(this.defaultIsPressed);
  }

  setPressStatus(pressed: boolean): void {
    this.#chosen = true;
    // The looks differ by opacity alone, so a node left inactive would stay unseen however opaque
    // it is.
    if (this.nodeNormal) this.nodeNormal.active = true;
    if (this.nodePressed) this.nodePressed.active = true;
    this.#look(pressed);
  }

  /** null without any look. */
  isPressed(): boolean | null {
    // With both nodes the pressed one decides: opacity 255 gives true, 0 gives false. The normal
    // one is read the other way round.
    if (this.nodePressed) return this.nodePressed.opacity !== 0;
    return this.nodeNormal ? this.nodeNormal.opacity === 0 : null;
  }

  onTouchHandler(event: TouchLike): void {
    if (!this.#finger.hears(event)) return;
    if (event.name === 'began') {
      this.touchDownRect = Tools.calcNodeBoundingBoxToWorld(this.node);
      this._startIsPressed = this.isPressed();
      this._bFocused = true;
      ToggleButton.soundPlayHandler?.();
    } else if (event.isClick() && this._bFocused) {
      this._bFocused = false;
      // Runs before setPressStatus, so a handler still finds the old look, and a look that it sets
      // itself is replaced by the pressed one.
      if (this._startIsPressed) this.fUnpressedHandler?.();
      else this.fPressedHandler?.();
      this.setPressStatus(true);
    }
    this.triggerOnTouchCallback(event);
  }

  #look(pressed: boolean): void {
    if (this.nodeNormal) this.nodeNormal.opacity = pressed ? 0 : 255;
    if (this.nodePressed) this.nodePressed.opacity = pressed ? 255 : 0;
  }
}

onReset(() => {
  ToggleButton.soundPlayHandler = null;
});
