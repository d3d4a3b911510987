import { Touch } from '#engine/input/touch';
import { Tools, type TouchLike } from '../utils/Tools';
import { ScleableButton } from './ScleableButton';

const HOLD_TIME = 0.8;
const FIRST_GAP = 0.2;
const LAST_GAP = 0.05;
/** Seconds that the gap loses in each second. */
const GAP_SHRINK = 0.05;

/** The event as if it were a click; it may have other listeners, to whom it must stay what it is. */
const asClick = ({ type, id, location, startLocation, delta, target }: TouchLike): TouchLike => {
  const click = new Touch(type, id, location, startLocation, delta, target);
  click.isClick = () => true;
  return click;
};

/** Clicks again and again, faster and faster, while the finger rests on it. */
export class TouchHoldButton extends ScleableButton {
  holdTime = 0;
  gap = 0;
  triggerRemainTime = 0;
  cachedEvent: TouchLike | null = null;

  protected override onAcceptedTouch(event: TouchLike): void {
    if (event.name === 'began') {
      this.holdTime = 0;
      this.gap = FIRST_GAP;
      this.triggerRemainTime = FIRST_GAP;
    }
    this.cachedEvent = event.name === 'began' || event.name === 'moved' ? event : null;
    super.onAcceptedTouch(event);
  }

  override onDisable(): void {
    super.onDisable();
    this.cachedEvent = null;
  }

  override update(dt: number): void {
    if (!this._bFocused) return;
    this.holdTime += dt;
    if (this.holdTime <= HOLD_TIME) return;
    this.triggerRemainTime -= dt;
    if (this.triggerRemainTime <= 0) {
      this.triggerClickEvent();
      this.triggerRemainTime = this.gap;
    }
    this.gap = Tools.clampf(this.gap - GAP_SHRINK * dt, LAST_GAP, FIRST_GAP);
  }

  triggerClickEvent(): void {
    if (!this.cachedEvent) return;
    this.cachedEvent = asClick(this.cachedEvent);
    this.triggerOnTouchCallback(this.cachedEvent);
  }
}
