import type { SpriteFrame } from '#engine/assets/types';
import { onReset } from '#engine/boot/reset';
import { contains, type Rect } from '#engine/math';
import { Component } from '#engine/scene/Component';
import { Tools, type TouchLike } from '../utils/Tools';
import { OneFinger } from './OneFinger';
import { PressFeedback } from './PressFeedback';

type Hook = (() => void) | null;
export type TouchCallback = ((event: TouchLike) => void) | null;

/** The button of every screen: passes the events of an accepted touch to one handler of the view. */
export class ScleableButton extends Component {
  static override unique = true;
  /** Shared by all buttons, the holding ones included. */
  static soundPlayHandler: Hook = null;
  static touchListenerHandler: Hook = null;

  fOnTouchCallback: TouchCallback = null;
  _bFocused = false;
  isAction = true;
  bEnableSound = true;
  bEnableSingleTouch = true;
  /** When the last accepted touch ended; 0: never. */
  preTouchTime = 0;
  /** Seconds after that in which another touch is ignored. */
  signTouchGap = 0.5;
  bValidTouch = false;
  touchDownRect: Rect | null = null;
  /** Shown instead of the node's picture while pressed. */
  pressed: SpriteFrame | null = null;

  #feedback: PressFeedback | null = null;
  readonly #finger = new OneFinger();

  static setSoundPlayHandler(fn: Hook): void {
    ScleableButton.soundPlayHandler = fn;
  }

  static setTouchListenerHandler(fn: Hook): void {
    ScleableButton.touchListenerHandler = fn;
  }

  registerOnTouchCallback(fn: TouchCallback): void {
    this.fOnTouchCallback = fn;
  }

  triggerOnTouchCallback(event: TouchLike): void {
    this.fOnTouchCallback?.(event);
  }

  setActionEnable(on: boolean): void {
    this.isAction = on;
  }
  setSoundEnable(on: boolean): void {
    this.bEnableSound = on;
  }
  setSingleTouchEnable(on: boolean): void {
    this.bEnableSingleTouch = on;
  }
  setSingleTouchGap(seconds?: number): void {
    this.signTouchGap = seconds || 0;
  }

  override onEnable(): void {
    Tools.registerTouchHandler(this.node, (event) => this.onTouchHandler(event));
  }

  override onDisable(): void {
    Tools.unregisterTouchHandler(this.node);
    // otherwise it would still count as held when it is shown again
    this._bFocused = false;
    this.bValidTouch = false;
    this.#finger.letGo();
    this.#feedback?.reset();
  }

  onTouchHandler(event: TouchLike): void {
    ScleableButton.touchListenerHandler?.();
    if (!this.#finger.hears(event)) return;
    if (event.name === 'began') this.bValidTouch = this.#accepts();
    if (this.bValidTouch) this.onAcceptedTouch(event);
    else this.#finger.letGo();
  }

  protected onAcceptedTouch(event: TouchLike): void {
    if (event.name === 'began') {
      this.touchDownRect = Tools.calcNodeBoundingBoxToWorld(this.node);
      this._bFocused = true;
      this.#press(true);
      if (this.bEnableSound) ScleableButton.soundPlayHandler?.();
    } else if (event.name === 'moved') {
      const inside = contains(this.touchDownRect!, event.location);
      if (inside !== this._bFocused) {
        this._bFocused = inside;
        this.#press(inside);
      }
    } else {
      if (this._bFocused) {
        this._bFocused = false;
        this.#press(false);
      }
      // the back gesture ends a touch and then touches the button that leads out: that must count
      if (!event.isLost) this.preTouchTime = Tools.time();
    }
    this.triggerOnTouchCallback(event);
  }

  #accepts(): boolean {
    return !this.bEnableSingleTouch || Tools.hasPassed(this.preTouchTime, this.signTouchGap);
  }

  #press(down: boolean): void {
    if (!down) {
      this.#feedback?.up();
    } else if (this.isAction) {
      this.#feedback ??= new PressFeedback(this.node);
      this.#feedback.down(this.pressed);
    }
  }
}

onReset(() => {
  ScleableButton.soundPlayHandler = null;
  ScleableButton.touchListenerHandler = null;
});
