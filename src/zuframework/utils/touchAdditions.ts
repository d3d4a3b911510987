import { Touch, type TouchType } from '#engine/input/touch';

export type TouchName = 'began' | 'moved' | 'ended' | 'cancelled';

declare module '#engine/input/touch' {
  interface Touch {
    readonly name: TouchName;
    /** The finger has let go, close to where it came down. */
    isClick(): boolean;
  }
}

const NAMES: Record<TouchType, TouchName> = {
  'touch-start': 'began',
  'touch-move': 'moved',
  'touch-end': 'ended',
  'touch-cancel': 'cancelled',
};

/** A touch that moved further is a drag. */
const CLICK_DISTANCE = 20;

Object.defineProperty(Touch.prototype, 'name', {
  get(this: Touch) {
    return NAMES[this.type];
  },
});

Touch.prototype.isClick = function () {
  if ((this.name !== 'ended' && this.name !== 'cancelled') || this.isLost) return false;
  const { location, startLocation } = this;
  return (location.x - startLocation.x) ** 2 + (location.y - startLocation.y) ** 2 <= CLICK_DISTANCE ** 2;
};
