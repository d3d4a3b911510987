import { Component } from '#engine/scene/Component';

/** Calls back each second of play. No time passes while the page is hidden, so nothing runs out during a phone call. */
export class Seconds extends Component {
  onSecond: () => void = () => {};
  #passed = 0;

  override update(dt: number): void {
    this.#passed += dt;
    if (this.#passed < 1) return;
    this.#passed -= 1;
    this.onSecond();
  }
}
