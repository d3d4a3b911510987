import { Component } from '#engine/scene/Component';

/** On a node that guides point at: tells whenever it appears or is hidden, and once when it is gone. */
export class GuideTarget extends Component {
  onShown: (() => void) | null = null;
  onHidden: (() => void) | null = null;
  onGone: (() => void) | null = null;

  override onEnable(): void {
    this.onShown?.();
  }

  override onDisable(): void {
    this.onHidden?.();
  }

  override tearDown(): void {
    super.tearDown();
    const tell = this.onGone;
    this.onGone = null;
    tell?.();
  }

  /** Removes the component without telling anybody. */
  release(): void {
    this.onShown = this.onHidden = this.onGone = null;
    this.destroy();
  }
}
