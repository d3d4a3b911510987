import { Component } from '../../../../engine/scene/Component';

/** On a node that guides point at: tells once when it is hidden or gone. */
export class GuideTarget extends Component {
  onGone: (() => void) | null = null;

  override onDisable(): void {
    this.#tell();
  }

  override tearDown(): void {
    super.tearDown();
    // a node that never showed is not switched off either
    this.#tell();
  }

  /** Nobody wants to know any more. */
  release(): void {
    this.onGone = null;
    this.destroy();
  }

  #tell(): void {
    const tell = this.onGone;
    this.onGone = null;
    tell?.();
  }
}
