import { Color, type Point } from '#engine/math';
import { Component } from '#engine/scene/Component';
import type { Label } from '#engine/ui/Label';

/** Holds the settings of a label's drop shadow, for prefabs; draws nothing itself. */
export class LabelShadow extends Component {
  static override unique = true;
  static override order = 100;

  shadowColor = new Color(127, 127, 127);
  shadowOffset: Point = { x: 2, y: -2 };
  shadowLabel: Label | null = null;

  setColorEx(color: Color): void {
    this.shadowColor = color;
  }
  setOffset(offset: Point): void {
    this.shadowOffset = offset;
  }
}
